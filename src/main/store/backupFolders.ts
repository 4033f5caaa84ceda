import { existsSync, readdirSync } from 'node:fs';
import { join } from 'node:path';
import { backupTime } from './backupAges';
import { BACKUPS_DIR, DATABASE_FILE } from './campaignFiles';

/**
 * The campaign's finished backups, newest first. At the end are those from the future: the clock was
 * wrong then, or is now.
 */
export function backupsOf(folder: string): { folder: string; at: Date }[] {
  const now = new Date();
  const backups = join(folder, BACKUPS_DIR);
  return (
    foldersIn(backups)
      .map((name) => ({ folder: join(backups, name), at: backupTime(name) }))
      .filter((backup): backup is { folder: string; at: Date } => backup.at !== null)
      // A camera's folders can have such names too.
      .filter((backup) => existsSync(join(backup.folder, DATABASE_FILE)))
      .sort((a, b) => Number(a.at > now) - Number(b.at > now) || b.at.getTime() - a.at.getTime())
  );
}

export function newestBackup(folder: string): string | undefined {
  return backupsOf(folder)[0]?.folder;
}

/** None when the folder is gone or can't be read: the next backup then tells what is wrong. */
function foldersIn(folder: string): string[] {
  try {
    const entries = readdirSync(folder, { withFileTypes: true });
    return entries.filter((entry) => entry.isDirectory()).map(({ name }) => name);
  } catch {
    return [];
  }
}
