import { lstat } from 'node:fs/promises';
import { basename } from 'node:path';

/** Moves a file or folder to the trash of this computer, from where it can be taken back. */
export async function trashItem(path: string): Promise<void> {
  const name = basename(path);
  await lstat(path).catch((cause) => {
    throw new Error(`${name} is not there any more`, { cause });
  });
  // Loaded when it is needed: the start has no use for it.
  const { default: trash } = await import('trash');
  await trash(path, { glob: false }).catch((cause) => {
    throw new Error(`${name} could not be moved to the trash: ${cause.message}`, { cause });
  });
}
