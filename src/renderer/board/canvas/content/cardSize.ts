import type { ItemView } from '@shared/board/boards';
import type { EntityView } from '@shared/cards/cards';
import type { CardForm } from '../nodes/boardNodes';
import { cardTexts } from './cardTexts';
import { type Face, measureAgain, wordWidth } from './wordWidth';

const CARD_W = 220;
const MAX_H = 156;

/** The room around a card's texts, as its styles set it. */
const HEAD = 28;
const FOOT = 9;
const SIDES = 21;
/** The texts stand beside the picture until they are below it. */
const PICTURE = { w: 71, bottom: 88, cardH: 98 };

const LINE: Record<Face, number> = { name: 16.8, sub: 15.4, meta: 13.8 };
const BETWEEN = 3;

/** After any change every card is asked for its size again, and most cards are what they were. */
let knownHeights = new WeakMap<EntityView, number>();

let timesFittedAnew = 0;
/** Moves when the cards have other sizes because of their faces. */
export const timesFitted = (): number => timesFittedAnew;

/** To be called when faces have been loaded. */
export function fitNewFaces(): void {
  if (!measureAgain()) return;
  knownHeights = new WeakMap();
  timesFittedAnew++;
}

/**
 * How large a card is on its board. One that the game master never resized is as high as its texts
 * need. That is reckoned, not measured: far-away cards have no texts to measure.
 */
export function cardSize(item: ItemView, card: EntityView): { w: number; h: number } {
  const w = item.w ?? CARD_W;
  return { w, h: item.h ?? (w === CARD_W ? usualHeight(card) : fitTexts(card, w, MAX_H).height) };
}

function usualHeight(card: EntityView): number {
  let height = knownHeights.get(card);
  if (height === undefined) {
    height = fitTexts(card, CARD_W, MAX_H).height;
    knownHeights.set(card, height);
  }
  return height;
}

/** What there is room for on a card, in whole lines. */
interface FittingTexts {
  /** All of it, or as many lines as fit. */
  sub: 'whole' | number;
  meta: string[];
  /** How high a card has to be for it. */
  height: number;
}

export function fitTexts(card: EntityView, width: number, maxHeight: number): FittingTexts {
  const { picture, sub, meta } = cardTexts(card);
  let bottom = HEAD;
  /** Sets a text below the others, as far as there is room. */
  const set = (text: string, face: Face): 'whole' | number => {
    const top = bottom + (bottom > HEAD ? BETWEEN : 0);
    const beside = picture ? Math.max(0, Math.ceil((PICTURE.bottom - top) / LINE[face])) : 0;
    const lines = linesOf(text, face, width - SIDES, beside);
    const room = Math.floor((maxHeight - FOOT - top + 1) / LINE[face]);
    if (face === 'meta' && lines > room) return 0;
    if (room > 0) bottom = top + Math.min(lines, room) * LINE[face];
    return lines <= room ? 'whole' : Math.max(0, room);
  };

  set(card.name, 'name');
  const subLines = sub ? set(sub, 'sub') : 0;
  const shownMeta = meta.filter((text) => set(text, 'meta') === 'whole');
  const height = Math.max(bottom + FOOT, picture ? PICTURE.cardH : 0);
  return { sub: subLines, meta: shownMeta, height: Math.min(Math.round(height), maxHeight) };
}

/** How many lines a text fills, the first of them beside the picture. */
function linesOf(text: string, face: Face, width: number, besidePicture: number): number {
  const space = wordWidth(' ', face);
  let lines = 1;
  let filled = 0;
  for (const word of text.split(' ')) {
    const wordW = wordWidth(word, face);
    const room = lines <= besidePicture ? width - PICTURE.w : width;
    if (filled > 0 && filled + space + wordW > room) {
      lines++;
      filled = wordW;
    } else {
      filled += (filled > 0 ? space : 0) + wordW;
    }
  }
  return lines;
}

const SHORT_BELOW = 125;
const NAME_BELOW = 72;

/** A card that was never made lower than its texts need has room for all of them. */
export function cardForm(item: ItemView, card: EntityView): CardForm {
  const { h } = item;
  if (h === null || h >= SHORT_BELOW || h >= cardSize({ ...item, h: null }, card).h) return 'full';
  return h < NAME_BELOW ? 'name' : 'short';
}
