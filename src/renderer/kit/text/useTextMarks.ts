import { TYPE_LABELS } from '@shared/cards/typeLooks';
import type { CardBrief } from '@shared/sessions/wordLinks';
import { useCallback, useContext } from 'react';
import { briefColour, useTypeColour } from '../cards/cardColour';
import { type DateWord, DateWordsContext } from './dateWords';
import { findLinkedWords, type WordLink } from './findLinkedWords';
import type { Mark } from './MarkLayer';
import { WordLinksContext } from './wordLinks';

export interface LinkMark extends Mark {
  kind: 'link';
  link: WordLink;
  card: CardBrief;
  colour: string;
}

interface DateMark extends Mark {
  kind: 'date';
  date: DateWord;
}

export type TextMark = LinkMark | DateMark;

/** Finds what links in a line of text: card names, and dates that no card name overlaps. */
export function useTextMarks(field: string): (line: string) => TextMark[] {
  const linksOf = useLinkMarks();
  const dates = useContext(DateWordsContext);
  return useCallback(
    (line) => {
      const links = linksOf(line);
      if (!dates) return links;
      const free = dates
        .find(line, field)
        .filter((date) => !links.some((link) => link.from < date.to && date.from < link.to))
        .map(
          (date): DateMark => ({
            kind: 'date',
            from: date.from,
            to: date.to,
            className: date.added ? 'dateword is-added' : 'dateword',
            date,
          }),
        );
      return [...links, ...free].sort((a, b) => a.from - b.from);
    },
    [linksOf, dates, field],
  );
}

export function useLinkMarks(): (line: string) => LinkMark[] {
  const words = useContext(WordLinksContext);
  const colourOf = useTypeColour();
  return useCallback(
    (line) => {
      if (!words) return [];
      const cards = cardsById(words.cards);
      return findLinkedWords(line, words.links).flatMap(({ from, to, link }) => {
        const card = cards.get(link.entityId);
        if (!card) return [];
        const colour = briefColour(card, colourOf);
        return [{ kind: 'link' as const, from, to, className: 'linked', colour, link, card }];
      });
    },
    [words, colourOf],
  );
}

const byId = new WeakMap<readonly CardBrief[], Map<string, CardBrief>>();

/** A screen shows hundreds of texts, and all of them look up the same cards. */
function cardsById(cards: readonly CardBrief[]): Map<string, CardBrief> {
  const known = byId.get(cards) ?? new Map(cards.map((card) => [card.id, card]));
  byId.set(cards, known);
  return known;
}

/** What a linked name says under the pointer. */
export function cardTip({ name, type, summary }: CardBrief): string {
  return summary ? `${name} (${TYPE_LABELS[type]})\n${summary}` : `${name} (${TYPE_LABELS[type]})`;
}
