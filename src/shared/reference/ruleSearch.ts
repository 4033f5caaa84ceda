import { keptWith } from '../basics/keptWith';
import { NO_MATCH, nameRank } from '../basics/nameRank';
import { foldQuery } from './foldQuery';
import { hasAll, isIn, toldBy, wordsIn } from './wordForms';

/** What can be looked up in the rules. */
export interface Sought {
  name: string;
  /** What else it is called: before the 2024 rules, or at the table. */
  also?: readonly string[];
  text: string;
  /** Only a book that isn't here has it. */
  isElsewhere?: boolean;
}

interface Hits<Item> {
  /** In the order of the list. */
  all: Item[];
  bestFirst: Item[];
}

/** What answers a search: first what has the words as they were typed, then in any order and form. */
export function findRules<Item extends Sought>(list: readonly Item[], search: string): Hits<Item> {
  const rank = rankFor(search);
  const found = list
    .map((item) => ({ item, rank: rank(item) }))
    .filter(({ rank }) => rank < NOT_FOUND);
  const bestFirst = found.toSorted((a, b) => a.rank - b.rank);
  return { all: found.map(({ item }) => item), bestFirst: bestFirst.map(({ item }) => item) };
}

/** The one that most likely was meant; of equals the first. */
export const bestRule = <Item extends Sought>(
  items: readonly Item[],
  search: string,
): Item | undefined => findRules(items, search).bestFirst[0];

/** Whether anything answers. */
export function hasRule(list: readonly Sought[], search: string): boolean {
  const rank = rankFor(search);
  return list.some((item) => rank(item) < NOT_FOUND);
}

/** How well something answers, 0 the best. Between two of these, fractions tell which comes first. */
const RANKS = {
  isName: 0,
  /** And the two after it: a word of a name begins with what was typed, or a name has it somewhere. */
  beginsName: 1,
  /** Its names have all the words, in any order and form. */
  wordsInNames: 4,
  inText: 5,
  /** What its names lack of the words stands together in its text. */
  wordsInText: 6,
  /** What only another book has follows all that can be read here, unless it was named. */
  namedElsewhere: 0.5,
  elsewhere: 8,
};
export const NOT_FOUND = Number.POSITIVE_INFINITY;

/** Tells of each thing how well it answers a search. */
export function rankFor(search: string): (item: Sought) => number {
  const phrase = foldQuery(search);
  const told = toldBy(phrase);
  const words = wordsIn(told);
  /** What is left of "how far can I jump". */
  const question = told.join(' ');
  const joined = joinedUp(phrase);

  const rankHere = ({ names, allNames, joinedNames, text }: Row): number => {
    const named = rankOfNames(names, phrase);
    if (named < NOT_FOUND) return named;
    if (question && question !== phrase) {
      const asked = rankOfNames(names, question);
      if (asked < NOT_FOUND) return RANKS.wordsInNames + asked / 100;
    }
    if (joined.length > 4 && joinedNames.includes(joined)) return RANKS.wordsInNames;
    const unnamed = words.filter((word) => !isIn(allNames, word));
    // Of two that have all words, the one that is called by little else was meant.
    const length = (4 + Math.min(names[0]!.length, 90)) / 100;
    if (words.length > 0 && unnamed.length === 0) return RANKS.wordsInNames + length;
    if (text.includes(phrase)) return RANKS.inText;
    if (words.length === 0 || !hasAll(text, unnamed)) return NOT_FOUND;
    if (!text.split('\n').some((part) => hasAll(part, unnamed))) return NOT_FOUND;
    return RANKS.wordsInText + unnamed.length / words.length + length;
  };
  return (item) => {
    const rank = rankHere(rowOf(item));
    if (!item.isElsewhere) return rank;
    return rank === RANKS.isName ? RANKS.namedElsewhere : RANKS.elsewhere + rank;
  };
}

interface Row {
  names: string[];
  allNames: string;
  joinedNames: string;
  text: string;
}

/** A thing as a search compares it, made ready once: a letter typed then only reads. */
export const rowOf = keptWith(({ name, also = [], text }: Sought): Row => {
  const names = [name, ...also].map(foldQuery);
  return {
    names,
    allNames: names.join('\n'),
    joinedNames: names.map(joinedUp).join('\n'),
    text: foldQuery(text),
  };
});

export function rankOfNames(names: readonly string[], wanted: string): number {
  let least = NOT_FOUND;
  for (const name of names) {
    const rank = nameRank(name, wanted);
    if (rank === NO_MATCH) continue;
    least = Math.min(least, name === wanted ? RANKS.isName : RANKS.beginsName + rank);
  }
  return least;
}

/** "off-hand", "off hand" and "offhand" are one word. */
const joinedUp = (text: string) => text.replace(/[^a-z0-9]/g, '');
