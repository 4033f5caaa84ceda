import { closeSync, fsyncSync, openSync, renameSync } from 'node:fs';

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

/** Waits where a virus scanner holds a fresh file for a moment, as on Windows. */
export function renameAtOnce(from: string, to: string): void {
  for (let tries = 1; ; tries++) {
    try {
      renameSync(from, to);
      return;
    } catch (failure) {
      if (process.platform !== 'win32' || tries === 10) throw failure;
      Atomics.wait(new Int32Array(new SharedArrayBuffer(4)), 0, 0, 20 * tries);
    }
  }
}
