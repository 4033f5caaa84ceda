import type { EntityType } from '@shared/store/cardTypes';
import { type Block, blockRuns, isHeading } from './blocks';
import type { Matcher } from './matcher';
import { paragraphLinks } from './paragraphLinks';

export interface PicturedCard {
  id: string;
  type: EntityType;
  /** Empty without a picture. */
  picture: string;
}

/** The cards that may show their picture beside a paragraph. */
const PICTURE_TYPES: readonly EntityType[] = [
  'NPC',
  'PC',
  'MONSTER',
  'LOCATION',
  'BUILDING',
  'ITEM',
  'FACTION',
  'HANDOUT',
  'OTHER',
];

/** The first place with a picture that a note names: its picture heads the note. */
export function placePicture(
  blocks: readonly Block[],
  matcher: Matcher,
  cards: readonly PicturedCard[],
): string | undefined {
  const places = idsWithPicture(cards, ['LOCATION', 'BUILDING']);
  if (!places.size) return undefined;
  for (const block of blocks) {
    const place = linkedCards(block, matcher).find((id) => places.has(id));
    if (place) return place;
  }
  return undefined;
}

/**
 * Which card's picture stands beside which block, by the block's index. Each card shows once, at
 * the first paragraph that names it or stands under a heading that does.
 */
export function paragraphPictures(
  blocks: readonly Block[],
  matcher: Matcher,
  cards: readonly PicturedCard[],
  excluded: readonly string[],
): Map<number, string> {
  const free = idsWithPicture(cards, PICTURE_TYPES);
  for (const id of excluded) free.delete(id);
  for (const block of blocks)
    if ((block.kind === 'pic' || block.kind === 'stat') && block.card) free.delete(block.card);

  const pictures = new Map<number, string>();
  let fromHeadings: string[] = [];
  blocks.forEach((block, index) => {
    if (block.kind === 'pic' || block.kind === 'stat') return;
    if (isHeading(block)) {
      fromHeadings.push(...linkedCards(block, matcher));
      return;
    }
    if (block.kind !== 'table') {
      const card = [...fromHeadings, ...linkedCards(block, matcher)].find((id) => free.has(id));
      if (card) {
        pictures.set(index, card);
        free.delete(card);
      }
    }
    fromHeadings = [];
  });
  return pictures;
}

function idsWithPicture(cards: readonly PicturedCard[], types: readonly EntityType[]): Set<string> {
  return new Set(
    cards.filter((card) => card.picture && types.includes(card.type)).map((card) => card.id),
  );
}

function linkedCards(block: Block, matcher: Matcher): string[] {
  return blockRuns(block).flatMap((runs) => paragraphLinks(runs, matcher).map((hit) => hit.target));
}
