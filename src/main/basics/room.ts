import type { Stats } from 'node:fs';
import { statfs } from 'node:fs/promises';
import { basename } from 'node:path';

/** So much stays free on a disk, whatever is copied: without any, nothing can be saved there. */
const LEFT_FREE = 500_000_000;

interface Counted {
  path: string;
  stats: Stats | null;
}

/** Refuses a copy that would fill the disk. Each file counts with the room that it really takes. */
export async function refuseWithoutRoom(folder: string, files: Counted[]): Promise<void> {
  const sizes = files.map(({ stats }) => (stats ? takenBy(stats) : 0));
  const needed = sizes.reduce((sum, size) => sum + size, 0);
  const { bavail, bsize } = await statfs(folder);
  const free = bavail * bsize;
  if (needed < LEFT_FREE / 100 || needed + LEFT_FREE <= free) return;
  const largest = files[sizes.indexOf(Math.max(...sizes))]!;
  throw new NoRoom(
    `No copy was made: it takes ${gigabytes(needed)}, and ${gigabytes(free)} are free there. Free some space, or take “${basename(largest.path)}” out of the campaign: it is the largest file.`,
  );
}

export class NoRoom extends Error {}

/** A file can be much longer than what was ever written into it. */
export const isSparse = (stats: Stats): boolean => takenBy(stats) < stats.size / 2;

function takenBy({ size, blocks }: Stats): number {
  return Math.min(size, blocks * 512);
}

const gigabytes = (bytes: number): string => `${(bytes / 1e9).toFixed(1)} GB`;
