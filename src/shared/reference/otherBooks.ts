import { BOOK_CONTENTS } from './bookContents';
import type { BookRef, RefKind } from './bookRef';
import { BOOK_SPELL_NOTES, BOOK_SPELL_TIPS } from './bookSpellNotes';
import { CLOSED_BOOK_SPELLS } from './closedBookSpells';
import { foldQuery } from './foldQuery';
import { foldName } from './formerNames';
import openBooks from './openBooks.json';
import { hasAll, toldBy, wordsIn } from './wordForms';

/*
 * What other books hold beyond the free rules: some 5,000 names. No window's start pays for them, so
 * what shows them loads this file when it needs it: `useOtherBooks()` in a component, `import()`
 * elsewhere.
 */

const officialRefs: BookRef[] = [
  ...BOOK_SPELL_NOTES.flatMap(({ book, chapter, spells }) =>
    Object.entries(spells).map(
      ([name, [level, tip]]): BookRef => ({ name, kind: 'spell', book, chapter, level, tip }),
    ),
  ),
  ...BOOK_CONTENTS.flatMap(([book, chapter, kind, names]) =>
    names.split('|').map((name): BookRef => ({ name, kind, book, chapter })),
  ),
];

interface OpenEntry {
  n: string;
  /** "s" for a spell, "c" for a creature, "i" for an item. */
  k: string;
  b: string;
  /** Level, challenge rating or rarity. */
  l: number | string;
  d: string;
  t: string;
}

const openRefs = (openBooks as OpenEntry[]).map(({ n, k, b, l, d, t }): BookRef => {
  const ref = { name: n, book: b, tip: t, desc: d, third: true } as const;
  if (k === 's') return { ...ref, kind: 'spell', chapter: 'Spells', level: Number(l) };
  if (k === 'c') return { ...ref, kind: 'creature', chapter: 'Creatures', cr: Number(l) };
  return { ...ref, kind: 'item', chapter: 'Magic items', rarity: String(l) };
});

const closedRefs = CLOSED_BOOK_SPELLS.flatMap(({ book, spells }) =>
  Object.entries(spells).map(([name, [level, desc]]): BookRef => {
    return { name, kind: 'spell', book, chapter: 'Spells', desc, third: true, level };
  }),
);

const keyOf = ({ kind, name }: BookRef) => `${kind}:${foldName(name)}`;
const officialKeys = new Set(officialRefs.map(keyOf));

/** The game's own books first. Where another publisher has the same name, theirs counts. */
export const BOOK_REFS: readonly BookRef[] = [
  ...officialRefs,
  ...[...openRefs, ...closedRefs].filter((ref) => !officialKeys.has(keyOf(ref))),
];

const foldedNames = new Map(BOOK_REFS.map((ref) => [ref, foldName(ref.name)]));
/** "Faerun" finds the books of Faerûn. */
const searchable = (text: string) => foldQuery(text).normalize('NFD').replace(/\p{M}/gu, '');
const searchTexts = new Map(BOOK_REFS.map((ref) => [ref, searchable(`${ref.name}\n${ref.book}`)]));

/**
 * What a list lacks: the entries of these kinds that none of its names covers. "Horn of Valhalla
 * (Brass)" covers the Horn of Valhalla, and for items so does a longer name that begins like theirs.
 */
export function otherBookRefs(kinds: readonly RefKind[], names: Iterable<string>): BookRef[] {
  const held = new Set<string>();
  const beginnings = new Set<string>();
  for (const name of names) {
    const folded = foldName(name);
    held.add(folded);
    const bracket = folded.indexOf(' (');
    if (bracket >= 0) held.add(folded.slice(0, bracket));
    if (!kinds.includes('item')) continue;
    for (let at = folded.indexOf(' '); at >= 0; at = folded.indexOf(' ', at + 1)) {
      beginnings.add(folded.slice(0, at));
    }
  }
  return BOOK_REFS.filter((ref) => {
    const name = foldedNames.get(ref)!;
    return (
      kinds.includes(ref.kind) && !held.has(name) && !(ref.kind === 'item' && beginnings.has(name))
    );
  });
}

/** Those whose name or book has the search text. */
export function findRefs(refs: readonly BookRef[], search: string): readonly BookRef[] {
  const wanted = searchable(search);
  const words = wordsIn(toldBy(wanted));
  return refs.filter((ref) => {
    const text = searchTexts.get(ref)!;
    return text.includes(wanted) || (words.length > 0 && hasAll(text, words));
  });
}

/** What there is to say of a spell: what it does at the table, and what to mind. */
export const refTips = ({ name, kind, tip, third }: BookRef): string[] =>
  [tip, kind === 'spell' && !third && BOOK_SPELL_TIPS[name]].filter((text) => !!text) as string[];
