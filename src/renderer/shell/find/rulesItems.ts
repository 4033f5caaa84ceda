import { type Entry, type Shelf, shelves } from '@renderer/desk/reference/entries';
import { rulesList } from '@renderer/store/rulesLists';
import type { RefKind } from '@shared/reference/bookRef';
import { formerNames } from '@shared/reference/formerNames';
import { shelfChapter } from '@shared/reference/rulesEntry';
import { levelWords } from '@shared/rulebooks/srd';
import type { RuleItem } from './paletteItem';
import { indexNames } from './searchItems';

/** The rules as Find lists them. They follow the rule books, as the windows do that open them. */
export const rulesItems = rulesList(async () => {
  const [rules, spells, monsters, items, other] = await Promise.all([
    shelves.rules.ask(),
    shelves.spells.ask(),
    shelves.monsters.ask(),
    shelves.items.ask(),
    shelves.other.ask(),
  ]);
  const readable = rules.filter(({ key }) => !key.startsWith('ref/'));
  const isRuling = ({ key }: Entry) => key.startsWith('meet/');
  // The long glossary has again what the summaries say in short: "Falling [Hazard]".
  const titles = new Set(readable.map(({ name }) => name));
  const further = other.filter(({ name }) => !titles.has(name.replace(/ \[.*\]$/, '')));

  const things = [
    ...spells.map((entry) => itemOf('spells', entry)),
    ...monsters.map((entry) => itemOf('monsters', entry)),
    ...items.map((entry) => itemOf('items', entry)),
  ];
  // Of those that fit equally well, whoever asks in a hurry most likely means the first.
  return [
    readable.filter((entry) => !isRuling(entry)).map((entry) => itemOf('rules', entry)),
    things.filter(({ entry }) => !entry.isElsewhere),
    readable.filter(isRuling).map((entry) => itemOf('rules', entry)),
    further.map((entry) => itemOf('other', entry)),
    [
      ...things.filter(({ entry }) => entry.isElsewhere),
      ...rules.filter(({ key }) => key.startsWith('ref/')).map((entry) => itemOf('rules', entry)),
    ],
  ].flatMap(indexNames);
});

function itemOf(shelf: Shelf, entry: Entry): RuleItem {
  const { key, name } = entry;
  const isCondition = key.startsWith('conditions/');
  return {
    kind: 'rule',
    id: `${shelf}:${key}`,
    name,
    detail: aboutEntry(entry),
    entry,
    window: isCondition ? 'conditions' : WINDOWS[shelf],
    tab: shelf,
    entryKey: isCondition ? name : key,
  };
}

/** The desk's window that opens an entry. */
const WINDOWS = {
  rules: 'rules',
  spells: 'spells',
  monsters: 'rules',
  items: 'items',
  other: 'rules',
} satisfies Record<Shelf, string>;

const REF_KINDS: Record<RefKind, string> = {
  spell: 'Spell',
  item: 'Magic item',
  creature: 'Creature',
  class: 'Class',
  subclass: 'Subclass',
  species: 'Species',
  background: 'Background',
  feat: 'Feat',
  rule: 'Rules',
};

function aboutEntry(entry: Entry): string {
  const former = formerNames(entry.name);
  const wasCalled = former && ` · was ${former}`;
  switch (entry.kind) {
    case 'rule': {
      const { key, of } = entry;
      if (key.startsWith('conditions/')) return 'Condition';
      return of.ref ? `${REF_KINDS[of.ref.kind]} · in ${of.ref.book}` : shelfChapter(of);
    }
    case 'spell':
      return spellLevel(entry.of.level) + wasCalled;
    case 'item':
      return (entry.of.category || 'Item') + wasCalled;
    case 'ref': {
      const { kind, level = 0, book } = entry.of;
      if (kind === 'spell') return `${spellLevel(level)} · in ${book}`;
      return `Magic item · in ${book}${wasCalled}`;
    }
    case 'creature': {
      const { cr, book } = entry.of;
      return ['Creature', cr && `CR ${cr}`, book].filter(Boolean).join(' · ') + wasCalled;
    }
  }
}

const spellLevel = (level: number) => (level > 0 ? `${levelWords(level)} spell` : 'Cantrip');
