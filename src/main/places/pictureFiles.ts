import { randomUUID } from 'node:crypto';
import { copyFile, mkdir } from 'node:fs/promises';
import path from 'node:path';
import { isPictureExtension, storedExt } from '@shared/places/pictureFiles';

export interface PictureSize {
  width: number;
  height: number;
}

/**
 * Copies a picture into a folder of the campaign's assets, under a name of its own. Answers its
 * path there and its size; null when that can't be read. `what` begins the sentence that refuses
 * other files: "Pictures must be PNG, …".
 */
export async function copyPicture(
  campaignFolder: string,
  file: string,
  subfolder: 'board' | 'maps',
  what: 'Pictures' | 'Maps',
): Promise<{ image: string; size: PictureSize | null }> {
  const extension = path.extname(file).toLowerCase();
  if (!isPictureExtension(extension)) {
    const got = extension || 'no extension';
    throw new Error(`${what} must be PNG, JPEG, WebP or GIF images (got ${got})`);
  }
  const image = `${subfolder}/${randomUUID()}${storedExt(extension)}`;
  const copy = path.join(campaignFolder, 'assets', image);
  await mkdir(path.dirname(copy), { recursive: true });
  await copyFile(file, copy).catch((cause) => {
    throw new Error(`${path.basename(file)} could not be copied into the campaign`, { cause });
  });
  return { image, size: await pictureSize(copy) };
}

/** A picture's size in pixels as it is shown: photos can be stored lying on their side. */
export async function pictureSize(file: string): Promise<PictureSize | null> {
  // Loaded when first needed: a campaign opens without it.
  const { default: sharp } = await import('sharp');
  try {
    const { autoOrient } = await sharp(file, { limitInputPixels: false }).metadata();
    return autoOrient;
  } catch {
    return null;
  }
}
