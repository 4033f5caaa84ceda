import { statSync } from 'node:fs';

/**
 * What can be read at a path. Pipes and devices are neither: whoever opens one waits for ever, and a
 * campaign can come from anybody.
 */
export function kindAt(path: string): 'file' | 'folder' | null {
  try {
    const found = statSync(path);
    if (found.isFile()) return 'file';
    return found.isDirectory() ? 'folder' : null;
  } catch {
    return null;
  }
}
