import { formatModifier } from '@shared/basics/numbers';
import type { NewAbility } from '@shared/cards/abilities';
import { type BookRef, refPlace } from '@shared/reference/bookRef';
import { levelWords, type SpellRoll, type SrdSpell, type SrdWeapon } from '@shared/rulebooks/srd';
import type { AbilityKind } from '@shared/store/cardTypes';
import { abilityModifier, type StatBlock } from '@shared/store/statBlock';
import { clean, MACRO_TEXT_LENGTH } from './abilityTexts';
import type { AttackNumbers } from './attackNumbers';
import { averageRoll, diceWithBonus, readDice } from './dice';
import { grownDice, growth, typeWords } from './spellDice';

interface DamagePart {
  /** "2d6" */
  dice: string;
  bonus: number;
  /** "Fire"; "Healing" gives hit points back. */
  type: string;
}

/** One attack or spell, before it is told in words and as a macro. */
export interface AttackSpec {
  name: string;
  kind: AbilityKind;
  /** The line that a spell begins with: level, casting time, range, duration. */
  header?: string;
  /** null without an attack roll. */
  toHit: number | null;
  attackType?: string;
  /** "reach 5 ft.", "15-foot Cone" */
  reach: string;
  save: { dc: number; ability: string } | null;
  damage: DamagePart[];
  /** After an attack roll, what a failed save deals besides. */
  burst?: DamagePart[];
  /** What else it does. */
  note: string;
}

type BuiltAbility = Required<Pick<NewAbility, 'name' | 'kind' | 'description' | 'macroText'>>;

const MOST_CHARACTERS = 10_000;

/** The text of an attack or spell, worded as in a stat block, and the macro that rolls it. */
export function abilityFromAttack(spec: AttackSpec): BuiltAbility {
  const damage = spec.damage.filter(({ dice }) => dice.trim());
  const description = [
    spec.header && `${spec.header}.`,
    rollSentence(spec, damage),
    spec.toHit !== null && spec.save && `${saveWords(spec.save)}.`,
    spec.burst && `Failure: ${partsWords(spec.burst)}.`,
    spec.note.trim(),
  ]
    .filter(Boolean)
    .join(' ');
  return {
    name: spec.name,
    kind: spec.kind,
    description: description.slice(0, MOST_CHARACTERS),
    macroText: macroOf(spec, damage),
  };
}

function rollSentence(spec: AttackSpec, damage: DamagePart[]): string {
  const { toHit, attackType, reach, save } = spec;
  const effects = partsWords(damage);
  const roll =
    toHit !== null
      ? `${attackType ?? 'Melee'} Attack Roll: ${formatModifier(toHit)}`
      : save && saveWords(save);
  if (!roll) return [reach && ended(reach), effects && `${effects}.`].filter(Boolean).join(' ');
  const result = effects && `${toHit !== null ? 'Hit' : 'Failure'}: ${effects}.`;
  return [ended([roll, reach].filter(Boolean).join(', ')), result].filter(Boolean).join(' ');
}

const saveWords = ({ dc, ability }: { dc: number; ability: string }) =>
  `${ability} Saving Throw: DC ${dc}`;

const ended = (text: string) => (/[.!?]$/.test(text) ? text : `${text}.`);

const partsWords = (parts: readonly DamagePart[]) => parts.map(damageWords).join(' plus ');

/** "7 (1d8 + 3) Slashing damage" */
function damageWords({ dice, bonus, type }: DamagePart): string {
  const isFlat = /^\d+$/.test(dice);
  const roll = isFlat
    ? String(Number(dice) + bonus)
    : `${averageRoll(dice, bonus) ?? '?'} (${diceWithBonus(dice, bonus)})`;
  if (type === 'Healing') return `${roll} Hit Points regained`;
  return type ? `${roll} ${type} damage` : `${roll} damage`;
}

function macroOf(
  { name, toHit, save, header, note, burst = [] }: AttackSpec,
  damage: DamagePart[],
): string {
  const rolls = [...damage, ...burst].map(({ dice, bonus, type }, at) => {
    const roll = `[[${clean(dice).toLowerCase()}${bonus === 0 ? '' : formatModifier(bonus)}]]`;
    if (type === 'Healing') return `{{healing=${roll}}}`;
    const label = at === 0 ? 'damage' : `damage ${at + 1}`;
    return `{{${label}=${[roll, clean(type).toLowerCase()].filter(Boolean).join(' ')}}}`;
  });
  const told = clean([header, note].filter(Boolean).join('. ')).slice(0, MACRO_TEXT_LENGTH);
  return [
    `&{template:default} {{name=${clean(name)}}}`,
    toHit !== null && `{{attack=[[1d20${formatModifier(toHit)}]]}}`,
    ...rolls,
    save && `{{save=DC ${save.dc} ${save.ability.slice(0, 3)}}}`,
    told && `{{description=${told}}}`,
  ]
    .filter(Boolean)
    .join(' ');
}

export interface WeaponOptions {
  proficient: boolean;
  /** 0 to 3 */
  magic: number;
}

export function weaponAttack(
  weapon: SrdWeapon,
  block: StatBlock,
  proficiency: number,
  { proficient, magic }: WeaponOptions,
): AttackSpec {
  const has = (word: string) =>
    weapon.properties.some((property) => property.toLowerCase().startsWith(word));
  const isShot = has('ammunition');
  const isThrown = has('thrown');
  const usesDex = isShot || (has('finesse') && block.dex > block.str);
  const modifier = abilityModifier(usesDex ? block.dex : block.str);
  const reach = `reach ${has('reach') ? 10 : 5} ft.`;
  const thrown = isThrown && weapon.range ? ` or range ${weapon.range}` : '';
  return {
    name: magic > 0 ? `${weapon.name} +${magic}` : weapon.name,
    kind: 'ACTION',
    toHit: modifier + (proficient ? proficiency : 0) + magic,
    attackType: isShot ? 'Ranged' : isThrown ? 'Melee or Ranged' : 'Melee',
    reach: isShot ? `range ${weapon.range}` : reach + thrown,
    save: null,
    damage: [{ dice: weapon.dice, bonus: modifier + magic, type: weapon.type }],
    note: weapon.properties.join(', '),
  };
}

/** "bonus action" and "10 minutes", as the rules' lists hold them: "bonus-action", "10minutes". */
export const castingTime = (time: string): string =>
  time.replaceAll('-', ' ').replace(/^(\d+)(?=[a-z])/, '$1 ');

/** `bonus`: proficiency and magic items. `level`: the character's, by which cantrips grow. */
export function spellAttack(
  spell: SrdSpell,
  modifier: number,
  bonus: number,
  level: number,
): AttackSpec {
  const header = [
    `${levelWords(spell.level)} ${spell.school}`.trim(),
    castingTime(spell.time),
    spell.range,
    spell.concentration ? `Concentration, ${spell.duration}` : spell.duration,
    spell.ritual && 'Ritual',
  ];
  const upgrade = spell.level === 0 ? 'Cantrip upgrade' : 'Using a higher-level spell slot';
  const rolled = (roll: SpellRoll, type: string) =>
    spellRoll(roll, type, modifier, growth(spell.level, spell.level || level));
  const { damage, healing, burst } = spell;
  return {
    name: spell.name,
    kind: 'SPELL',
    header: header.filter(Boolean).join(' · '),
    toHit: spell.attack ? modifier + bonus : null,
    attackType: spell.attack === 'melee' ? 'Melee spell' : 'Ranged spell',
    reach: '',
    save: spell.save ? { dc: 8 + modifier + bonus, ability: spell.save } : null,
    damage: [
      ...damage.map((part) => rolled(part, typeWords(part))),
      ...(healing ? [rolled(healing, 'Healing')] : []),
    ],
    ...(burst && { burst: burst.map((part) => rolled(part, typeWords(part))) }),
    note: [spell.desc, spell.higher && `${upgrade}: ${spell.higher}`]
      .filter(Boolean)
      .join(' ')
      .replaceAll('**', ''), // their first words are bold in the Library
  };
}

function spellRoll(roll: SpellRoll, type: string, modifier: number, steps: number): DamagePart {
  const grown = grownDice(roll, steps);
  const { count, die, bonus } = readDice(grown) ?? { count: 0, die: 0, bonus: 0 };
  return {
    dice: bonus === 0 ? grown : `${count}d${die}`, // "10d6 + 40"
    bonus: bonus + (roll.modifier ? modifier : 0),
    type,
  };
}

/** A spell as somebody with these numbers casts it. */
export function spellOf(
  spell: SrdSpell,
  { block, proficiency, spellBonus, level, casts }: AttackNumbers,
): AttackSpec {
  return spellAttack(spell, abilityModifier(block[casts]), proficiency + spellBonus, level);
}

/** A spell that only another book holds: a place for its rules, with the advice that there is. */
export function bookSpellAttack(ref: BookRef, [tip]: readonly string[]): AttackSpec {
  const note = `In ${refPlace(ref)}. Not in the free rules: copy its details here from your book.`;
  return {
    name: ref.name,
    kind: 'SPELL',
    header: levelWords(ref.level ?? 0),
    toHit: null,
    reach: '',
    save: null,
    damage: [],
    note: tip ? `${note} DM Tip: ${tip}` : note,
  };
}
