import { wholeWithin } from '@shared/basics/numbers';
import type { Attributes } from '@shared/cards/cards';
import { type CharacterClass, type LimitedUse, usesOf } from '@shared/store/characters';

/** Three lists hold a number for each spell level from 1 to 9. */
export interface SlotState {
  max: number[];
  /** Made from Sorcery Points, until the next long rest. */
  bonus: number[];
  used: number[];
  /** Pact Magic. */
  pact: { count: number; level: number; used: number };
}

const NONE: readonly number[] = Array(9).fill(0);

/** A stored list as nine whole numbers; null for anything else. */
export function nine(value: unknown): number[] | null {
  if (!Array.isArray(value)) return null;
  return NONE.map((_, at) => wholeWithin(value[at], 0, Number.MAX_SAFE_INTEGER));
}

/** Reads "1st level (4 slots)", as older stat blocks write it. */
function slotsFromText(text: string): number[] {
  const slots = [...NONE];
  for (const [, level, count] of text.matchAll(
    /([1-9])(?:st|nd|rd|th)[ -]level\s*\((\d+) slots?\)/gi,
  )) {
    slots[Number(level) - 1] = Number(count);
  }
  return slots;
}

/** `text` holds the creature's traits: they count where the card has no numbers of its own. */
export function slotState(attributes: Attributes, text: string): SlotState {
  const pact = Object(attributes.pact_slots) as Record<string, unknown>;
  const count = wholeWithin(pact.count, 0, 9);
  return {
    max: nine(attributes.spell_slots) ?? slotsFromText(text),
    bonus: nine(attributes.slots_bonus) ?? [...NONE],
    used: nine(attributes.slots_used) ?? [...NONE],
    pact: {
      count,
      level: wholeWithin(pact.level, 1, 5),
      used: wholeWithin(attributes.pact_used, 0, count),
    },
  };
}

export const slotsTotal = ({ max, bonus }: SlotState): number[] =>
  max.map((count, at) => count + bonus[at]!);

export const slotsLeft = (state: SlotState): number[] =>
  slotsTotal(state).map((total, at) => Math.max(0, total - state.used[at]!));

export const pactLeft = ({ pact }: SlotState): number => Math.max(0, pact.count - pact.used);

const LEVELS = ['1st', '2nd', '3rd', '4th', '5th', '6th', '7th', '8th', '9th'];

/** "1st 2/4 · 2nd 3/3 · Pact (3rd) 1/2" */
export function slotsLine(state: SlotState): string {
  const left = slotsLeft(state);
  const levels = slotsTotal(state).flatMap((total, at) =>
    total > 0 ? [`${LEVELS[at]} ${left[at]}/${total}`] : [],
  );
  const { count, level } = state.pact;
  const pact = count > 0 ? [`Pact (${LEVELS[level - 1]}) ${pactLeft(state)}/${count}`] : [];
  return [...levels, ...pact].join(' · ');
}

const FULL_CASTERS = ['bard', 'cleric', 'druid', 'sorcerer', 'wizard'];
const HALF_CASTERS = ['paladin', 'ranger'];

/** Slots for each caster level; the levels that a row does not reach have none. */
const SLOT_TABLE: readonly (readonly number[])[] = [
  [2],
  [3],
  [4, 2],
  [4, 3],
  [4, 3, 2],
  [4, 3, 3],
  [4, 3, 3, 1],
  [4, 3, 3, 2],
  [4, 3, 3, 3, 1],
  [4, 3, 3, 3, 2],
  [4, 3, 3, 3, 2, 1],
  [4, 3, 3, 3, 2, 1],
  [4, 3, 3, 3, 2, 1, 1],
  [4, 3, 3, 3, 2, 1, 1],
  [4, 3, 3, 3, 2, 1, 1, 1],
  [4, 3, 3, 3, 2, 1, 1, 1],
  [4, 3, 3, 3, 2, 1, 1, 1, 1],
  [4, 3, 3, 3, 3, 1, 1, 1, 1],
  [4, 3, 3, 3, 3, 2, 1, 1, 1],
  [4, 3, 3, 3, 3, 2, 2, 1, 1],
];

/** The slots of all classes together. Warlocks have Pact Magic instead. */
export function slotsForClasses(classes: readonly CharacterClass[]): number[] {
  const casterLevel = classes.reduce((sum, { name, level }) => {
    const key = name.trim().toLowerCase();
    if (FULL_CASTERS.includes(key)) return sum + level;
    return HALF_CASTERS.includes(key) ? sum + Math.ceil(level / 2) : sum;
  }, 0);
  const row = SLOT_TABLE[Math.min(casterLevel, 20) - 1] ?? [];
  return NONE.map((_, at) => row[at] ?? 0);
}

/** Spends one slot of exactly that level; null when there is none. */
export function spendSlot(state: SlotState, level: number, pact = false): Attributes | null {
  if (pact) {
    const canPay = pactLeft(state) > 0 && state.pact.level === level;
    return canPay ? { pact_used: state.pact.used + 1 } : null;
  }
  if (!slotsLeft(state)[level - 1]) return null;
  return { slots_used: state.used.with(level - 1, state.used[level - 1]! + 1) };
}

/** Pays for a spell: with a slot of its level, else with a Pact Magic slot that is high enough. */
export function castSpell(state: SlotState, level: number): Attributes | null {
  const withPact = state.pact.level >= level ? spendSlot(state, state.pact.level, true) : null;
  return spendSlot(state, level) ?? withPact;
}

/** What a slot of level 1 to 5 costs in Sorcery Points. */
export const SORCERY_SLOT_COST: readonly number[] = [2, 3, 5, 6, 7];

const isSorceryPoints = ({ name }: LimitedUse) => /sorcery points?/i.test(name);

/** The limited use that holds a sorcerer's points. */
export const sorceryPointsOf = (attributes: Attributes): LimitedUse | undefined =>
  usesOf(attributes).find(isSorceryPoints);

/** Makes a slot from Sorcery Points, or burns one for as many points as its level. */
export function convertSorceryPoints(
  attributes: Attributes,
  state: SlotState,
  direction: 'make' | 'burn',
  level: number,
): { patch: Attributes } | { error: string } {
  const points = sorceryPointsOf(attributes);
  if (!points) {
    return { error: 'No Sorcery Points on this sheet: add them under Limited uses.' };
  }
  const usesWith = (used: number) => {
    const uses = usesOf(attributes);
    return uses.with(uses.findIndex(isSorceryPoints), { ...points, used });
  };

  if (direction === 'make') {
    const cost = SORCERY_SLOT_COST[level - 1];
    const left = points.max - points.used;
    if (cost === undefined) return { error: 'Sorcery Points make slots of level 1 to 5.' };
    if (left < cost) {
      return { error: `A level ${level} slot costs ${cost} Sorcery Points; ${left} left.` };
    }
    const slots_bonus = state.bonus.with(level - 1, state.bonus[level - 1]! + 1);
    return { patch: { uses: usesWith(points.used + cost), slots_bonus } };
  }
  const spent = spendSlot(state, level);
  if (!spent) return { error: `No level ${level} slot left.` };
  if (points.used <= 0) return { error: 'Sorcery Points are already full.' };
  return { patch: { ...spent, uses: usesWith(Math.max(0, points.used - level)) } };
}
