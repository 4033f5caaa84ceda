import { readFile } from 'node:fs/promises';
import { basename } from 'node:path';
import { sentenceOf } from '@main/basics/faults';
import { codeOf } from '@main/basics/replaceFile';
import type { Thread } from '@main/jobs/thread';
import type { Block } from '@shared/notes/blocks';
import type { NoteKind } from '@shared/notes/noteFiles';
import { headingsOf, type NoteHeading } from '@shared/notes/noteLines';
import { docxPictures } from './docxReader';
import { readNotesFile } from './notesFile';
import { noteText } from './noteText';

export interface FileToRead {
  path: string;
  kind: NoteKind;
  /** The folder of its campaign, which keeps the pictures in it. Without, they are left out. */
  campaign?: string;
}

export interface ReadNote {
  path: string;
  /** Also of a note whose text isn't asked for: they are few. */
  headings: NoteHeading[];
  blocks: Block[] | null;
  /** Pictures that no block shows: whoever saves the text leaves them behind. */
  hiddenPictures: number;
  /** Why it could not be read. */
  failure: string | null;
}

/** Reads stored notes one after the other, and hands each over as it is read. */
export async function readNotes(
  { files, withText }: { files: FileToRead[]; withText: boolean },
  thread: Thread<ReadNote>,
): Promise<void> {
  for (const { path, kind, campaign } of files) {
    try {
      const blocks = await noteText(path, kind, campaign);
      thread.give({
        path,
        headings: headingsOf(blocks),
        blocks: withText ? blocks : null,
        hiddenPictures:
          withText && kind === 'word' ? docxPictures(await readFile(path), blocks) : 0,
        failure: null,
      });
    } catch (cause) {
      const failure =
        codeOf(cause) === 'ENOENT'
          ? 'Its file is not in the campaign folder any more'
          : sentenceOf(cause, 'Reading the note');
      thread.give({ path, headings: [], blocks: null, hiddenPictures: 0, failure });
    }
  }
}

export interface CheckedFile {
  path: string;
  /** Why it can't become a note. */
  failure: string | null;
  warnings: string[];
}

/** Looks into chosen files before any of them becomes a note. */
export async function checkNotesFiles(
  { paths }: { paths: string[] },
  thread: Thread<CheckedFile>,
): Promise<void> {
  for (const [at, path] of paths.entries()) {
    const name = basename(path);
    thread.progress(`Reading ${name}`, at, paths.length);
    try {
      const { warnings } = await readNotesFile(path);
      thread.give({ path, failure: null, warnings });
    } catch (cause) {
      thread.give({ path, failure: sentenceOf(cause, `Reading ${name}`), warnings: [] });
    }
  }
}
