import { copyFile } from 'node:fs/promises';
import { extname } from 'node:path';
import type { Platform } from '@main/shell/platform/platform';
import { safeFolderName } from '@shared/basics/folderNames';
import { replaceFile } from './replaceFile';

const TEXT_KINDS = { json: 'Data', js: 'Script', txt: 'Text' };

/** Asks where to save a text; answers where it is now, or null when that was cancelled. */
export async function saveText(
  platform: Platform,
  name: string,
  content: string,
  ext: keyof typeof TEXT_KINDS,
): Promise<string | null> {
  const kind = TEXT_KINDS[ext];
  const title = `Save ${kind.toLowerCase()}`;
  const file = await platform.saveAs(title, `${safeFolderName(name)}.${ext}`, [
    { name: kind, extensions: [ext] },
  ]);
  if (file) await replaceFile(file, content);
  return file;
}

/** Asks where to save a copy of one of the campaign's files. */
export async function saveCopy(
  platform: Platform,
  source: string | null,
  name: string,
  title = 'Save a copy',
): Promise<string | null> {
  if (!source) throw new Error('That file is not in the campaign any more');
  const extension = extname(source);
  const file = await platform.saveAs(title, safeFolderName(name) + extension, [
    { name: `${extension.slice(1).toUpperCase()} file`, extensions: [extension.slice(1)] },
  ]);
  if (file) await replaceFile(file, (copy) => copyFile(source, copy));
  return file;
}
