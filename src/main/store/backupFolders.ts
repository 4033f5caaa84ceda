import { existsSync, readdirSync } from 'node:fs';
import { join } from 'node:path';
import { backupTime } from './backupAges';

export const BACKUPS_DIR = 'backups';

/** The campaign's finished backups, newest first. */
export function backupsOf(folder: string): { folder: string; at: Date }[] {
  const backups = join(folder, BACKUPS_DIR);
  if (!existsSync(backups)) return [];
  return readdirSync(backups)
    .map((name) => ({ folder: join(backups, name), at: backupTime(name) }))
    .filter((backup): backup is { folder: string; at: Date } => backup.at !== null)
    .sort((a, b) => b.at.getTime() - a.at.getTime());
}

export function newestBackup(folder: string): string | undefined {
  return backupsOf(folder)[0]?.folder;
}
