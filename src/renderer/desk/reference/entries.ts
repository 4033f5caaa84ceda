import {
  rulesEntries,
  rulesList,
  srdAttacks,
  srdItems,
  srdMonsters,
} from '@renderer/store/rulesLists';
import { compareNames } from '@shared/basics/byName';
import type { BookRef } from '@shared/reference/bookRef';
import { formerNames } from '@shared/reference/formerNames';
import { type Named, nameSearch } from '@shared/reference/nameSearch';
import type { RulesEntry } from '@shared/reference/rulesEntry';
import { sayingsOf } from '@shared/reference/sayings';
import type { MonsterRow, SrdItem, SrdSpell } from '@shared/rulebooks/srd';

/** One thing that the reference windows list and open. */
export type Entry = { key: string } & Named &
  (
    | { kind: 'rule'; of: RulesEntry }
    | { kind: 'spell'; of: SrdSpell }
    | { kind: 'item'; of: SrdItem }
    | { kind: 'creature'; of: MonsterRow }
    /** A spell or an item that only another book has. */
    | { kind: 'ref'; of: BookRef }
  );
export type EntryOf<Kind extends Entry['kind']> = Extract<Entry, { kind: Kind }>;

const isOther = ({ id }: RulesEntry) => id.startsWith('other/');
const ofRule = (of: RulesEntry): Entry => ({
  kind: 'rule',
  key: of.id,
  name: of.title,
  also: sayingsOf(of.id),
  of,
});

/** With what it was called before the 2024 rules. */
function named(name: string): Named {
  const former = formerNames(name);
  return former ? { name, also: former.split(', ') } : { name };
}

/** What only other books hold, beside a list that lacks it. */
async function missingIn(
  kind: 'spell' | 'item',
  list: readonly { name: string }[],
): Promise<Entry[]> {
  const { otherBookRefs } = await import('@shared/reference/otherBooks');
  const names = list.map(({ name }) => name);
  return otherBookRefs([kind], names).map((of) => ({
    kind: 'ref',
    key: `ref:${of.name}`,
    ...named(of.name),
    of,
  }));
}

/** What each tab of the Rules window lists, in its order. */
export const shelves = {
  rules: rulesList(async () =>
    (await rulesEntries.ask()).entries.filter((entry) => !isOther(entry)).map(ofRule),
  ),
  spells: rulesList(async () => {
    const { spells } = await srdAttacks.ask();
    const known = spells.map(
      (of): Entry => ({ kind: 'spell', key: of.key, ...named(of.name), of }),
    );
    return [...known, ...(await missingIn('spell', spells))].sort(
      (a, b) => levelOf(a) - levelOf(b) || compareNames(a.name, b.name),
    );
  }),
  monsters: rulesList(async () =>
    (await srdMonsters.ask()).map(
      (of): Entry => ({ kind: 'creature', key: of.key, ...named(of.name), of }),
    ),
  ),
  items: rulesList(async () => {
    const items = await srdItems.ask();
    const known = items.map((of): Entry => ({ kind: 'item', key: of.key, ...named(of.name), of }));
    return [...known, ...(await missingIn('item', items))].sort((a, b) =>
      compareNames(a.name, b.name),
    );
  }),
  other: rulesList(async () => (await rulesEntries.ask()).entries.filter(isOther).map(ofRule)),
};
export type Shelf = keyof typeof shelves;

/** Of a spell, 0 for a cantrip. */
export const levelOf = (entry: Entry): number =>
  entry.kind === 'spell' || entry.kind === 'ref' ? (entry.of.level ?? 0) : 0;

export const searchEntries = nameSearch(searchedText);

function searchedText(entry: Entry): string {
  switch (entry.kind) {
    case 'rule':
      return `${entry.of.text}\n${entry.of.source ?? ''}`;
    case 'spell':
      return `${entry.of.school}\n${entry.of.desc}\n${entry.of.source ?? ''}`;
    case 'item':
      return `${entry.of.desc}\n${entry.of.book ?? ''}`;
    case 'creature':
      return `${entry.of.type}\n${entry.of.book ?? ''}`;
    case 'ref':
      return entry.of.book;
  }
}
