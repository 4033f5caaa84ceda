import { rm, stat } from 'node:fs/promises';
import { basename, dirname, join } from 'node:path';
import { logError } from '@main/basics/errorLog';
import { BACKUPS_DIR, eachFile, filesIn } from './campaignFiles';

/** A new campaign's folder is called so until it is whole. */
export const whileMade = (folder: string): string =>
  join(dirname(folder), `.corvane ${basename(folder)}.tmp`);

/** How files are called while they are written: by `replaceFile`, and a database on its way into a ZIP. */
const HALF_MADE = /^\.corvane-[\da-f]{8}\.tmp$|\.zip\.db\.tmp$/;

/**
 * Deletes what a Corvane that was killed had only half written. Whoever has the campaign open is alone
 * in it, so nobody is still writing what is older than this process. Backups clear away their own.
 */
export async function clearHalfMade(folder: string): Promise<void> {
  try {
    const files = await filesIn(folder, '', [BACKUPS_DIR]);
    await eachFile(
      files.filter((path) => HALF_MADE.test(basename(path))).map((path) => join(folder, path)),
      async (file) => {
        if ((await stat(file)).mtimeMs < performance.timeOrigin) await rm(file);
      },
    );
  } catch (failure) {
    logError('clearing away half-made files', failure); // they only take room
  }
}
