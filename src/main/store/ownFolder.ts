import { lstatSync, mkdirSync, readlinkSync, statSync } from 'node:fs';
import { join } from 'node:path';
import { codeOf } from '@main/basics/replaceFile';
import { OWNER_ONLY } from './campaignFiles';

/** A folder in the campaign's own, such as "backups"; made when it is missing. */
export function ownFolder(campaign: string, name: string): string {
  const folder = join(campaign, name);
  const there = lstatSync(folder, { throwIfNoEntry: false });
  if (there?.isSymbolicLink() && !statSync(folder, { throwIfNoEntry: false })) {
    throw new Error(
      `“${name}” in the campaign folder is a link to ${readlinkSync(folder)}, and that isn’t there. Connect its disk, or delete the link.`,
    );
  }
  if (there && !statSync(folder).isDirectory()) {
    throw new Error(
      `“${name}” in the campaign folder is a file, and a folder has to be there. Rename the file, then try again.`,
    );
  }
  if (!there) makeFolder(folder);
  return folder;
}

/** Makes a folder in one that is there. `name`: where it will lie once something is in it. */
export function makeFolder(folder: string, name = folder): void {
  try {
    mkdirSync(folder, { mode: OWNER_ONLY });
  } catch (cause) {
    throw new Error(`The folder ${name} can’t be made: ${whyNot(codeOf(cause), cause)}`, {
      cause,
    });
  }
}

function whyNot(code: string, cause: unknown): string {
  if (/^(EACCES|EPERM|EROFS)$/.test(code)) return 'Corvane may not write there.';
  if (/^(ENOSPC|EDQUOT)$/.test(code)) return 'the disk is full.';
  if (code === 'ENOENT') return 'the folder around it is gone.';
  return String(cause);
}
