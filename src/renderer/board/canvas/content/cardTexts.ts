import { cardInShort } from '@shared/cards/cardInShort';
import { type EntityView, textOf } from '@shared/cards/cards';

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

function readTexts(card: EntityView): CardTexts {
  const { attributes, tags } = card;
  const text = (key: string) => textOf(attributes, key).trim();
  const location = text('location');
  return {
    picture: text('picture') || null,
    sub: cardInShort(card),
    meta: [location && `Location: ${location}`, tags.map((tag) => `#${tag}`).join(' ')].filter(
      Boolean,
    ),
  };
}
