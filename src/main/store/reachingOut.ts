import { closeSync, existsSync, fstatSync, openSync, readSync } from 'node:fs';
import { join } from 'node:path';
import { kindAt } from '@main/basics/plainFile';
import { DATABASE_FILE } from './campaignFiles';
import { refuseLinkOut } from './linksOut';

/** Ends a journal in which a change of several databases is noted, after the name of the common one. */
const NAMES_ANOTHER = Buffer.from('d9d505f920a163d7', 'hex');

/**
 * Refuses a campaign with which SQLite would change files elsewhere: it writes through links, and it
 * deletes whatever file a left-over journal names.
 */
export function refuseReachingOut(folder: string): void {
  for (const end of ['', '-wal', '-shm', '-journal']) {
    const name = DATABASE_FILE + end;
    refuseLinkOut(folder, name);
    if (existsSync(join(folder, name)) && kindAt(join(folder, name)) !== 'file') {
      throw new Error(`“${name}” in ${folder} is no file. Delete it, then open the campaign.`);
    }
  }
  const journal = `${DATABASE_FILE}-journal`;
  if (!existsSync(join(folder, journal)) || !namesAnother(join(folder, journal))) return;
  throw new Error(
    `${journal} in ${folder} would have a file outside the campaign deleted, so nothing was opened. Delete ${journal}, then open the campaign.`,
  );
}

function namesAnother(journal: string): boolean {
  const file = openSync(journal, 'r');
  try {
    const end = Buffer.alloc(NAMES_ANOTHER.length);
    readSync(file, end, 0, end.length, Math.max(0, fstatSync(file).size - end.length));
    return end.equals(NAMES_ANOTHER);
  } finally {
    closeSync(file);
  }
}
