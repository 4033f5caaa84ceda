import { AiError } from './aiError';
import type { PictureData } from './generateText';
import { pictureFrom64 } from './pictureAnswer';
import { type Drawing, PICTURE_TIMEOUT } from './pictureRequest';
import type { ResolvedService } from './service';
import { call } from './transport';

interface Part {
  text?: string;
  inlineData?: { mimeType?: string; data?: string };
}

interface Answer {
  promptFeedback?: { blockReason?: string };
  candidates?: { finishReason?: string; content?: { parts?: Part[] } }[];
}

/** Draws; its models sometimes answer in words first, and are asked once more then. */
export async function drawWithGemini(drawing: Drawing): Promise<PictureData> {
  const { service, prompt } = drawing;
  let answer = await ask(drawing, prompt);
  if (!pictureIn(answer) && !blockReason(answer)) {
    answer = await ask(
      drawing,
      `Generate this image now (reply with the image, not text): ${prompt}`,
    );
  }
  const picture = pictureIn(answer);
  if (!picture) throw whyNone(answer, service);
  return pictureFrom64(picture.data, service, picture.mimeType);
}

async function ask(drawing: Drawing, prompt: string): Promise<Answer> {
  const { service, aspect, pictures, signal } = drawing;
  const { baseUrl, model, key } = service;
  const parts: Part[] = [
    { text: `${prompt}\nAspect ratio ${aspect}.` },
    ...pictures.map(({ bytes, mime }) => ({
      inlineData: { mimeType: mime, data: Buffer.from(bytes).toString('base64') },
    })),
  ];
  const answering = (...responseModalities: string[]) =>
    call<Answer>(
      service,
      `${baseUrl}/models/${encodeURIComponent(model)}:generateContent`,
      {
        method: 'POST',
        headers: { 'Content-Type': 'application/json', 'x-goog-api-key': key ?? '' },
        body: JSON.stringify({
          contents: [{ role: 'user', parts }],
          generationConfig: { responseModalities },
        }),
      },
      { withinMs: PICTURE_TIMEOUT, signal },
    );
  try {
    return await answering('IMAGE');
  } catch (failure) {
    // Some models draw only while they may write as well.
    if (!(failure instanceof AiError && failure.kind === 'refused')) throw failure;
    return answering('TEXT', 'IMAGE');
  }
}

const partsOf = (answer: Answer): Part[] => answer?.candidates?.[0]?.content?.parts ?? [];

const pictureIn = (answer: Answer) =>
  partsOf(answer).find(({ inlineData }) => inlineData?.data)?.inlineData;

const BLOCKED = /SAFETY|PROHIBITED|BLOCKLIST|RECITATION|SPII|IMAGE_OTHER|NO_IMAGE/;

function blockReason(answer: Answer): string | undefined {
  const ended = answer?.candidates?.[0]?.finishReason ?? '';
  return answer?.promptFeedback?.blockReason || (BLOCKED.test(ended) ? ended : undefined);
}

const LONGEST_SAID = 200;

function whyNone(answer: Answer, { info: { name }, model }: ResolvedService): AiError {
  const reason = blockReason(answer);
  if (reason) {
    return new AiError(
      'refused',
      `${name} refused this picture (${reason}): its safety filter objected to something in the description. Open “Words being sent”, remove anything violent, gory or about real people or brands, and draw again.`,
    );
  }
  if (!/image/i.test(model)) {
    return new AiError(
      'setup',
      `The model “${model}” only writes text, so it cannot draw. In Setup › AI services, choose an image model such as gemini-2.5-flash-image.`,
    );
  }
  const words = partsOf(answer)
    .flatMap(({ text }) => text ?? [])
    .join(' ')
    .trim();
  const said = words && `: "${words.slice(0, LONGEST_SAID)}"`;
  return new AiError(
    'empty',
    `${name} answered in words instead of a picture${said}. Draw again; if it keeps happening, shorten the description, or check in Google AI Studio that image generation is enabled for your key (it needs billing turned on).`,
  );
}
