import { type EntityView, textOf } from '@shared/board/cards';
import { HAS_STATBLOCK } from '@shared/store/cardTypes';
import { readStatBlock, statLine } from '@shared/store/statBlock';

export interface CardTexts {
  /** The path of its picture. */
  picture: string | null;
  /** What it is, in one sentence. */
  sub: string;
  meta: string[];
}

const known = new WeakMap<EntityView, CardTexts>();

/** What a card says below its name. */
export function cardTexts(card: EntityView): CardTexts {
  let texts = known.get(card);
  if (!texts) {
    texts = readTexts(card);
    known.set(card, texts);
  }
  return texts;
}

function readTexts({ type, attributes, tags }: EntityView): CardTexts {
  const text = (key: string) => textOf(attributes, key).trim();
  const location = text('location');
  return {
    picture: text('picture') || null,
    sub: text('summary') || (HAS_STATBLOCK.includes(type) ? statText(attributes.statblock) : ''),
    meta: [location && `Location: ${location}`, tags.map((tag) => `#${tag}`).join(' ')].filter(
      Boolean,
    ),
  };
}

function statText(stored: unknown): string {
  const statBlock = readStatBlock(stored);
  return statBlock ? statLine(statBlock) : '';
}
