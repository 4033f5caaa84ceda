import { leadingNumber } from '@shared/basics/numbers';
import { type Attributes, textOf } from '@shared/cards/cards';
import { type CharacterClass, CLASS_DIE, classesOf, levelOf } from '@shared/store/characters';
import { abilityModifier } from '@shared/store/statBlock';
import { readDice } from './dice';
import { hitDice, hpPatch } from './hitPoints';
import { nine, slotsForClasses } from './spellSlots';

/** The experience that each character level takes, from 1 to 20. */
export const XP_THRESHOLDS: readonly number[] = [
  0, 300, 900, 2_700, 6_500, 14_000, 23_000, 34_000, 48_000, 64_000, 85_000, 100_000, 120_000,
  140_000, 165_000, 195_000, 225_000, 265_000, 305_000, 355_000,
];
export const TOP_LEVEL = XP_THRESHOLDS.length;

export interface LevelProgress {
  /** The level that the experience reaches. */
  xpLevel: number;
  /** The experience for the next level; null at the top. */
  next: number | null;
  /** How much of it is missing. */
  toNext: number | null;
  /** At least nine tenths of the way. */
  close: boolean;
  levelUp: boolean;
}

/** `level` is 0 for a character without one: it then goes by the experience. */
export function levelInfo(xp: number, level: number): LevelProgress {
  const xpLevel = XP_THRESHOLDS.filter((threshold) => threshold <= xp).length;
  const current = Math.min(TOP_LEVEL, Math.max(1, level > 0 ? level : xpLevel));
  const next = XP_THRESHOLDS[current] ?? null;
  const from = XP_THRESHOLDS[current - 1]!;
  return {
    xpLevel,
    next,
    toNext: next === null ? null : Math.max(0, next - xp),
    close: next !== null && xp < next && (xp - from) / (next - from) >= 0.9,
    levelUp: xpLevel > current,
  };
}

/** The classes' levels together, else the level that the card tells. */
export function characterLevel(attributes: Attributes): number {
  return totalLevel(classesOf(attributes)) || levelOf(attributes);
}

export const totalLevel = (classes: readonly CharacterClass[]): number =>
  classes.reduce((sum, { level }) => sum + level, 0);

/** "Fighter 5 / Wizard 2 (Diviner)" */
export function classesLine(classes: readonly CharacterClass[]): string {
  return classes
    .filter(({ name }) => name.trim())
    .map(({ name, subclass, level }) =>
      [name.trim(), level > 0 && level, subclass.trim() && `(${subclass.trim()})`]
        .filter(Boolean)
        .join(' '),
    )
    .join(' / ');
}

const isWarlock = ({ name }: CharacterClass) => name.trim().toLowerCase() === 'warlock';

function pactSlots(classes: readonly CharacterClass[]): { count: number; level: number } | null {
  const level = classes.find(isWarlock)?.level ?? 0;
  const count = [17, 11, 2, 1].filter((step) => level >= step).length;
  return count > 0 ? { count, level: Math.min(5, Math.ceil(level / 2)) } : null;
}

/** Classes typed in by hand, with all that goes by them: the level, hit dice and spell slots. */
export function withClasses(
  attributes: Attributes,
  classes: readonly CharacterClass[],
): Attributes {
  const level = totalLevel(classes);
  const before = textOf(Object(attributes.statblock), 'hitDice');
  const dice = hitDiceWith(before, classesOf(attributes), classes);
  return {
    classes,
    ...(level > 0 && { level: String(level) }),
    ...(dice !== before && { statblock: { ...Object(attributes.statblock), hitDice: dice } }),
    ...slotsWithClasses(attributes, classes),
  };
}

/** A typed level is that of the only class, too. Of several, nobody knows which one has risen. */
export function withLevel(attributes: Attributes, level: string): Attributes {
  const [only, ...others] = classesOf(attributes);
  const typed = levelOf({ level });
  if (!only || others.length > 0 || typed === 0 || typed === only.level) return { level };
  return withClasses(attributes, [{ ...only, level: typed }]);
}

/** Hit dice that stand in the stat block: one for each level so far, or the game master's own. */
function hitDiceWith(
  text: string,
  before: readonly CharacterClass[],
  after: readonly CharacterClass[],
): string {
  const [levelBefore, level] = [totalLevel(before), totalLevel(after)];
  if (level === 0 || hitDice(text, [], 0).total !== levelBefore) return text;
  const [was, now] = [hitDice('', before, 0), hitDice('', after, 0)];
  if (level === levelBefore && now.dice === was.dice) return text;
  if (now.total === level) return now.dice;
  // Nobody has told the die of a class from elsewhere.
  const only = readDice(text);
  return only ? `${level}d${only.die}` : text;
}

/**
 * The spell slots that come with classes typed in by hand. Other ones than the classes so far give are
 * the game master's own, and stay.
 */
function slotsWithClasses(attributes: Attributes, classes: readonly CharacterClass[]): Attributes {
  const before = classesOf(attributes);
  const isAsBefore = (stored: unknown, given: unknown) =>
    !stored || JSON.stringify(stored) === JSON.stringify(given);
  const patch: Attributes = {};
  const [slots, slotsBefore] = [slotsForClasses(classes), slotsForClasses(before)];
  if (
    slots.join() !== slotsBefore.join() &&
    isAsBefore(nine(attributes.spell_slots), slotsBefore)
  ) {
    patch.spell_slots = slots;
  }
  const [pact, pactBefore] = [pactSlots(classes), pactSlots(before)];
  if (pact?.count !== pactBefore?.count || pact?.level !== pactBefore?.level) {
    if (isAsBefore(attributes.pact_slots, pactBefore)) patch.pact_slots = pact;
  }
  return patch;
}

/** Raises one class by a level, with its hit points and spell slots. */
export function levelUp(
  attributes: Attributes,
  hpText: string,
  conScore: number,
  classIndex: number,
): { patch: Attributes; gain: number; maxHp: number } {
  const before = classesOf(attributes);
  const raised = before[classIndex];
  const max = leadingNumber(hpText) ?? 0;
  if (!raised || raised.level >= TOP_LEVEL) return { patch: {}, gain: 0, maxHp: max };

  const level = raised.level + 1;
  const classes = before.with(classIndex, { ...raised, level });
  const die = CLASS_DIE[raised.name.trim().toLowerCase()] ?? 8;
  const gain = Math.max(1, die / 2 + 1 + abilityModifier(conScore));
  const maxHp = max + gain;
  const { current_hp } = attributes;
  const current = typeof current_hp === 'number' ? Math.min(maxHp, current_hp + gain) : maxHp;

  const block = Object(attributes.statblock);
  const patch: Attributes = {
    classes,
    level: String(totalLevel(classes)),
    ...hpPatch(attributes, current),
    statblock: {
      ...block,
      hp: String(maxHp),
      hitDice: hitDiceWith(textOf(block, 'hitDice'), before, classes),
    },
  };
  const slots = slotsForClasses(classes);
  if (slots.some((count) => count > 0)) {
    const stored = nine(attributes.spell_slots);
    patch.spell_slots = slots.map((count, at) => Math.max(count, stored?.[at] ?? 0));
  }
  if (isWarlock(raised)) patch.pact_slots = pactSlots(classes);
  return { patch, gain, maxHp };
}
