import { closeSync, fsyncSync, openSync } from 'node:fs';

/** New, renamed and deleted names are on the disk only once their folder is. */
export function flushFolder(folder: string): void {
  if (process.platform === 'win32') return; // can't, and needn't
  const handle = openSync(folder, 'r');
  try {
    fsyncSync(handle);
  } finally {
    closeSync(handle);
  }
}
