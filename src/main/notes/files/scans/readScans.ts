import { availableParallelism } from 'node:os';
import { runTask } from '@main/jobs/runTask';
import { type ScannedPage, ScanText } from './scanTexts';

/** Each has the recogniser and a page's picture in memory, and one processor is left for everything else. */
const lanes = (): number => Math.max(1, Math.min(3, availableParallelism() - 1));

/**
 * What stands on pages of a PDF that have no text. What was read before is not read again; the rest is
 * recognised in threads of its own, which end with the one that asks. `copy`: where the text lies beside a
 * book that is kept.
 */
export async function readScans(
  path: string,
  folder: string,
  pages: readonly number[],
  onPage: (done: number, of: number) => void,
  copy?: string,
): Promise<Map<number, ScannedPage>> {
  const text = await ScanText.of(path, folder);
  if (copy) text.takeFrom(copy);
  const known = await readInto(text, path, pages, onPage);
  // Where the copy can't be written, the text itself is still here.
  if (copy) await text.copyTo(copy).catch(() => {});
  return known;
}

/** Older versions read wide pages and names in small capitals worse, and didn't say how sure they were. */
const isOld = ({ lines, byAi }: ScannedPage): boolean =>
  byAi === undefined && lines.length > 0 && lines.every(({ sure }) => sure === undefined);

async function readInto(
  text: ScanText,
  path: string,
  pages: readonly number[],
  onPage: (done: number, of: number) => void,
): Promise<Map<number, ScannedPage>> {
  const known = text.pages();
  const unread = pages.filter((page) => !known.has(page) || isOld(known.get(page)!));
  if (unread.length === 0) return known;
  let done = 0;
  onPage(done, unread.length);
  const give = (page: ScannedPage) => {
    text.add(page);
    known.set(page.page, page);
    onPage(++done, unread.length);
  };
  const ending = new AbortController();
  const count = Math.min(lanes(), unread.length);
  const reading = Array.from({ length: count }, (_, lane) => {
    const input = { path, pages: unread.filter((_, at) => at % count === lane) };
    const thread = { progress() {}, give: give as (page: unknown) => void };
    return runTask({ task: 'notes:recognise', input }, thread, ending.signal);
  });
  try {
    await Promise.all(reading);
  } finally {
    ending.abort();
    await Promise.allSettled(reading);
  }
  return known;
}
