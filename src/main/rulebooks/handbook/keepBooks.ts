import { basename, extname } from 'node:path';
import type { Campaign } from '@main/campaign';
import type { Job } from '@main/jobs/job';
import { BOOKS_FOLDER } from '@shared/notes/noteDocs';
import { noteKind } from '@shared/notes/noteFiles';
import type { KeptBooks } from '@shared/rulebooks/handbookRequests';

export const BOOK_EXTENSIONS = ['pdf', 'docx', 'txt', 'md'];

/** Keeps copies of files as books to read: each that can be opened and is new, with an undo of its own. */
export async function keepBooks(campaign: Campaign, paths: string[], job: Job): Promise<KeptBooks> {
  const kept: KeptBooks = { ids: [], refused: [] };
  const files = paths.map((path) => ({ path, kind: noteKind(extname(path)) }));
  const failures = new Map<string, string | null>();
  job.progress('Opening them');
  await job.worker('rulebooks:lookAt', { files }, ({ path, failure }) =>
    failures.set(path, failure),
  );
  for (const [at, path] of paths.entries()) {
    const name = basename(path);
    const failure = failures.get(path);
    if (failure) {
      kept.refused.push(`${name}: ${failure}`);
      continue;
    }
    job.progress(`Copying ${name}`, at, paths.length);
    const known = campaign.bookOf(path);
    kept.ids.push(known ?? (await campaign.addNoteDoc(path, { folder: BOOKS_FOLDER })));
  }
  return kept;
}
