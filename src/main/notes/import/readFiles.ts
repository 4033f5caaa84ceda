import { basename } from 'node:path';
import { looksLikeInstructions } from '@main/ai/instructions';
import { sentenceOf } from '@main/basics/faults';
import { openPicture } from '@main/basics/openPicture';
import type { Thread } from '@main/jobs/thread';
import type { FilePreview } from '@shared/notes/import/requests';
import { looksLikeCharSheet, type NotesFileParts, readNotesFile } from '../files/notesFile';

export type ReadFile = { path: string } & ({ parts: NotesFileParts } | { failure: string });

/** Reads chosen files one after the other, and hands each over as it is read. */
export async function readFileParts(
  { paths }: { paths: string[] },
  thread: Thread<ReadFile>,
): Promise<void> {
  for (const [at, path] of paths.entries()) {
    const name = basename(path);
    thread.progress(`Opening ${name}`, at, paths.length);
    try {
      thread.give({ path, parts: await readNotesFile(path) });
    } catch (cause) {
      thread.give({ path, failure: sentenceOf(cause, `Reading ${name}`) });
    }
  }
}

/** Tells what chosen files hold. */
export async function previewFiles(
  { paths }: { paths: string[] },
  thread: Thread,
): Promise<FilePreview[]> {
  const previews: FilePreview[] = [];
  for (const [at, path] of paths.entries()) {
    thread.progress(`Looking into ${basename(path)}`, at, paths.length);
    previews.push(await preview(path));
  }
  return previews;
}

const LONGEST_LINE = 300;
const OPENING = 1400;

async function preview(path: string): Promise<FilePreview> {
  const name = basename(path);
  try {
    const { kind, chunks, image, warnings } = await readNotesFile(path);
    const text = chunks.map((part) => part.text).join('\n\n');
    return {
      path,
      name,
      kind,
      parts: chunks.length,
      chars: chunks.reduce((sum, part) => sum + part.text.length, 0),
      warnings,
      error: null,
      sheet: looksLikeCharSheet(text),
      aiLines: chunks.flatMap(({ text, locator: where }) =>
        looksLikeInstructions(text).map((line) => ({
          line: withoutMarks(line).slice(0, LONGEST_LINE),
          where,
        })),
      ),
      opening: withoutMarks(text.slice(0, OPENING)),
      picture: image && (await smallCopy(image.bytes)),
    };
  } catch (cause) {
    return {
      path,
      name,
      kind: 'unknown',
      parts: 0,
      chars: 0,
      warnings: [],
      error: sentenceOf(cause, `Reading ${name}`),
      sheet: false,
      aiLines: [],
      opening: '',
      picture: null,
    };
  }
}

const withoutMarks = (text: string): string => text.replace(/^\[[¶p]\d+\] /gm, '');

const WIDTH = 560;

async function smallCopy(bytes: Uint8Array): Promise<string | null> {
  try {
    const picture = await openPicture(bytes);
    const copy = picture.autoOrient().resize(WIDTH, WIDTH, { fit: 'inside' }).webp();
    return `data:image/webp;base64,${(await copy.toBuffer()).toString('base64')}`;
  } catch {
    return null; // whether a service can read it, only the service knows
  }
}
