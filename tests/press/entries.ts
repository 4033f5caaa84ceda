import { srdItems, srdMonsters, srdSpells } from '@main/rulebooks/srdTables';
import { formatModifier } from '@shared/basics/numbers';
import { upperFirst } from '@shared/basics/upperFirst';
import { withCommas } from '@shared/basics/withCommas';
import type { Block, Run, TextKind } from '@shared/notes/blocks';
import type { SrdItem, SrdMonster, SrdSpell } from '@shared/rulebooks/srd';
import { xpForCr } from '@shared/stats/challengeRatings';
import {
  ABILITY_KEYS,
  type AbilityKey,
  abilityModifier,
  crToNumber,
  proficiencyBonus,
} from '@shared/store/statBlock';

/** How stat blocks are printed: with "Armor Class" and "Challenge", or with "AC" and "CR". */
export type Layout = 'older' | 'newer';

/** The program's own entries as a book of somebody else's would print them, under new names. */
export const printedCreatures = (): SrdMonster[] =>
  srdMonsters().map((monster) => ({ ...monster, name: `Ilmar ${plainName(monster.name)}` }));
export const printedSpells = (): SrdSpell[] =>
  srdSpells().map((spell) => ({ ...spell, name: `Ilmar's ${spell.name}` }));
export const printedItems = (): SrdItem[] =>
  srdItems()
    .filter(({ magic, desc }) => magic && desc)
    .map((item) => ({ ...item, name: `Ilmar's ${plainName(item.name)}` }));

const plainName = (name: string) => name.replace(/\s*\(.*\)/, '');

/** Texts are marked like Markdown; a printer has other means. */
export const plain = (text: string): string =>
  text
    .replace(/\*+|^- /gm, '')
    .replace(/\s+/g, ' ')
    .trim();

const block = (kind: TextKind, ...runs: Run[]): Block => ({ kind, runs });
const line = (text: string) => block('p', { text });
const lines = (...texts: string[]) => texts.filter(Boolean).map(line);

const labelled = (label: string, value: string): Block[] =>
  value ? [block('p', { text: label, b: true }, { text: ` ${value}` })] : [];

function named(name: string, text: string): Block[] {
  const [first = '', ...others] = text.split(/\n+/).map(plain).filter(Boolean);
  const told = ` ${first}`.split(IN_ITALICS).map((text, at): Run => ({ text, i: at % 2 === 1 }));
  const opening = block('p', { text: `${name}.`, b: true, i: true }, ...told);
  return [opening, ...others.map(line)];
}

/** What books set in italics within an attack, also where it fills a line. */
const IN_ITALICS = /((?:Melee|Ranged)[^.:]{0,20} Attack(?: Roll)?:|Hit(?: or Miss)?:)/;

const SECTIONS = [
  ['ACTION', 'Actions'],
  ['BONUS_ACTION', 'Bonus Actions'],
  ['REACTION', 'Reactions'],
  ['LEGENDARY_ACTION', 'Legendary Actions'],
] as const;

export function creatureBlocks({ name, statblock, actions }: SrdMonster, layout: Layout): Block[] {
  const { size, creatureType, alignment, ac, hp, hitDice, speed, cr, traits } = statblock;
  const sections = SECTIONS.flatMap(([kind, heading]) => {
    const own = actions.filter((action) => action.kind === kind);
    if (own.length === 0) return [];
    return [block('h3', { text: heading }), ...own.flatMap((one) => named(one.name, one.desc))];
  });
  const head = [
    block('h2', { text: name }),
    block('p', { text: `${size} ${creatureType}, ${alignment}`, i: true }),
  ];
  const told = traits.flatMap((trait) => named(trait.name, trait.desc));
  const xp = withCommas(xpForCr(cr));
  const pb = formatModifier(proficiencyBonus(crToNumber(cr)!));
  if (layout === 'older') {
    return [
      ...head,
      ...labelled('Armor Class', ac),
      ...labelled('Hit Points', `${hp} (${hitDice})`),
      ...labelled('Speed', speed),
      tableOf([
        ABILITY_KEYS.map((key) => key.toUpperCase()),
        ABILITY_KEYS.map((key) => `${statblock[key]} (${modifierOf(statblock, key)})`),
      ]),
      ...labelled('Saving Throws', provenSaves(statblock)),
      ...labelled('Skills', statblock.skills),
      ...labelled('Damage Vulnerabilities', statblock.vulnerabilities),
      ...labelled('Damage Resistances', statblock.resistances),
      ...labelled('Damage Immunities', statblock.immunities),
      ...labelled('Condition Immunities', statblock.conditionImmunities),
      ...labelled('Senses', statblock.senses),
      ...labelled('Languages', statblock.languages || '—'),
      ...labelled('Challenge', `${cr} (${xp} XP)`),
      ...labelled('Proficiency Bonus', pb),
      ...told,
      ...sections,
    ];
  }
  const row = (keys: readonly AbilityKey[]) =>
    keys.flatMap((key) => [
      upperFirst(key),
      String(statblock[key]),
      modifierOf(statblock, key),
      saveOf(statblock, key),
    ]);
  const immunities = [statblock.immunities, statblock.conditionImmunities].filter(Boolean);
  const initiative = statblock.initiative || modifierOf(statblock, 'dex');
  return [
    ...head,
    ...labelled('AC', ac),
    ...labelled('Initiative', `${initiative} (${10 + Number(initiative)})`),
    ...labelled('HP', `${hp} (${hitDice})`),
    ...labelled('Speed', speed),
    tableOf([row(ABILITY_KEYS.slice(0, 3)), row(ABILITY_KEYS.slice(3))]),
    ...labelled('Skills', statblock.skills),
    ...labelled('Vulnerabilities', statblock.vulnerabilities),
    ...labelled('Resistances', statblock.resistances),
    ...labelled('Immunities', immunities.join('; ')),
    ...labelled('Senses', statblock.senses),
    ...labelled('Languages', statblock.languages || 'None'),
    ...labelled('CR', `${cr} (XP ${xp}; PB ${pb})`),
    ...(told.length > 0 ? [block('h3', { text: 'Traits' }), ...told] : []),
    ...sections,
  ];
}

type Scores = SrdMonster['statblock'];

const tableOf = (rows: string[][]): Block => ({
  kind: 'table',
  rows: rows.map((row) => row.map((text) => [{ text }])),
});

const modifierOf = (scores: Scores, key: AbilityKey) =>
  formatModifier(abilityModifier(scores[key]));

const saveOf = (scores: Scores, key: AbilityKey): string =>
  new RegExp(`${key} ([+-]\\d+)`, 'i').exec(scores.saves)?.[1] ?? modifierOf(scores, key);

/** Only those with the proficiency bonus in them. */
export const provenSaves = (scores: Scores): string =>
  ABILITY_KEYS.filter((key) => saveOf(scores, key) !== modifierOf(scores, key))
    .map((key) => `${upperFirst(key)} ${saveOf(scores, key)}`)
    .join(', ');

export const spellHead = ({ level, school, classes }: SrdSpell): string =>
  `${level > 0 ? `Level ${level} ${school}` : `${school} Cantrip`} (${classes.join(', ')})`;

export function spellBlocks(spell: SrdSpell): Block[] {
  const { name, time, range, components, duration, desc } = spell;
  return [
    block('h3', { text: name }),
    block('p', { text: spellHead(spell), i: true }),
    ...labelled('Casting Time:', time),
    ...labelled('Range:', range),
    ...labelled('Components:', components),
    ...labelled('Duration:', duration),
    ...lines(...desc.split(/\n+/).map(plain)),
  ];
}

export const itemBlocks = ({ name, category, rarity, attunement, desc }: SrdItem): Block[] => [
  block('h3', { text: name }),
  block('p', {
    text: `${category}, ${rarity.toLowerCase()}${attunement ? ' (requires attunement)' : ''}`,
    i: true,
  }),
  ...lines(...desc.split(/\n+/).map(plain)),
];

const STORY = [
  'The harbour of Ilmar sleeps by day. Its people mend their nets and wait for the bell.',
  'Nobody has seen the lighthouse keeper since the spring, and still the lamp is lit every night.',
  'Whoever walks the old road leaves a coin at the shrine. The coins are always gone by morning.',
];
export const story = (at: number): Block => line(STORY[at % STORY.length]!);
