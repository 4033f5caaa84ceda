import { access, mkdir, readdir, realpath, stat } from 'node:fs/promises';
import { homedir } from 'node:os';
import { basename, dirname, join, parse, resolve } from 'node:path';
import { safeFolderName } from '@shared/basics/folderNames';
import type { FileEntry, FolderListing, FoundPath } from '@shared/shell/fileDialog';
import { kindAt } from './plainFile';
import { codeOf } from './replaceFile';

/** What the file dialog shows of a folder. Hidden files stay hidden. */
export async function listFolder(folder: string): Promise<FolderListing> {
  const names = await readdir(folder).catch((cause) => {
    const isHere = codeOf(cause) === 'EACCES' || codeOf(cause) === 'EPERM';
    const sentence = isHere ? `${folder} can’t be looked into` : `There is no folder ${folder}`;
    throw new Error(sentence, { cause });
  });
  const shown = names.filter((name) => !name.startsWith('.'));
  const entries = await Promise.all(shown.map((name) => entryOf(join(folder, name))));
  return {
    folder,
    path: pathTo(folder),
    entries: entries.filter((entry) => entry !== null).sort(foldersFirst),
  };
}

/** Null for what can't be opened anyway, such as a link whose file is gone. */
async function entryOf(path: string): Promise<FileEntry | null> {
  const found = await stat(path).catch(() => null);
  if (!found || !(found.isFile() || found.isDirectory())) return null;
  return {
    name: basename(path),
    path,
    isFolder: found.isDirectory(),
    changedAt: found.mtime.toISOString(),
  };
}

const { compare } = new Intl.Collator('en', { numeric: true });

function foldersFirst(a: FileEntry, b: FileEntry): number {
  return Number(b.isFolder) - Number(a.isFolder) || compare(a.name, b.name);
}

function pathTo(folder: string): FolderListing['path'] {
  const here = { name: basename(folder) || folder, folder };
  return folder === parse(folder).root ? [here] : [...pathTo(dirname(folder)), here];
}

/** Reads what was typed into the name field: a name, a path, or one from the home folder on. */
export async function findPath(folder: string, typed: string): Promise<FoundPath> {
  const path = resolve(folder, typed.trim().replace(/^~(?=$|[\\/])/, homedir()));
  const kind = await kindOf(path);
  if (kind) return { path, is: kind };
  return { path, is: (await isFolder(dirname(path))) ? 'new' : 'nowhere' };
}

export const isThere = (path: string): Promise<boolean> =>
  access(path).then(
    () => true,
    () => false,
  );

export async function isFolder(path: string): Promise<boolean> {
  return (await kindOf(path)) === 'folder';
}

async function kindOf(path: string): Promise<'file' | 'folder' | null> {
  return kindAt(path);
}

export async function makeFolder(parent: string, name: string): Promise<string> {
  const safeName = safeFolderName(name);
  const folder = join(parent, safeName);
  await mkdir(folder).catch((cause) => {
    const sentence =
      codeOf(cause) === 'EEXIST'
        ? `There is already a folder named ${safeName} there`
        : `No folder can be made in ${parent}`;
    throw new Error(sentence, { cause });
  });
  return folder;
}

/** Whether two paths lead to the same folder, however they are written. */
export async function isSameFolder(a: string, b: string): Promise<boolean> {
  if (resolve(a) === resolve(b)) return true;
  const [first, second] = await Promise.all([a, b].map((path) => realpath(path).catch(() => null)));
  return first !== null && first === second;
}
