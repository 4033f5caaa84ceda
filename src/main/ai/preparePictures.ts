import { openPicture } from '@main/basics/openPicture';
import type { Campaign } from '@main/campaign';
import { MB } from '@shared/basics/bytes';
import type { PictureData } from './generateText';

/** A picture that is to go along with a question. It is only read when no prepared copy is there. */
export interface PictureToSend {
  mime: string;
  /** With it, a damaged picture is told by name before anything is sent. */
  name?: string;
  /** Changes with what the picture shows. Without it, no copy is kept. */
  key?: string;
  read(): Promise<Uint8Array>;
}

/** A GIF goes as something else. */
const TAKEN = new Set(['png', 'jpeg', 'webp']);

const LONG_SIDE_PX = 1536;
const SMALLER_PX = 1024;

/** Game masters draw many times with the same examples: their copies are kept, the last ones used. */
const KEPT_BYTES = 64 * MB;
const kept = new Map<string, PictureData>();

/** Copies that a service takes. It is sharp that computes them, in threads of its own. */
export function shrink(
  pictures: readonly PictureToSend[],
  smaller = false,
): Promise<PictureData[]> {
  return Promise.all(
    pictures.map(async (picture) => {
      const key = picture.key && `${picture.key}|${smaller}`;
      const known = key && kept.get(key);
      const copy = known || (await shrinkOne(picture, smaller));
      if (key) keep(key, copy);
      return copy;
    }),
  );
}

async function shrinkOne(
  { name, mime, read }: PictureToSend,
  isSmaller: boolean,
): Promise<PictureData> {
  const bytes = await read();
  const longSide = isSmaller ? SMALLER_PX : LONG_SIDE_PX;
  const sharp = await loadSharp();
  try {
    const picture = await openPicture(bytes);
    const { autoOrient, format } = await picture.metadata();
    const isSmall = Math.max(autoOrient.width, autoOrient.height) <= longSide;
    if (isSmall && TAKEN.has(format)) return { bytes, mime: `image/${format}` };
    const { data, info } = await picture
      .autoOrient()
      .resize(longSide, longSide, { fit: 'inside', withoutEnlargement: true })
      .raw()
      .toBuffer({ resolveWithObject: true });
    const { width, height, channels } = info;
    const copy = sharp(data, { raw: { width, height, channels } });
    const isSeeThrough =
      !isSmaller && mime === 'image/png' && channels === 4 && !(await copy.stats()).isOpaque;
    if (isSeeThrough) return { bytes: await copy.png().toBuffer(), mime };
    const quality = isSmaller ? 90 : 95;
    const flat = copy.flatten({ background: '#ffffff' }).jpeg({ quality });
    return { bytes: await flat.toBuffer(), mime: 'image/jpeg' };
  } catch (cause) {
    // Without a name it is for the service to say.
    if (!name) return { bytes, mime };
    throw new Error(
      `“${name}” can’t be read as a picture, so nothing was sent. Choose another one, or draw without it.`,
      { cause },
    );
  }
}

function keep(key: string, copy: PictureData): void {
  // The newest stand last.
  kept.delete(key);
  kept.set(key, copy);
  let size = [...kept.values()].reduce((sum, { bytes }) => sum + bytes.length, 0);
  for (const [oldest, { bytes }] of kept) {
    if (size <= KEPT_BYTES) return;
    kept.delete(oldest);
    size -= bytes.length;
  }
}

/** A copy for a writing service to look at. */
export async function copyToRead(file: string, longSidePx: number): Promise<PictureData> {
  const picture = await openPicture(file);
  const bytes = await picture
    .autoOrient()
    .resize(longSidePx, longSidePx, { fit: 'inside', withoutEnlargement: true })
    .flatten({ background: '#ffffff' })
    .jpeg({ quality: 85 })
    .toBuffer();
  return { bytes, mime: 'image/jpeg' };
}

/** The picture with the game master's marks laid over it, whatever size they were drawn in. */
export async function markedCopy(picture: Uint8Array, marks: Uint8Array): Promise<PictureToSend> {
  const sharp = await loadSharp();
  const { data, info } = await sharp(picture).autoOrient().toBuffer({ resolveWithObject: true });
  const { width, height } = info;
  const input = await sharp(marks).resize(width, height, { fit: 'fill' }).png().toBuffer();
  const bytes = await sharp(data).composite([{ input }]).png().toBuffer();
  return { mime: 'image/png', read: async () => bytes };
}

interface Followed {
  /** A map of the campaign, or else a picture under its assets. */
  mapId?: string;
  path?: string;
  /** Parts of the picture's width and height. */
  crop: { x: number; y: number; w: number; h: number };
}

/** The part of a map or a picture that is to be drawn anew, 1536 pixels on its longer side. */
export async function cropSource(
  campaign: Campaign,
  { mapId, path, crop }: Followed,
): Promise<PictureData> {
  const asset = mapId ? campaign.mapRow(mapId).image_path : path;
  const file = asset && campaign.assetFile(asset);
  if (!file) {
    throw new Error('The picture to follow is missing from the campaign folder. Choose it again.');
  }
  try {
    const picture = await openPicture(file);
    const { width, height } = (await picture.metadata()).autoOrient;
    const left = Math.min(width - 1, Math.round(crop.x * width));
    const top = Math.min(height - 1, Math.round(crop.y * height));
    const cut = {
      left,
      top,
      width: Math.max(1, Math.min(width - left, Math.round(crop.w * width))),
      height: Math.max(1, Math.min(height - top, Math.round(crop.h * height))),
    };
    const bytes = await picture
      .autoOrient()
      .extract(cut)
      .resize(LONG_SIDE_PX, LONG_SIDE_PX, { fit: 'inside' })
      .png()
      .toBuffer();
    return { bytes, mime: 'image/png' };
  } catch (cause) {
    throw new Error(
      'This picture could not be read for cutting out a part. Use a PNG or JPEG picture.',
      { cause },
    );
  }
}

/** Loaded when first needed: the program starts without it. */
const loadSharp = async () => (await import('sharp')).default;
