import { comparable } from '@shared/basics/nameRank';
import type { EntityView } from './cards';

const texts = new WeakMap<EntityView, string>();

/** Whether a card has the words in its name, type, tags or fields. They come as `comparable` makes them. */
export function cardMatchesSearch(card: EntityView, search: string): boolean {
  let text = texts.get(card);
  if (text === undefined) {
    text = searchText(card);
    texts.set(card, text);
  }
  return text.includes(search);
}

/** Each part on a line of its own, so that nothing is found across two of them. */
function searchText({ name, type, tags, attributes }: EntityView): string {
  const fields = Object.values(attributes).filter((value) => typeof value === 'string');
  return comparable([name, type, ...tags, ...fields].join('\n'));
}
