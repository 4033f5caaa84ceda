import { linkSync, readFileSync, rmSync } from 'node:fs';
import { join } from 'node:path';
import { kindAt } from '@main/basics/plainFile';
import { backupName } from './backupAges';
import { DATABASE_FILE } from './campaignFiles';
import { isOneFile, isReadable, keepOthersOut } from './database';
import { flushFolder, renameAtOnce } from './flush';
import { look } from './heldFile';
import { linkOut } from './linksOut';
import { refuseReachingOut } from './reachingOut';

/** The database is called so while it is written anew. */
export const HALF = `${DATABASE_FILE}.tmp`;

/** A name for what somebody else has put in the place of the database. */
export function nameOfReplaced(folder: string): string {
  const at = new Date();
  const name = () => `${DATABASE_FILE} replaced ${backupName(at)}`;
  while (look(join(folder, name()))) at.setSeconds(at.getSeconds() + 1);
  return name();
}

/** Where it can, the file also stays where it is: at no moment there is no campaign. */
export function keepAs(file: string, name: string): void {
  try {
    linkSync(file, name);
  } catch {
    renameAtOnce(file, name); // not every disk has room for two names
  }
}

/**
 * A Corvane that was killed while it wrote its database anew had answered every edit in there, and the
 * file in its place was cut, or somebody else's: this puts the new one there, as it was about to.
 */
export function finishReplacing(folder: string, tell: (sentence: string) => void): void {
  const [file, half] = [join(folder, DATABASE_FILE), join(folder, HALF)];
  const written = look(half);
  if (!written || kindAt(half) !== 'file' || linkOut(folder, HALF)) return;
  refuseReachingOut(folder);
  const there = look(file) ? readFileSync(file) : null;
  if (there) keepOthersOut(folder)();
  const isNewest = (look(file)?.mtimeNs ?? 0n) <= written.mtimeNs;
  const whole = readFileSync(half);
  if (!isNewest || !isReadable(whole)) return;

  const wal = `${file}-wal`;
  if (there && !isOneFile(there, whole)) {
    const other = nameOfReplaced(folder);
    if (look(wal)?.size) renameAtOnce(wal, join(folder, `${other}-wal`));
    keepAs(file, join(folder, other));
    tell(isReadable(there) ? oursStays(other) : theirsIsDamaged(other));
  }
  rmSync(wal, { force: true });
  renameAtOnce(half, file);
  flushFolder(folder);
}

export const oursStays = (other: string) =>
  `Another program replaced campaign.db while it was open. Nothing is lost: your campaign is as you see it here. The other file is now called “${other}”; to open it, put it into a folder of its own as campaign.db.`;

export const theirsIsDamaged = (other: string) =>
  `Another program wrote into campaign.db while it was open, and damaged it. Nothing is lost: your campaign is saved anew, as you see it here. You can delete the damaged file, “${other}”.`;
