import type { Platform } from '@main/shell/platform/platform';
import { MAP_EXTENSIONS } from '@shared/pictures/pictureFiles';
import { refuseUnreadable } from './pictureFiles';

/** Lets the DM choose a picture file; null when they choose none. Refuses what only has the name of one. */
export async function choosePicture(
  platform: Platform,
  title: string,
  buttonLabel: string,
): Promise<string | null> {
  const extensions = MAP_EXTENSIONS.map((extension) => extension.slice(1));
  const filters = [{ name: 'Images', extensions }];
  const { filePaths } = await platform.showOpenDialog({ title, buttonLabel, filters });
  const file = filePaths[0] ?? null;
  if (file) await refuseUnreadable(file);
  return file;
}
