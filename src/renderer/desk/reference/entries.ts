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
import type { Sought } from '@shared/reference/ruleSearch';
import type { RulesEntry } from '@shared/reference/rulesEntry';
import { sayingsOf } from '@shared/reference/sayings';
import type { MonsterRow, SrdItem, SrdSpell } from '@shared/rulebooks/srd';

/** One thing that the reference windows list and open. */
export type Entry = { key: string } & Sought &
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
  text: textOf(of.text, of.source),
  isElsewhere: of.ref !== undefined,
  of,
});
const ofSpell = (of: SrdSpell): Entry => ({
  kind: 'spell',
  ...named(of),
  text: textOf(of.school, of.desc, of.source),
  of,
});
const ofItem = (of: SrdItem): Entry => ({
  kind: 'item',
  ...named(of),
  text: textOf(of.desc, of.book),
  of,
});
const ofCreature = (of: MonsterRow): Entry => ({
  kind: 'creature',
  ...named(of),
  text: textOf(of.type, of.book),
  of,
});
const ofRef = (of: BookRef): Entry => ({
  kind: 'ref',
  ...named({ key: `ref:${of.name}`, name: of.name }),
  text: of.book,
  isElsewhere: true,
  of,
});

const textOf = (...texts: (string | null | undefined)[]) => texts.filter(Boolean).join('\n');

/** With what it is called at the table, and was before the 2024 rules. */
function named({ key, name }: { key: string; name: string }) {
  const former = formerNames(name);
  return { key, name, also: [...sayingsOf(key), ...(former ? former.split(', ') : [])] };
}

/** What only other books hold, beside a list that lacks it. */
async function missingIn(
  kind: 'spell' | 'item',
  list: readonly { name: string }[],
): Promise<Entry[]> {
  const { otherBookRefs } = await import('@shared/reference/otherBooks');
  const names = list.map(({ name }) => name);
  return otherBookRefs([kind], names).map(ofRef);
}

/** What each tab of the Rules window lists, in its order. */
export const shelves = {
  rules: rulesList(async () =>
    (await rulesEntries.ask()).entries.filter((entry) => !isOther(entry)).map(ofRule),
  ),
  spells: rulesList(async () => {
    const { spells } = await srdAttacks.ask();
    return [...spells.map(ofSpell), ...(await missingIn('spell', spells))].sort(
      (a, b) => levelOf(a) - levelOf(b) || compareNames(a.name, b.name),
    );
  }),
  monsters: rulesList(async () => (await srdMonsters.ask()).map(ofCreature)),
  items: rulesList(async () => {
    const items = await srdItems.ask();
    return [...items.map(ofItem), ...(await missingIn('item', items))].sort((a, b) =>
      compareNames(a.name, b.name),
    );
  }),
  other: rulesList(async () => (await rulesEntries.ask()).entries.filter(isOther).map(ofRule)),
};
export type Shelf = keyof typeof shelves;

/** Of a spell, 0 for a cantrip. */
export const levelOf = (entry: Entry): number =>
  entry.kind === 'spell' || entry.kind === 'ref' ? (entry.of.level ?? 0) : 0;
