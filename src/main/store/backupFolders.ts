import { readdirSync } from 'node:fs';
import { join } from 'node:path';
import { backupTime } from './backupAges';

export const BACKUPS_DIR = 'backups';

/** The campaign's finished backups, newest first. */
export function backupsOf(folder: string): { folder: string; at: Date }[] {
  const backups = join(folder, BACKUPS_DIR);
  return namesIn(backups)
    .map((name) => ({ folder: join(backups, name), at: backupTime(name) }))
    .filter((backup): backup is { folder: string; at: Date } => backup.at !== null)
    .sort((a, b) => b.at.getTime() - a.at.getTime());
}

export function newestBackup(folder: string): string | undefined {
  return backupsOf(folder)[0]?.folder;
}

/** None when the folder is gone or can't be read: the next backup then tells what is wrong. */
function namesIn(folder: string): string[] {
  try {
    return readdirSync(folder);
  } catch {
    return [];
  }
}
