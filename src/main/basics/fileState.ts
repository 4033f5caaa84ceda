import { statSync } from 'node:fs';

/** Changes whenever a file does; null where there is none to read. */
export function fileState(path: string): string | null {
  try {
    const { size, mtimeMs, ctimeMs } = statSync(path);
    return `${size} ${mtimeMs} ${ctimeMs}`;
  } catch {
    return null;
  }
}
