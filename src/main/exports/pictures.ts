import { logError } from '@main/basics/errorLog';
import { openPicture } from '@main/basics/openPicture';

/** As many as are drawn side by side anyway; each is in memory whole. */
const AT_A_TIME = 4;

/**
 * A picture as a printed page carries it, inside itself. What was clear lies on the colour of the paper.
 * Null when it can't be read.
 */
export async function printedPicture(
  file: string,
  longestPx: number,
  paper = '#f9f3e4',
): Promise<string | null> {
  try {
    const picture = await openPicture(file);
    const jpeg = await picture
      .autoOrient()
      .resize(longestPx, longestPx, { fit: 'inside', withoutEnlargement: true })
      .flatten({ background: paper })
      .jpeg({ quality: 88 })
      .toBuffer();
    return `data:image/jpeg;base64,${jpeg.toString('base64')}`;
  } catch (failure) {
    logError(`printing the picture ${file}`, failure);
    return null;
  }
}

/** Does the same with each thing, a few at a time, until `signal` says stop. */
export async function eachInTurn<Item>(
  items: Iterable<Item>,
  signal: AbortSignal | undefined,
  work: (item: Item) => Promise<void>,
): Promise<void> {
  const waiting = items[Symbol.iterator]();
  const workThrough = async () => {
    for (let next = waiting.next(); !next.done; next = waiting.next()) {
      signal?.throwIfAborted();
      await work(next.value);
    }
  };
  await Promise.all(Array.from({ length: AT_A_TIME }, workThrough));
}
