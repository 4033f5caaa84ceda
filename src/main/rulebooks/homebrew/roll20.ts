import { isRecord } from '@shared/basics/isRecord';
import { upperFirst } from '@shared/basics/upperFirst';
import type {
  HomebrewPack,
  PackAbilityKind,
  PackCreature,
  PackItem,
  PackSpell,
} from '@shared/rulebooks/homebrewPack';
import { StatBlock } from '@shared/store/statBlock';
import type { Unread } from './readHomebrew';
import { type Entry, firstDice, readEach, recordOf, scoreWithin, withoutExtension } from './values';

/*
 * A Roll20 compendium list: entries of any kind, each with its facts under `properties`. One list may
 * mix several books; of those that were bought it often holds only names.
 */

/** What only the import has to know of such a list. */
export interface Roll20Pack extends HomebrewPack, Unread {
  /** By creature: the list gave its whole stat block. */
  full: boolean[];
  /** The book of each entry, by its place in its list. */
  groups: { monsters: string[]; items: string[]; spells: string[] };
}

/** Decided by the first entries; a few may be anything. */
export function isRoll20(value: unknown): value is unknown[] {
  if (!Array.isArray(value) || value.length === 0) return false;
  const first = value.slice(0, 50);
  const known = first.filter(
    (entry) =>
      isRecord(entry) &&
      typeof entry.name === 'string' &&
      typeof recordOf(entry.properties).Category === 'string',
  );
  return known.length >= first.length * 0.8;
}

export function readRoll20(entries: readonly unknown[], fileName: string): Roll20Pack {
  const pack: Roll20Pack = {
    name: withoutExtension(fileName),
    monsters: [],
    items: [],
    spells: [],
    rules: [],
    skipped: 0,
    unread: [],
    full: [],
    groups: { monsters: [], items: [], spells: [] },
  };
  for (const entry of entries) {
    const kind = isRecord(entry) && textOf(entry.name) ? kindOf(entry) : null;
    if (!isRecord(entry) || !kind) {
      pack.skipped++;
      continue;
    }
    const add = () => {
      if (kind === 'spells') pack.spells.push(roll20Spell(entry, fileName));
      else if (kind === 'items') pack.items.push(roll20Item(entry));
      else {
        const { creature, full } = roll20Monster(entry);
        pack.monsters.push(creature);
        pack.full.push(full);
      }
      pack.groups[kind].push(bookOf(entry));
    };
    readEach([entry], add, pack.unread);
  }
  return pack;
}

function kindOf({ properties }: Entry): 'monsters' | 'items' | 'spells' | null {
  const category = textOf(recordOf(properties).Category);
  if (/monster|creature|bestiary/i.test(category)) return 'monsters';
  if (/spell/i.test(category)) return 'spells';
  return /item|equipment|gear/i.test(category) ? 'items' : null;
}

export const bookOf = ({ book, properties }: Entry): string =>
  textOf(book) || textOf(recordOf(properties).Source) || 'Other';

const SCORES = ['STR', 'DEX', 'CON', 'INT', 'WIS', 'CHA'] as const;

const ABILITY_LISTS: [key: string, kind: PackAbilityKind][] = [
  ['data-Actions', 'ACTION'],
  ['data-Bonus Actions', 'BONUS_ACTION'],
  ['data-Reactions', 'REACTION'],
  ['data-Legendary Actions', 'LEGENDARY_ACTION'],
];
const MOST_ABILITIES = 40;

/** What stands there in place of the text of a book that was bought. */
const ONLY_IN_STORE = /only contain a fraction|available on Roll20/i;

export function roll20Monster(entry: Entry): { creature: PackCreature; full: boolean } {
  const facts = recordOf(entry.properties);
  const text = (key: string, most: number) => textOf(facts[key]).slice(0, most);
  const [ac, acDetail] = numberAndMore(facts.AC);
  const [hp, hitDice] = numberAndMore(facts.HP);
  const passive = textOf(facts['Passive Perception']);
  const scores = SCORES.map((key) => [key.toLowerCase(), score(facts[key])]);
  const statblock = StatBlock.parse({
    ...Object.fromEntries(scores),
    size: text('Size', 40),
    creatureType: text('Type', 80),
    alignment: text('Alignment', 80),
    ac: ac.slice(0, 20),
    acDetail: acDetail.slice(0, 80),
    hp: hp.slice(0, 20),
    hitDice: hitDice.slice(0, 40),
    speed: text('Speed', 120),
    saves: text('Saving Throws', 200),
    skills: text('Skills', 300),
    vulnerabilities: text('Vulnerabilities', 200),
    resistances: text('Resistances', 200),
    immunities: text('Immunities', 200),
    conditionImmunities: text('Condition Immunities', 200),
    senses: [textOf(facts.Senses), passive && `Passive Perception ${passive}`]
      .filter(Boolean)
      .join(', ')
      .slice(0, 200),
    languages: text('Languages', 200),
    cr: text('Challenge Rating', 10),
    traits: namedOf(facts['data-Traits'])
      .slice(0, 50)
      .map(({ Name, Desc }) => ({
        name: textOf(Name).slice(0, 120),
        desc: textOf(Desc).slice(0, 5000),
      })),
  });
  const abilities = ABILITY_LISTS.flatMap(([key, kind]) =>
    namedOf(facts[key]).map((ability) => ({
      name: textOf(ability.Name).slice(0, 120),
      kind,
      description: [attackLine(ability), textOf(ability.Desc)]
        .filter(Boolean)
        .join(' ')
        .slice(0, 5000),
    })),
  ).slice(0, MOST_ABILITIES);
  const description = textOf(entry.description);
  const creature = {
    ...fromBook(entry),
    statblock,
    abilities,
    description: ONLY_IN_STORE.test(description) ? '' : description.slice(0, 20_000),
  };
  return { creature, full: ['AC', 'HP', ...SCORES].every((key) => (facts[key] ?? null) !== null) };
}

/** "Melee Weapon Attack: +5 to hit, reach 5 ft., one target. Hit: 1d6 + 3 slashing damage." */
function attackLine(ability: Entry): string {
  const text = (key: string) => textOf(ability[key]);
  if (!text('Type Attack')) return '';
  const bonus = text('Hit Bonus').replace(/^\+/, '');
  const facts = [
    bonus && `+${bonus} to hit`,
    text('Reach') && `reach ${text('Reach')}`,
    text('Range') && `range ${text('Range')}`,
    text('Target'),
  ];
  const kind = `${text('Type')} ${text('Type Attack')}`.trim();
  const attack = `${kind}: ${facts.filter(Boolean).join(', ').replace(/\.$/, '')}.`;
  const damage = [text('Damage'), text('Damage Type'), 'damage.'].filter(Boolean).join(' ');
  return text('Damage') ? `${attack} Hit: ${damage}` : attack;
}

export function roll20Spell(entry: Entry, fileName: string): PackSpell {
  const facts = recordOf(entry.properties);
  const text = (key: string, most = 200) => textOf(facts[key]).slice(0, most);
  const name = textOf(entry.name);
  const desc = textOf(entry.description).slice(0, 20_000);
  const isSet = (key: string) => /yes|true/i.test(text(key));
  const material = text('Material') && `(${text('Material')})`;
  return {
    key: `hb:${fileName}:${name}`.toLowerCase(),
    name: name.slice(0, 120),
    level: levelOf(text('Level')),
    school: upperFirst(text('School').toLowerCase()),
    time: text('Casting Time', 80),
    range: text('Range', 80),
    components: [text('Components'), material].filter(Boolean).join(' ').slice(0, 300),
    duration: text('Duration', 80),
    concentration: isSet('Concentration') || /concentration/i.test(text('Duration')),
    ritual: isSet('Ritual'),
    attack: text('Spell Attack') !== '',
    save: upperFirst(text('Save').toLowerCase()),
    dice: text('Damage') || firstDice(desc),
    types: parts(text('Damage Type').toLowerCase(), /[,/]/),
    classes: parts(text('Classes'), ','),
    desc,
    higher: textOf(facts['Higher Spell Slot Desc'] ?? facts['Higher Level']).slice(0, 5000),
    source: bookOf(entry),
  };
}

export function roll20Item(entry: Entry): PackItem {
  const facts = recordOf(entry.properties);
  const needed = textOf(facts['Requires Attunement'] ?? facts.Attunement);
  const summary = [
    textOf(facts.Rarity),
    textOf(facts['Item Type'] ?? facts.Type),
    /^(no|false)?$/i.test(needed)
      ? ''
      : `requires attunement ${/^(yes|true)$/i.test(needed) ? '' : needed}`.trim(),
  ];
  return {
    ...fromBook(entry),
    summary: summary.filter(Boolean).join(' · '),
    description: textOf(entry.description).slice(0, 20_000),
  };
}

const fromBook = (entry: Entry) => ({
  name: textOf(entry.name).slice(0, 120),
  source: bookOf(entry),
  book: bookOf(entry),
});

/** Lists like this one write numbers as texts, and "yes" or true. */
function textOf(value: unknown): string {
  return value === undefined || value === null || typeof value === 'object'
    ? ''
    : String(value).trim();
}

/** "17 (natural armor)" as "17" and "natural armor" */
function numberAndMore(value: unknown): [number: string, more: string] {
  const [, number = '', more = ''] = /^(\d+)\s*(?:\((.*)\))?/s.exec(textOf(value)) ?? [];
  return [number, more.replaceAll(/\s+/g, ' ')];
}

function score(value: unknown): number {
  const number = value === undefined ? Number.NaN : Number(value);
  return Number.isNaN(number) ? 10 : scoreWithin(number);
}

/** A list, or a text that holds one as JSON. */
function namedOf(value: unknown): Entry[] {
  let list = value;
  if (typeof value === 'string') {
    try {
      list = JSON.parse(value);
    } catch {
      return [];
    }
  }
  return Array.isArray(list) ? list.filter(isRecord).filter(({ Name }) => textOf(Name)) : [];
}

const levelOf = (text: string): number =>
  /cantrip/i.test(text) ? 0 : Math.min(9, Math.max(0, Number.parseInt(text, 10) || 0));

const parts = (text: string, separator: string | RegExp): string[] =>
  text
    .split(separator)
    .map((part) => upperFirst(part.trim()))
    .filter(Boolean);
