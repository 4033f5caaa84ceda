import { replaceFile } from '@main/basics/replaceFile';
import type { BookWish } from '@shared/exports/book';
import type { Printing } from '../paper/printPages';
import { bookDocument } from './bookDocument';
import { gatherBook } from './gatherBook';
import { putPicturesIn } from './putPicturesIn';

/** Writes the campaign as a book, and prints that into a file. */
export async function printBook(
  { campaign, renderer, job }: Printing,
  wish: BookWish,
  file: string,
): Promise<string> {
  job.progress('Reading the campaign');
  const written = bookDocument(await gatherBook(campaign, wish, job), wish.size);
  const html = await putPicturesIn(written, campaign, job);
  job.progress('Setting the pages');
  const pdf = await renderer.renderPdf(html, wish.size);
  job.signal.throwIfAborted();
  await replaceFile(file, pdf);
  return file;
}
