import { randomUUID } from 'node:crypto';
import { chmod, type FileHandle, open, rename, rm } from 'node:fs/promises';
import { basename, dirname, join } from 'node:path';
import { setTimeout as wait } from 'node:timers/promises';

type Content = string | Uint8Array | ((temporary: string) => Promise<unknown>);

/**
 * Writes a file so that a crash, a power cut or a full disk leaves the old one as it was: into a
 * temporary file beside it, flushed, then renamed. Every file of the game master is written here.
 * `content` can also be a function that fills the temporary file itself. `name` is what a failure calls
 * the file, where its own name says nothing.
 */
export async function replaceFile(
  file: string,
  content: Content,
  name = basename(file),
): Promise<void> {
  const temporary = join(dirname(file), `.corvane-${randomUUID().slice(0, 8)}.tmp`);
  try {
    if (typeof content === 'function') {
      await content(temporary);
      await chmod(temporary, 0o644); // a copy of a read-only file is read-only too
    }
    await withFile(temporary, typeof content === 'function' ? 'r+' : 'w', async (handle) => {
      if (typeof content !== 'function') await handle.writeFile(content);
      await handle.sync();
    });
    await renameWhenFree(temporary, file);
  } catch (cause) {
    await rm(temporary, { force: true }).catch(() => {});
    throw new Error(whyNotSaved(file, name, cause), { cause });
  }
  // The new name is on the disk only once its folder is. Windows can't flush a folder, and needn't.
  await withFile(dirname(file), 'r', (folder) => folder.sync()).catch(() => {});
}

async function withFile<T>(path: string, flags: string, work: (handle: FileHandle) => Promise<T>) {
  const handle = await open(path, flags);
  try {
    return await work(handle);
  } finally {
    await handle.close();
  }
}

/** On Windows a virus scanner may hold a fresh file for a moment. */
async function renameWhenFree(from: string, to: string): Promise<void> {
  for (let tries = 1; ; tries++) {
    try {
      return await rename(from, to);
    } catch (failure) {
      const held = ['EPERM', 'EACCES', 'EBUSY'].includes(codeOf(failure));
      if (process.platform !== 'win32' || !held || tries === 10) throw failure;
      await wait(20 * tries);
    }
  }
}

function whyNotSaved(file: string, name: string, cause: unknown): string {
  switch (codeOf(cause)) {
    case 'ENOSPC':
    case 'EDQUOT':
      return `The disk is full, so ${name} was not saved.`;
    case 'EACCES':
    case 'EPERM':
    case 'EROFS':
      return `${name} was not saved: Corvane may not write in ${dirname(file)}.`;
    case 'ENOENT':
      return `${name} was not saved: the folder ${dirname(file)} is not there.`;
    case 'EISDIR':
      return `${name} was not saved: a folder of that name is there.`;
    default:
      return `${name} was not saved: ${cause instanceof Error ? cause.message : cause}`;
  }
}

export function codeOf(failure: unknown): string {
  return (failure as NodeJS.ErrnoException | null)?.code ?? '';
}
