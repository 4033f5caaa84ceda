import { closeSync, fsyncSync, openSync, renameSync } from 'node:fs';

/**
 * New, renamed and deleted names are on the disk only once their folder is. Windows and some servers
 * can't flush one, and the names are right without it.
 */
export function flushFolder(folder: string): void {
  let handle: number | undefined;
  try {
    handle = openSync(folder, 'r');
    fsyncSync(handle);
  } catch {
    // Only a power cut in this very moment would tell.
  } finally {
    if (handle !== undefined) closeSync(handle);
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
