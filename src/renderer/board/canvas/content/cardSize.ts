import type { ItemView } from '@shared/board/boards';
import type { EntityView } from '@shared/board/cards';
import type { CardForm } from '../nodes/boardNodes';
import { cardTexts } from './cardTexts';

export const CARD_W = 220;
const HEAD_H = 28;
const FOOT_H = 9;
const PICTURE_H = 104;
const MAX_H = 140;
/** Between the sides of a card, and beside its picture. */
const TEXT_W = 199;
const TEXT_BY_PICTURE_W = 128;

/** The mean width of a letter and the height of a line, as the styles of the card set them. */
const NAME = { letterPx: 7.4, linePx: 17 };
const SUB = { letterPx: 5.35, linePx: 15.5 };
const META = { letterPx: 4.95, linePx: 14 };

/**
 * How large a card is on its board. One that the game master never resized is as high as its texts
 * need. That is reckoned, not measured: far-away cards have no texts to measure.
 */
export function cardSize(item: ItemView, card: EntityView): { width: number; height: number } {
  return { width: item.w ?? CARD_W, height: item.h ?? textHeight(card) };
}

function textHeight(card: EntityView): number {
  const { picture, sub, meta } = cardTexts(card);
  const width = picture ? TEXT_BY_PICTURE_W : TEXT_W;
  const lines = (text: string, { letterPx, linePx }: typeof NAME) =>
    text ? linesOf(text, width / letterPx) * linePx + 3 : 0;
  const texts =
    lines(card.name, NAME) +
    lines(sub, SUB) +
    meta.reduce((sum, text) => sum + lines(text, META), 0);
  const height = Math.max(HEAD_H + texts + FOOT_H, picture ? PICTURE_H : 0);
  return Math.min(Math.round(height), MAX_H);
}

/** How many lines a text fills when words are not divided. */
function linesOf(text: string, lettersPerLine: number): number {
  let lines = 1;
  let filled = 0;
  for (const word of text.split(' ')) {
    const next = filled ? filled + 1 + word.length : word.length;
    if (next > lettersPerLine && filled) {
      lines++;
      filled = word.length;
    } else {
      filled = next;
    }
  }
  return lines;
}

const SHORT_BELOW = 125;
const NAME_BELOW = 72;

/** A card that was never resized has room for all its texts. */
export function cardForm({ h }: ItemView): CardForm {
  if (h === null || h >= SHORT_BELOW) return 'full';
  return h < NAME_BELOW ? 'name' : 'short';
}
