import type { Core } from '@main/shell/core';
import type { JobKind } from '@shared/jobs/kinds';
import type { ImportView } from '@shared/rulebooks/importRequests';

/** Jobs that nothing else is shown beside. */
const WORK: readonly string[] = [
  'homebrew:choose',
  'homebrew:readPages',
  'books:keep',
] satisfies JobKind[];
const READ: JobKind = 'homebrew:read';

/** What runs comes first, then what waits for the game master, the latest step before the earlier ones. */
export function importView({
  jobs,
  bookReads,
  bookImport,
}: Pick<Core, 'jobs' | 'bookReads' | 'bookImport'>): ImportView {
  const running = jobs.list().filter(({ state }) => state === 'running');
  const work = running.find(({ kind }) => WORK.includes(kind));
  if (work) return { step: 'work', jobId: work.id };

  const { names, planned: files, imported } = bookImport;
  const read = running.find(({ kind }) => kind === READ);
  const books = bookReads.open();
  // Whoever has picked further files meanwhile goes on with these.
  if (read || (books.length > 0 && files.length === 0)) {
    return { step: 'read', jobId: read?.id ?? null, books };
  }
  if (names) return { step: 'names', taken: names.taken };
  if (files.length > 0) return { step: 'plan', files };
  if (bookImport.list().length > 0) return { step: 'keep', files: bookImport.list() };
  return imported ? { step: 'done', imported } : { step: 'choose' };
}
