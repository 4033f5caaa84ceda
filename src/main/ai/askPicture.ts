import type { Asked } from '@main/shell/handlers';
import type { Aspect } from '@shared/ai/aspects';
import { type ImageProtocol, maxReferences } from '@shared/ai/services';
import type { Started } from '@shared/jobs/job';
import type { JobResult } from '@shared/jobs/kinds';
import type { DrawnPicture, MapSquares, PictureQuestion } from '@shared/pictures/drawn';
import { chosenService, sourceLine } from './choices';
import { generateImage } from './generateImage';
import type { PictureData } from './generateText';
import type { PictureRequest } from './pictureRequest';
import { cutToShape, onSheet, sheetFor } from './pictureShapes';
import { shrink } from './preparePictures';
import type { ResolvedService } from './service';

interface DrawingJob<Kind extends PictureQuestion> {
  /** The request that asks for it. */
  kind: Kind;
  /** What it is for, such as a card: one drawing at a time, and the newest picture counts. */
  key?: string;
  /** What the list of jobs says: "Drawing Sister Marl". */
  title: string;
}

/** What is to be drawn, or changed. */
interface ToDraw {
  prompt: string;
  aspect?: Aspect;
  /**
   * Of a map: what comes back has the shape of these squares, in place of an aspect. Services know a few
   * shapes only, so what tells where things go lies on a larger sheet, and the rest is cut off again.
   */
  squares?: MapSquares;
  /** The words that a changed picture was first drawn to: it keeps them. */
  firstPrompt?: string;
  /** Of pictures of the Library and of house styles; as many go along as the service takes. */
  styleIds?: string[];
  /** Sends smaller copies of the examples. */
  smaller?: boolean;
  /** What tells where things go: one of these. */
  follow?: PictureData;
  blueprint?: PictureData;
  outline?: PictureData;
  /** The picture to change, and a copy with marks on it. */
  edit?: PictureData;
  marked?: PictureData;
}

/**
 * The one way to have a picture drawn. It is a job, as every question to an AI service is (see `askAi`),
 * and costs money: so the picture waits in the campaign, also over the end of the program, until the game
 * master keeps it, throws it away or the next one takes its place.
 *
 * 1. The request is a `drawing` (`src/shared/pictures/drawn.ts`):
 *
 *        'entity:drawBanner': drawing(z.object({ entityId: Id, prompt: PicturePrompt })),
 *
 * 2. Its handler tells what is to be drawn. `takes` is how many pictures the service takes along:
 *
 *        'entity:drawBanner': ({ entityId, prompt }, asked) =>
 *          askPicture(asked, { kind: 'entity:drawBanner', key: entityId, title: 'Drawing a banner' }, async (takes) => ({
 *            prompt,
 *            aspect: '16:9',
 *            styleIds: ['house:watercolour'],
 *          })),
 *
 * 3. The screen asks with `useDrawing('entity:drawBanner', entityId)`. Its `answer` is the picture that
 *    waits; `discard()` throws it away. What one costs stands on its `<DrawButton>`, and above
 *    it: `<AskReceipt what="your words" size="picture" />`.
 *
 * 4. Whoever keeps it copies the file (`campaign.pendingFile(pendingId)`), and calls `letGo(core, …)` once
 *    the campaign has it.
 *
 * "image:update" changes a picture that waits: the new one waits in its place, whatever it was drawn for.
 */
export async function askPicture<Kind extends PictureQuestion>(
  { core, campaign }: Pick<Asked, 'core' | 'campaign'>,
  { kind, key = '', title }: DrawingJob<Kind>,
  tell: (takes: number) => Promise<ToDraw>,
): Promise<Started<JobResult<Kind>>> {
  const service = await chosenService(core, 'image');
  const takes = maxReferences(service.info);
  const done = () => 'Waits until you keep it or discard it';
  const replaced = (before: unknown) =>
    void campaign.discardPending((before as DrawnPicture).pendingId);
  return core.jobs.start({ kind, key, title, campaign, done, replaced }, async (job) => {
    const { styleIds = [], smaller, squares, firstPrompt, ...told } = await tell(takes);
    const request = squares ? await fitted(service, told, squares) : told;
    const hasPlan = request.follow ?? request.blueprint ?? request.outline;
    const examples = campaign.styleImages(styleIds, takes - (hasPlan ? 1 : 0));
    const references = await shrink(examples, smaller);
    job.progress(`${service.info.name} is drawing`);
    const drawn = await generateImage(service, { ...request, references }, job.signal);
    const { bytes, mime } = squares ? await cutToShape(drawn, squares.cols / squares.rows) : drawn;
    const picture = await campaign.savePendingImage(bytes, mime);
    if (job.signal.aborted) await campaign.discardPending(picture.pendingId);
    const prompt = firstPrompt ?? told.prompt;
    return { ...picture, source: sourceLine(service), prompt, squares } as JobResult<Kind>;
  });
}

const PLACED = ['follow', 'blueprint', 'outline', 'edit', 'marked'] as const;

/** On a sheet of the shape in which the service draws. */
async function fitted(
  { info }: ResolvedService,
  request: PictureRequest,
  { cols, rows }: MapSquares,
): Promise<PictureRequest> {
  const sheet = sheetFor(info.protocol as ImageProtocol, cols / rows);
  const { aspect } = sheet;
  const laid = { ...request, aspect };
  let hasMargin = false;
  for (const part of PLACED) {
    const picture = request[part];
    if (!picture) continue;
    laid[part] = await onSheet(picture, sheet);
    hasMargin ||= laid[part] !== picture;
  }
  const sides = sheet.ratio > cols / rows ? 'at its left and right' : 'above and below it';
  const margin = `The attached picture lies in the middle of its sheet, with a white margin ${sides}: keep the margin as wide as it is.`;
  return hasMargin ? { ...laid, prompt: `${request.prompt}\n${margin}` } : laid;
}

type WithJobs = Pick<Asked['core'], 'jobs'>;

const pendingIdOf = (result: unknown) => (result as Partial<DrawnPicture> | null)?.pendingId;

/** The pictures that wait in all campaigns, by the names of their files. */
export const waitingPictures = ({ jobs }: WithJobs): string[] =>
  jobs.waiting().flatMap(({ result }) => pendingIdOf(result) ?? []);

/** The job whose picture waits under this name. */
export const drawingOf = ({ jobs }: WithJobs, pendingId: string) =>
  jobs.waiting().find(({ result }) => pendingIdOf(result) === pendingId)?.view;

/** The picture has been kept or isn't wanted: its file goes, and nobody is reminded of it any more. */
export async function letGo(
  { core, campaign }: Pick<Asked, 'core' | 'campaign'>,
  pendingId: string,
): Promise<void> {
  const job = drawingOf(core, pendingId);
  if (job) core.jobs.take(job.id);
  await campaign.discardPending(pendingId);
}
