import { formatModifier } from '@shared/basics/numbers';
import { AbilityKind } from '@shared/store/cardTypes';
import { usesOf } from '@shared/store/characters';
import { ABILITY_KEYS, StatBlock } from '@shared/store/statBlock';
import { z } from 'zod';

/** The texts that a character sheet can fill, by their attributes. */
export const SHEET_TEXTS = [
  'summary',
  'motivation',
  'gender',
  'age',
  'height',
  'weight',
  'eyes',
  'hair',
  'skin',
  'faith',
  'appearance',
  'personality',
  'ideals',
  'bonds',
  'flaws',
  'background',
  'bio',
  'proficiencies',
  'notes',
] as const;

const text = z.string();

/** What a character's files say. What they don't say is empty or null. */
export const ReadSheet = z.object({
  name: text,
  level: text,
  currentHp: z.number().nullable(),
  /** The most of each spell level. */
  spellSlots: z.array(z.number()).nullable(),
  statblock: StatBlock,
  actions: z.array(z.object({ name: text, kind: AbilityKind, description: text })),
  /** By attribute. */
  fields: z.record(text, text),
  classes: z.array(z.object({ name: text, subclass: text, level: z.number() })),
  saveNotes: text,
  spellAbility: z.enum(ABILITY_KEYS).nullable(),
  /** Names of spells. */
  prepared: z.array(text),
  /** What differs from what the card would work out by itself. */
  attrs: z.record(text, z.unknown()),
});
export type ReadSheet = z.infer<typeof ReadSheet>;

/** A stat block in one line, so that two can be compared. */
export function statSummary(block: StatBlock): string {
  const { ac, hp, speed, saves, skills, senses, languages, traits } = block;
  return [
    ac && `AC ${ac}`,
    hp && `HP ${hp}`,
    speed && `Speed ${speed}`,
    ABILITY_KEYS.map((key) => `${key.toUpperCase()} ${block[key]}`).join(' '),
    saves && `Saves ${saves}`,
    skills && `Skills ${skills}`,
    senses,
    languages && `Languages ${languages}`,
    traits.length > 0 && `${traits.length} features and traits`,
  ]
    .filter(Boolean)
    .join(' · ');
}

/** A value of one of `CHAR_ATTRS` in words. */
export function charValueText(key: string, value: unknown): string {
  if (value === null || value === undefined) return '';
  if (key === 'uses') {
    return usesOf({ uses: value })
      .map(({ name, max, used, reset }) => `${name} ${max - used}/${max} (${reset} rest)`)
      .join(', ');
  }
  if (key === 'skill_adv') {
    return Object.entries(Object(value))
      .map(([skill, mark]) => `${skill} ${mark === 'A' ? 'advantage' : 'disadvantage'}`)
      .join(', ');
  }
  if (typeof value === 'boolean') return value ? 'Yes' : 'No';
  if (key === 'spell_bonus' && typeof value === 'number') return formatModifier(value);
  return String(value);
}
