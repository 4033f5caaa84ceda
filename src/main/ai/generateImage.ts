import { setTimeout as wait } from 'node:timers/promises';
import type { ImageProtocol } from '@shared/ai/services';
import { AiError } from './aiError';
import { bodyOf } from './answerBody';
import { downloadPicture } from './downloadPicture';
import { drawWithGemini } from './drawWithGemini';
import { bearer, type PictureData, TEXT_TIMEOUT } from './generateText';
import { checkedPicture, noImage, pictureFrom64 } from './pictureAnswer';
import {
  type Drawing,
  PICTURE_TIMEOUT,
  type PictureRequest,
  type PlanKind,
} from './pictureRequest';
import { FAL_SIZES, OPENAI_SIZES, SD_SIZES } from './pictureShapes';
import type { ResolvedService } from './service';
import { call, send } from './transport';

const POLL_MS = 1500;

const PLANS = {
  follow:
    'the source picture to redraw: keep its layout exactly, but not its blur, text, symbols or art style',
  blueprint: 'the plan (blueprint)',
  outline:
    'the outline: use it for the layout and shapes only, not for its colours, art style or details',
} satisfies Record<PlanKind, string>;

/** Has a service draw a picture, or change one. */
export async function generateImage(
  service: ResolvedService,
  request: PictureRequest,
  signal?: AbortSignal,
): Promise<PictureData> {
  const protocol = service.info.protocol as ImageProtocol;
  const { name, kind } = service.info;
  if (kind !== 'image') {
    throw new AiError('setup', `${name} writes text; choose an image service for pictures.`);
  }
  const { prompt, aspect = '1:1', edit, marked, references = [] } = request;
  const asked = { service, prompt, aspect, signal };
  if (edit) {
    const change = CHANGES[protocol];
    if (!change) {
      throw new AiError(
        'setup',
        `${name} cannot change a picture it drew. Use Draw again, or choose OpenAI images, Google Gemini images or Stability AI in AI services.`,
      );
    }
    return checkedPicture(
      service,
      await change({ ...asked, pictures: marked ? [edit, marked] : [edit] }),
    );
  }

  const plan = planOf(request);
  const pictures = plan ? [plan.picture, ...references] : references;
  const isTold = plan && protocol !== 'stability';
  const others = references.length > 0 ? '; the others are style examples only' : '';
  return checkedPicture(
    service,
    await PROTOCOLS[protocol]({
      ...asked,
      plan,
      pictures,
      prompt: isTold
        ? `${prompt}\nThe first attached image is ${PLANS[plan.kind]}${others}.`
        : prompt,
    }),
  );
}

function planOf(request: PictureRequest): Drawing['plan'] {
  for (const kind of ['follow', 'blueprint', 'outline'] as const) {
    const picture = request[kind];
    if (picture) return { kind, picture };
  }
}

const json = { 'Content-Type': 'application/json' };

const PROTOCOLS: Record<ImageProtocol, (drawing: Drawing) => Promise<PictureData>> = {
  'openai-image': (drawing) => {
    if (drawing.pictures.length > 0) {
      return editWithOpenAi(drawing, (at) => `example-${at + 1}`);
    }
    const { service, prompt, aspect } = drawing;
    const body = { model: service.model, prompt, size: OPENAI_SIZES[aspect], n: 1 };
    return askOpenAi(drawing, 'generations', {
      headers: { ...json, ...bearer(service.key) },
      body: JSON.stringify(body),
    });
  },

  'gemini-image': drawWithGemini,

  stability: (drawing) => {
    const { plan, pictures, aspect, service } = drawing;
    if (plan) {
      const [path, strength] = CONTROLS[plan.kind];
      return askStability(drawing, `control/${path}`, {
        image: fileOf(plan.picture, 'plan'),
        control_strength: strength,
      });
    }
    const fields = { aspect_ratio: aspect };
    if (pictures[0]) {
      const image = fileOf(pictures[0], 'example');
      return askStability(drawing, 'control/style', { image, ...fields });
    }
    const { model } = service;
    if (model.startsWith('sd3')) {
      return askStability(drawing, 'generate/sd3', { ...fields, model });
    }
    return askStability(drawing, `generate/${model === 'ultra' ? 'ultra' : 'core'}`, fields);
  },

  replicate: async ({ service, prompt, aspect, signal }) => {
    const { info, baseUrl, model, key } = service;
    let prediction = await call<Prediction>(
      service,
      `${baseUrl}/models/${model}/predictions`,
      {
        method: 'POST',
        headers: { ...json, ...bearer(key), Prefer: 'wait' },
        body: JSON.stringify({ input: { prompt, aspect_ratio: aspect, output_format: 'png' } }),
      },
      { withinMs: PICTURE_TIMEOUT, signal },
    );
    const endsAt = Date.now() + PICTURE_TIMEOUT;
    while (prediction.status !== 'succeeded') {
      const { status, error, urls } = prediction;
      if (status === 'failed' || status === 'canceled') {
        throw new AiError('refused', `${info.name} could not make the image: ${error || status}`);
      }
      if (!urls?.get || Date.now() > endsAt) {
        throw new AiError('passing', `${info.name} took too long to make the image.`);
      }
      // The key goes along, so nobody else may be asked.
      if (originOf(urls.get) !== originOf(baseUrl)) throw noImage(service);
      await wait(POLL_MS, undefined, { signal });
      const asking = { withinMs: TEXT_TIMEOUT, signal };
      prediction = await call(service, urls.get, { headers: bearer(key) }, asking);
    }
    return downloadPicture([prediction.output].flat()[0], service, signal);
  },

  fal: async ({ service, prompt, aspect, signal }) => {
    const { baseUrl, model, key } = service;
    const answer = await call<{ images?: { url?: string }[] }>(
      service,
      `${baseUrl}/${model}`,
      {
        method: 'POST',
        headers: { ...json, Authorization: `Key ${key}` },
        body: JSON.stringify({ prompt, image_size: FAL_SIZES[aspect], num_images: 1 }),
      },
      { withinMs: PICTURE_TIMEOUT, signal },
    );
    return downloadPicture(answer?.images?.[0]?.url, service, signal);
  },

  'sd-webui': async ({ service, prompt, aspect, signal }) => {
    const { baseUrl, model } = service;
    const [width, height] = SD_SIZES[aspect];
    const body = {
      prompt,
      negative_prompt: 'perspective, people, text, watermark, blurry',
      width,
      height,
      steps: 28,
      ...(model && { override_settings: { sd_model_checkpoint: model } }),
    };
    const answer = await call<{ images?: string[] }>(
      service,
      `${baseUrl}/sdapi/v1/txt2img`,
      { method: 'POST', headers: json, body: JSON.stringify(body) },
      { withinMs: PICTURE_TIMEOUT, signal },
    );
    return pictureFrom64(answer?.images?.[0], service);
  },
};

/** Those that can change a picture. It comes first, then the copy with the marks. */
const CHANGES: Partial<typeof PROTOCOLS> = {
  'openai-image': (drawing) => editWithOpenAi(drawing, (at) => (at === 0 ? 'picture' : 'marked')),
  'gemini-image': drawWithGemini,
  stability: (drawing) => {
    const { model } = drawing.service;
    return askStability(drawing, 'generate/sd3', {
      mode: 'image-to-image',
      strength: '0.55',
      image: fileOf(drawing.pictures[0]!, 'picture'),
      ...(model.startsWith('sd3') && { model }),
    });
  },
};

/** How closely Stability AI keeps to each kind of plan. */
const CONTROLS: Record<PlanKind, readonly [path: string, strength: string]> = {
  follow: ['structure', '0.8'],
  blueprint: ['sketch', '0.85'],
  outline: ['sketch', '0.6'],
};

interface Prediction {
  status: string;
  error?: string;
  output?: string | string[];
  urls?: { get?: string };
}

function editWithOpenAi(drawing: Drawing, nameOf: (at: number) => string): Promise<PictureData> {
  const { service, prompt, aspect, pictures } = drawing;
  const body = formOf({ model: service.model, prompt, size: OPENAI_SIZES[aspect] });
  for (const [at, picture] of pictures.entries()) {
    body.append('image[]', fileOf(picture, nameOf(at)));
  }
  return askOpenAi(drawing, 'edits', { headers: bearer(service.key), body });
}

async function askOpenAi(
  { service, signal }: Drawing,
  path: string,
  options: RequestInit,
): Promise<PictureData> {
  const answer = await call<{ data?: { b64_json?: string }[] }>(
    service,
    `${service.baseUrl}/images/${path}`,
    { method: 'POST', ...options },
    { withinMs: PICTURE_TIMEOUT, signal },
  );
  return pictureFrom64(answer?.data?.[0]?.b64_json, service);
}

function askStability(
  { service, prompt, signal }: Drawing,
  path: string,
  fields: Record<string, string | File>,
): Promise<PictureData> {
  return send(
    service,
    `${service.baseUrl}/v2beta/stable-image/${path}`,
    {
      method: 'POST',
      headers: { ...bearer(service.key), Accept: 'image/*' },
      body: formOf({ prompt, output_format: 'png', ...fields }),
    },
    { withinMs: PICTURE_TIMEOUT, signal },
    async (answer) => ({
      bytes: await bodyOf(answer, service),
      mime: answer.headers.get('content-type') ?? 'image/png',
    }),
  );
}

function formOf(fields: Record<string, string | File>): FormData {
  const form = new FormData();
  for (const [name, value] of Object.entries(fields)) form.append(name, value);
  return form;
}

function fileOf({ bytes, mime }: PictureData, name: string): File {
  const extension = /jpe?g/.test(mime) ? 'jpg' : mime.includes('webp') ? 'webp' : 'png';
  return new File([bytes as Uint8Array<ArrayBuffer>], `${name}.${extension}`, { type: mime });
}

const originOf = (address: string) => URL.canParse(address) && new URL(address).origin;
