import { join } from 'node:path';
import { replaceFile } from '@main/basics/replaceFile';
import type { Campaign } from '@main/campaign';
import type { Job } from '@main/jobs/job';
import type { PageRenderer } from '@main/shell/rendering';
import { safeFolderName } from '@shared/basics/folderNames';
import { FreeNames } from '@shared/basics/freeNames';
import { textOf } from '@shared/cards/cards';
import type { SheetView } from '@shared/cards/sheet';
import type { PageFormat, PagesWish } from '@shared/exports/printing';
import type { PaperSize } from '@shared/shell/paper';
import { eachInTurn, printedPicture } from '../pictures';
import { letterDocument } from './letterPages';
import { boardDocument } from './noticeBoard';
import { playerCopies } from './playerCopy';
import { type SheetCopy, sheetPage, sheetsDocument } from './sheetPages';

const FACE_PX = 620;

/** The cards that are to be printed, each once, as whoever gets the pages may know them. */
export function printedCards(campaign: Campaign, wish: PagesWish): SheetView[] {
  const cards = [...new Set(wish.entityIds)].map((id) => campaign.sheet(id));
  return isForPlayers(wish) ? playerCopies(campaign, cards) : cards;
}

const isForPlayers = ({ kind, playerSafe }: PagesWish) => kind === 'sheets' && playerSafe;

/** What the file is called: "Mira", "3 sheets". A title is the game master's, and may name a stranger. */
export function printedName(wish: PagesWish, cards: readonly SheetView[]): string {
  const { kind, title } = wish;
  if (title && !isForPlayers(wish)) return title;
  if (kind === 'board') return 'Notices';
  return cards.length === 1 ? cards[0]!.entity.name : `${cards.length} ${kind}`;
}

/** The pages of all these cards, as one document. */
export async function pagesDocument(
  campaign: Campaign,
  wish: PagesWish,
  cards: readonly SheetView[],
  signal?: AbortSignal,
): Promise<string> {
  const { kind, size } = wish;
  const entities = cards.map(({ entity }) => entity);
  if (kind === 'letters') return letterDocument(entities, wish, size);
  const name = printedName(wish, cards);
  if (kind === 'board') return boardDocument(name, entities, size);
  return printedSheets(campaign, name, cards, wish, size, signal);
}

/** Sheets with the cards' pictures. */
export async function printedSheets(
  campaign: Campaign,
  title: string,
  cards: readonly SheetView[],
  copy: SheetCopy,
  size: PaperSize,
  signal?: AbortSignal,
): Promise<string> {
  const faces = await facesOf(campaign, cards, signal);
  const pages = cards.map((card) => sheetPage(card, copy, faces.get(card.entity.id)));
  return sheetsDocument(title, pages, size);
}

/** A notice board, and everything as PDF, is one file. Pictures are one for each card. */
export const isOneFile = (wish: PagesWish, format: PageFormat, cards: readonly SheetView[]) =>
  format === 'pdf' || wish.kind === 'board' || cards.length === 1;

export interface Printing {
  campaign: Campaign;
  renderer: PageRenderer;
  job: Job;
}

export async function printFile(
  { campaign, renderer, job }: Printing,
  wish: PagesWish,
  cards: readonly SheetView[],
  format: PageFormat,
  file: string,
): Promise<string> {
  const html = await pagesDocument(campaign, wish, cards, job.signal);
  const bytes = await (format === 'pdf'
    ? renderer.renderPdf(html, wish.size)
    : renderer.renderJpg(html, wish.size));
  job.signal.throwIfAborted();
  await replaceFile(file, bytes);
  return file;
}

/** Each card as a picture of its own, in place of those of an earlier time. */
export async function printPictures(
  printing: Printing,
  wish: PagesWish,
  cards: readonly SheetView[],
  folder: string,
): Promise<string> {
  const names = new FreeNames();
  for (const [at, card] of cards.entries()) {
    const { name } = card.entity;
    printing.job.progress(name, at, cards.length);
    const file = join(folder, `${names.take(safeFolderName(name, 'Card'))}.jpg`);
    await printFile(printing, { ...wish, title: name }, [card], 'jpg', file);
  }
  return folder;
}

/** The pictures of those cards that have one, by card id. */
async function facesOf(
  campaign: Campaign,
  cards: readonly SheetView[],
  signal?: AbortSignal,
): Promise<Map<string, string>> {
  const faces = new Map<string, string>();
  await eachInTurn(cards, signal, async ({ entity }) => {
    const file = campaign.assetFile(textOf(entity.attributes, 'picture'));
    const face = file && (await printedPicture(file, FACE_PX, '#efe3c4'));
    if (face) faces.set(entity.id, face);
  });
  return faces;
}
