import { rm } from 'node:fs/promises';
import { logError } from '@main/basics/errorLog';
import type { Campaign } from '@main/campaign';
import type { Core } from '@main/shell/core';
import { BOOKS_FOLDER } from '@shared/notes/noteDocs';
import type { ImportListEntry } from '@shared/rulebooks/importRequests';
import { listed } from '../import/jsonFiles';
import type { BookRead } from './bookRead';
import { collect } from './collect';
import { statusOf } from './statusOf';

/**
 * Puts what was read of a book among the files that wait for their import. `isSame`: it has the same entries
 * as before, so their ticks stay.
 */
export async function showRead(
  { bookImport, bookReads }: Pick<Core, 'bookImport' | 'bookReads'>,
  read: BookRead,
  isSame = false,
): Promise<void> {
  const free = await bookReads.free(read.id);
  const { pack, marks } = collect(free, read);
  const entry = listed(pack, read.file, 'rule book');
  for (const kind of ['monsters', 'items', 'spells'] as const) {
    for (const [at, mark] of marks[kind].entries()) Object.assign(entry[kind][at]!, mark);
  }
  for (const rule of entry.rules) rule.how = 'ai';
  const warnings = Object.entries(read.gaveUp).flatMap(([key, { where, why }]) =>
    key.startsWith('rules:') ? `${where}: ${why}` : [],
  );
  const readBy = read.steps > 0 ? statusOf({ ...read, now: null }) : null;
  if (readBy) {
    readBy.counts.you += Object.values(marks)
      .flat()
      .filter(({ isAsPrinted }) => isAsPrinted).length;
  }
  bookImport.add(pack, { ...entry, read: read.id, warnings, readBy }, isSame);
  bookReads.hide(read.id);
}

/**
 * Imports a book that was read: from then on its file can be read in the Handbook, and its read is over.
 * `keepFile` belongs into the step of the import, so that one undo takes back both.
 */
export async function withSource<T>(
  { bookReads }: Pick<Core, 'bookReads'>,
  campaign: Campaign,
  { read: id }: Pick<ImportListEntry, 'read'>,
  importIt: (keepFile: () => void) => Promise<T>,
): Promise<T> {
  if (!id) return importIt(() => {});
  const path = bookReads.sourceOf(await bookReads.get(id));
  const file = path && !campaign.bookOf(path) ? await copyOf(campaign, path) : null;
  let isKept = file === null;
  const keepFile = () => {
    if (!isKept) campaign.insertNoteFrom(path!, file!, BOOKS_FOLDER);
    isKept = true;
  };
  const imported = await importIt(keepFile).catch(async (failure) => {
    const copy = file && campaign.assetFile(file);
    if (copy) await rm(copy);
    throw failure;
  });
  keepFile(); // also where none of its entries was wanted
  await bookReads.end(id, 'kept');
  return imported;
}

async function copyOf(campaign: Campaign, path: string): Promise<string | null> {
  try {
    return await campaign.storeNoteFile({ file: path });
  } catch (failure) {
    logError('rule book copy', failure); // its entries are worth more
    return null;
  }
}
