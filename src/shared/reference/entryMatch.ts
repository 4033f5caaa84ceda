import { foldQuery } from './foldQuery';
import { formerNamesKey } from './formerNames';

/**
 * Whether an entry of the rules has a search text in its name, an older name or its other texts. The
 * search text comes as `foldQuery` gives it; it is one piece, not a list of words.
 */
export function entryMatches(search: string, name: string, ...texts: string[]): boolean {
  return (
    foldQuery([name, ...texts].join(' ')).includes(search) || formerNamesKey(name).includes(search)
  );
}
