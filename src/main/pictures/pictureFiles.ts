import { randomUUID } from 'node:crypto';
import { constants } from 'node:fs';
import { copyFile, mkdir } from 'node:fs/promises';
import path from 'node:path';
import { notCopied } from '@main/basics/failures';
import { openPicture, SwollenPicture } from '@main/basics/openPicture';
import { codeOf } from '@main/basics/replaceFile';
import { refuseLinkOut } from '@main/store/linksOut';
import { isPictureExtension, LIBRARY_EXTENSIONS, storedExt } from '@shared/pictures/pictureFiles';
import { ASSETS_DIR } from '@shared/store/assets';

interface PictureSize {
  width: number;
  height: number;
}

/** What a picture is chosen for; begins the sentence that refuses other files: "Pictures must be …". */
type PictureUse = 'Pictures' | 'Maps';

/** The same for a picture of the Library; those can go to services that take no GIF. */
export function libraryExtension(
  file: string,
  use: 'Pictures for the Library' | 'An outline picture' = 'Pictures for the Library',
): string {
  const extension = path.extname(file).toLowerCase();
  if (LIBRARY_EXTENSIONS.includes(extension)) return storedExt(extension);
  const got = extension || 'no extension';
  const must = use.startsWith('An ') ? 'PNG, JPEG or WebP' : 'PNG, JPEG or WebP images';
  throw new Error(`${use} must be ${must} (got ${got})`);
}

/**
 * Copies a picture into a folder of the campaign's assets, under a name of its own. Answers its
 * path there and its size; null when that can't be read.
 */
export async function copyPicture(
  campaignFolder: string,
  file: string,
  subfolder: 'board' | 'maps',
  use: PictureUse,
): Promise<{ image: string; size: PictureSize | null }> {
  const image = `${subfolder}/${randomUUID()}${pictureExtension(file, use)}`;
  await copyToAssets(campaignFolder, file, image);
  return { image, size: await pictureSize(path.join(campaignFolder, ASSETS_DIR, image)) };
}

/** The extension under which a picture is stored; refuses files that are none. */
export function pictureExtension(file: string, use: PictureUse): string {
  const extension = path.extname(file).toLowerCase();
  if (isPictureExtension(extension)) return storedExt(extension);
  const got = extension || 'no extension';
  throw new Error(`${use} must be PNG, JPEG, WebP or GIF images (got ${got})`);
}

/** Copies a file to that path under the assets; false when another file is there already. */
export async function copyToAssets(
  campaignFolder: string,
  file: string,
  asset: string,
): Promise<boolean> {
  const copy = path.join(campaignFolder, ASSETS_DIR, asset);
  refuseLinkOut(campaignFolder, path.join(ASSETS_DIR, asset));
  await mkdir(path.dirname(copy), { recursive: true });
  try {
    await copyFile(file, copy, constants.COPYFILE_EXCL);
    return true;
  } catch (cause) {
    if (codeOf(cause) === 'EEXIST') return false;
    throw notCopied(path.basename(file), cause, ' into the campaign');
  }
}

/** Refuses a file that has only the name of a picture, is damaged, or made to fill the memory. */
export async function refuseUnreadable(file: string): Promise<void> {
  const name = path.basename(file);
  await openPicture(file).catch((cause) => {
    const isSwollen = cause instanceof SwollenPicture;
    const why = isSwollen ? `${name}: ${cause.message}` : `${name} can’t be read as a picture`;
    throw new Error(why, { cause });
  });
}

/** A picture's size in pixels as it is shown: photos can be stored lying on their side. */
export async function pictureSize(file: string): Promise<PictureSize | null> {
  try {
    return (await (await openPicture(file)).metadata()).autoOrient;
  } catch {
    return null;
  }
}
