import type { Range } from '@shared/notes/phraseFinder';
import { createContext } from 'react';

/** Words that name a day of the campaign. */
export interface DateWord extends Range {
  phrase: string;
  day: number;
  /** The calendar already holds an event for them. */
  added: boolean;
}

/** Where words stand: the sentence around them, and the label of their field. */
interface DatePlace {
  sentence: string;
  field: string;
}

/** What finds dates in the texts of a card, and what a click on one does. */
export interface DateWords {
  /** Asked line by line, and again only for lines that changed: keep it the same while it finds the same. */
  find: (line: string, field: string) => DateWord[];
  open: (date: DateWord, place: DatePlace) => void;
  /** Offers to put words that the game master selected into the calendar. */
  add: (phrase: string, place: DatePlace) => void;
}

/** Where it gives nothing, texts mark no dates. */
export const DateWordsContext = createContext<DateWords | null>(null);

/** From the end of the sentence or line before to the end of this one. */
export function sentenceAround(text: string, { from, to }: Range): string {
  const start = Math.max(text.lastIndexOf('.', from - 1), text.lastIndexOf('\n', from - 1)) + 1;
  const length = text.slice(to).search(/[.!?\n]/);
  return text.slice(start, length < 0 ? text.length : to + length + 1);
}
