import { basename } from 'node:path';
import type { Campaign } from '@main/campaign';
import { type Job, unseenJob } from '@main/jobs/job';
import { counted } from '@shared/basics/counted';
import type { ImportedNotes, ReplacedNotes } from '@shared/notes/requests';
import type { CheckedFile } from './files/readNotes';

/** Chosen files become notes: all that can be read, each of them whole or not at all. */
export const importNotesOperations = {
  async importNotes(
    this: Campaign,
    paths: string[],
    folder: string,
    job: Job,
  ): Promise<ImportedNotes> {
    const checked = await check(paths, job);
    const readable = checked.flatMap(({ path, failure }) => (failure === null ? path : []));
    return {
      ids: await this.keepNotesFiles(readable, folder, job),
      refused: checked.flatMap(({ failure }) => failure ?? []),
      warnings: checked.flatMap(({ path, warnings }) =>
        warnings.map((warning) => `${basename(path)}: ${warning}`),
      ),
    };
  },

  /** All of these files become notes, as one step, or none does. */
  keepNotesFiles(
    this: Campaign,
    paths: string[],
    folder: string,
    job = unseenJob(),
  ): Promise<string[]> {
    const only = paths.length === 1 ? `the notes file ${basename(paths[0]!)}` : null;
    const label = `Kept ${only ?? counted(paths.length, 'notes file')}`;
    function* sources() {
      for (const [at, file] of paths.entries()) {
        job.signal.throwIfAborted();
        job.progress(`Keeping ${basename(file)}`, at, paths.length);
        yield { file };
      }
    }
    return this.useNoteFiles(sources(), (files) =>
      this.log.many(label, () =>
        files.map((file, at) => this.insertNoteFrom(paths[at]!, file, folder)),
      ),
    );
  },

  /** Each file becomes the new version of its note. When one can't be read, none does. */
  async replaceNoteFiles(
    this: Campaign,
    pairs: { id: string; path: string }[],
    job: Job,
  ): Promise<ReplacedNotes> {
    const listed = new Set(this.notesInPlay().map(({ id }) => id));
    if (pairs.some(({ id }) => !listed.has(id))) throw new Error('One of those notes is gone');
    const paths = pairs.map(({ path }) => path);
    const failed = (await check(paths, job)).find(({ failure }) => failure !== null);
    if (failed) throw new Error(failed.failure!);
    const notFollowing: string[] = [];
    for (const { id, path } of pairs) {
      const version = await this.useNoteFiles([{ file: path }], ([file]) =>
        this.setNoteFile(id, file!, 'Replaced the note'),
      );
      notFollowing.push(...version.notFollowing);
    }
    return { count: pairs.length, notFollowing };
  },
};

async function check(paths: string[], job: Job): Promise<CheckedFile[]> {
  const checked: CheckedFile[] = [];
  await job.worker('notes:check', { paths }, (file) => checked.push(file));
  return checked;
}
