import { foldQuery } from './foldQuery';
import { formerNames, formerNamesKey } from './formerNames';
import { hasAll, toldBy, wordsIn } from './wordForms';

/**
 * Whether an entry of the rules has a search text in its name, an older name or its other texts. The
 * search text comes as `foldQuery` gives it; it is one piece, not a list of words.
 */
export function entryMatches(search: string, name: string, ...texts: string[]): boolean {
  return (
    foldQuery([name, ...texts].join(' ')).includes(search) || formerNamesKey(name).includes(search)
  );
}

/** The same for whoever types it at the table: all of its words will do, in any order and form. */
export function entryMatcher(search: string): (name: string, ...texts: string[]) => boolean {
  const wanted = foldQuery(search);
  const words = wordsIn(toldBy(wanted));
  const hasWords = (...texts: string[]) => hasAll(foldQuery(texts.join(' ')), words);
  return (name, ...texts) =>
    entryMatches(wanted, name, ...texts) ||
    (words.length > 0 && hasWords(name, formerNames(name), ...texts));
}
