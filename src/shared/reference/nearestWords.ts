import { keptWith } from '../basics/keptWith';
import { levenshtein } from '../basics/levenshtein';
import { foldQuery } from './foldQuery';
import { rankOfNames, rowOf, type Sought } from './ruleSearch';
import { isIn, toldBy, wordsIn } from './wordForms';

/**
 * The words to go by where nothing answers all of them: misspelt ones as the names have them, and of the
 * others those that one thing is called by. "jumping distanse" is about "jumping". "" when none is known.
 */
export function nearestWords(search: string, list: readonly Sought[]): string {
  const known = knownWords(list);
  const told = toldBy(foldQuery(search)).map((word) => nearestTo(word, known));
  const words = wordsIn(told);
  let best: string[] = [];
  let least = Number.POSITIVE_INFINITY;
  for (const item of list) {
    if (item.isElsewhere) continue;
    const { names, allNames } = rowOf(item);
    const named = told.filter((_, at) => isIn(allNames, words[at]!));
    if (named.length === 0 || named.length < best.length) continue;
    const rank = rankOfNames(names, named.join(' '));
    if (named.length === best.length && rank >= least) continue;
    [best, least] = [named, rank];
  }
  return best.join(' ');
}

/** All words that something here is called by. */
const knownWords = keptWith((list: readonly Sought[]) => {
  const here = list.filter(({ isElsewhere }) => !isElsewhere);
  return new Set(here.flatMap((item) => rowOf(item).allNames.match(/[a-z]{4,}/g) ?? []));
});

/** A word as it is most likely spelt, or as it was typed. */
function nearestTo(word: string, known: ReadonlySet<string>): string {
  if (word.length < 5 || known.has(word)) return word;
  const most = word.length > 7 ? 2 : 1;
  let [nearest, least] = [word, most + 1];
  for (const other of known) {
    if (other[0] !== word[0] || Math.abs(other.length - word.length) >= least) continue;
    const wrong = levenshtein(word, other, least - 1);
    if (wrong < least) [nearest, least] = [other, wrong];
  }
  return nearest;
}
