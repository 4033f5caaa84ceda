import { type EntityView, textOf } from '@shared/board/cards';

/** Where a card's longer text may stand, the most telling first. */
const TEXT_KEYS = [
  'description',
  'appearance',
  'personality',
  'motivation',
  'background',
  'history',
  'lore',
  'text',
];
const LONGEST = 260;

interface PeekTexts {
  summary: string;
  location: string;
  /** The beginning of its longer text. */
  text: string;
  tags: string;
}

/** What the preview of a card says; a part it has nothing for is empty. */
export function peekTexts({ attributes, tags }: EntityView): PeekTexts {
  const read = (key: string) => textOf(attributes, key).trim();
  const text = TEXT_KEYS.map(read).find(Boolean) ?? '';
  return {
    summary: read('summary'),
    location: read('location'),
    text: text.length > LONGEST ? `${text.slice(0, LONGEST)}…` : text,
    tags: tags.map((tag) => `#${tag}`).join(' '),
  };
}
