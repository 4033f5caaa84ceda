import type { CalEvent } from '@shared/calendar/events';

/** The card in whose text a date stands. */
export interface LinkedCard {
  entityId: string;
  entityName: string;
}

const MOST_TITLE = 200;
const MOST_SOURCE = 300;
const MOST_FIELD = 100;

/** "Mira: The caravan leaves in three days." */
export function titleFrom(cardName: string, sentence: string): string {
  const start = sentence.trim().replace(/\s+/g, ' ').slice(0, 80);
  return `${cardName}: ${start}`.slice(0, MOST_TITLE);
}

/** "Mira › Description, “in three days”". Where that is too long, the card's name gives way first. */
export function sourceFrom(cardName: string, field: string, phrase: string): string {
  const label = fitted(field, MOST_FIELD);
  const place = `${label}, “${fitted(phrase.trim(), MOST_SOURCE - label.length - 4)}”`;
  const name = fitted(cardName, MOST_SOURCE - place.length - 3);
  return name ? `${name} › ${place}` : place;
}

/** The quotation marks tie an event to the words it was made from. */
export const isFromPhrase = ({ source }: CalEvent, phrase: string): boolean =>
  source?.includes(`“${phrase}”`) ?? false;

export const eventsOfCard = (events: readonly CalEvent[], cardId: string): CalEvent[] =>
  events.filter(({ links }) => links.some(({ kind, id }) => kind === 'card' && id === cardId));

const fitted = (text: string, most: number): string =>
  text.length <= most ? text : most > 0 ? `${text.slice(0, most - 1)}…` : '';
