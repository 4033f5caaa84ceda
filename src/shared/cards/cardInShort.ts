import { statBlockOf, statLine } from '@shared/store/statBlock';
import { type EntityView, textOf } from './cards';

/** What a card is, in one line: its summary, else a creature's numbers. */
export function cardInShort(card: Pick<EntityView, 'type' | 'attributes'>): string {
  const summary = textOf(card.attributes, 'summary').trim();
  const numbers = summary ? null : statBlockOf(card);
  return numbers ? statLine(numbers) : summary;
}
