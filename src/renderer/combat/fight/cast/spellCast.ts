import { formatModifier, leadingNumber } from '@shared/basics/numbers';
import {
  type CheckLine,
  casterChecks,
  conditionsAtOnce,
  targetChecks,
  targetFacts,
} from '@shared/combat/fight/castChecks';
import {
  attackAndDc,
  type Cast,
  type CastableSpell,
  type Outcome,
  reachingOf,
  type SlotChoice,
  slotChoices,
} from '@shared/combat/fight/casting';
import { damageOf } from '@shared/combat/fight/damage';
import { effectsOn } from '@shared/combat/fight/effects';
import type { CombatView } from '@shared/combat/fight/fightView';
import { isDying } from '@shared/combat/fight/hints';
import {
  ABILITY_FULL_NAMES,
  type KnownSpellRules,
  type SpellRules,
  spellRulesFor,
} from '@shared/combat/fight/spellRules';
import type { Combatant } from '@shared/combat/fight/state';
import type { SrdSpell } from '@shared/rulebooks/srd';
import { DAMAGE_TYPES, type DamageType } from '@shared/stats/damageTypes';
import { rollWords } from '@shared/stats/spellDice';

/** What the game master has chosen for a spell, and typed. */
export interface CastDraft {
  slotKey: string | null;
  /** By target. */
  rolls: Readonly<Record<string, string>>;
  outcomes: Readonly<Record<string, Outcome>>;
  /** Those a target gets; without an entry, all that the spell gives at once. */
  conditions: Readonly<Record<string, readonly string[]>>;
  damageType: DamageType | null;
}

export const NOTHING_CHOSEN: CastDraft = {
  slotKey: null,
  rolls: {},
  outcomes: {},
  conditions: {},
  damageType: null,
};

/** A spell in the hands of its caster. */
export interface SpellCast extends KnownSpellRules {
  slots: SlotChoice[];
  slot: SlotChoice | undefined;
  /** Of a spell that can be cast so often a day. */
  daily: { left: number; max: number } | null;
  how: string;
  /** "8d6 Fire", where only the rules' list tells it. */
  roll: string;
  checks: CheckLine[];
  attack: number | null;
  dc: number | null;
}

export function spellCast(
  fight: CombatView,
  caster: Combatant,
  spell: CastableSpell,
  draft: CastDraft,
  spells: readonly SrdSpell[],
): SpellCast {
  const { state, info, spellRules } = fight;
  const card = info[caster.entityId ?? ''];
  const { rules, source, from } = spellRulesFor(spell.name, spell.text, spellRules, spells);
  const slots =
    rules.level > 0 && !spell.useKey && card ? slotChoices(card.slots, rules.level) : [];
  const slot =
    slots.find(({ key }) => key === draft.slotKey) ??
    slots.find(({ left }) => left > 0) ??
    slots[0];
  const use = card?.limited.find(({ key }) => key === spell.useKey);
  const daily = use
    ? { max: use.max, left: Math.max(0, use.max - (caster.used[use.key] ?? 0)) }
    : null;
  const isOwnTurn = state.combatants[state.turn]?.id === caster.id;
  const checks = casterChecks(
    rules,
    {
      name: caster.name,
      conditions: [
        ...caster.conditions.map(({ name }) => name),
        ...(isDying(caster) ? ['Unconscious'] : []),
      ],
      effects: effectsOn(state, caster.id).map(({ name }) => name),
      slotOk: slot ? slot.left > 0 : daily?.left !== 0,
      turn: isOwnTurn && caster.cast?.round === state.round ? caster.cast : null,
      concentrating: caster.conc,
    },
    slot !== undefined,
  );
  const { attack, dc } = attackAndDc(spell.text, card?.saveDc ?? null);
  const how = howCast(spell, rules, slot, use?.max);
  return {
    rules,
    source,
    from,
    slots,
    slot,
    daily,
    how,
    roll: rollOf(spell, spells),
    checks,
    dc,
    // A character's sheet knows one by the other.
    attack: attack ?? (card?.pc && card.saveDc !== null ? card.saveDc - 8 : null),
  };
}

/** A sheet's own text has its dice with all that the caster adds. */
function rollOf({ name, text, level }: CastableSpell, spells: readonly SrdSpell[]): string {
  const spell = spells.find((known) => known.name.toLowerCase() === name.toLowerCase());
  return spell && !ROLLED.test(text) ? rollWords(spell, level ?? spell.level) : '';
}
const ROLLED = /\b(?:Failure|Hit): \d+ \((\d+d\d+[^)]*)\)/;

/** "DC 15", "8d6" and what a higher slot adds: what one says and rolls at the table. */
export function figuresOf(
  { rules, attack, dc, slot, roll }: SpellCast,
  { text, level }: CastableSpell,
): string[] {
  const dice = ROLLED.exec(text)?.[1] ?? roll;
  const more =
    slot && slot.level > rules.level && /higher-level spell slot: ([^.]+)/.exec(text)?.[1];
  return [
    level !== null && `at level ${level}`,
    rules.save && dc !== null && `DC ${dc}`,
    rules.attack && attack !== null && `${formatModifier(attack)} to hit`,
    dice && (more ? `${dice}, ${more}` : dice),
  ].filter((figure) => !!figure) as string[];
}

function howCast(
  { useKey, level: always }: CastableSpell,
  rules: SpellRules,
  slot: SlotChoice | undefined,
  uses: number | undefined,
): string {
  const level = always ?? rules.level;
  if (useKey) return uses ? `${uses}/Day` : 'Day';
  if (slot) return slot.pact ? `Pact slot, level ${slot.level}` : `level ${slot.level} slot`;
  return level > 0 ? `level ${level}` : 'cantrip';
}

/** A target, and what comes of it. */
export interface SpellTarget {
  one: Combatant;
  checks: CheckLine[];
  outcome: Outcome | undefined;
  conditions: readonly string[];
}

export function spellTarget(
  { info }: CombatView,
  one: Combatant,
  cast: SpellCast,
  draft: CastDraft,
): SpellTarget {
  const { rules } = cast;
  const facts = targetFacts(one, info[one.entityId ?? '']);
  return {
    one,
    checks: targetChecks(rules, facts, rollText(cast, one)),
    outcome: draft.outcomes[one.id] ?? outcomeOf(cast, one, draft.rolls[one.id] ?? ''),
    conditions: draft.conditions[one.id] ?? conditionsAtOnce(rules, facts),
  };
}

function rollText({ rules, attack, dc }: SpellCast, { ac }: Combatant): string {
  if (rules.attack) {
    const bonus = attack === null ? '(bonus not known)' : formatModifier(attack);
    return `Spell attack ${bonus} against AC ${ac || '?'}.`;
  }
  if (rules.save) return `${ABILITY_FULL_NAMES[rules.save]} save against DC ${dc ?? '?'}.`;
  return rules.heal ? 'Heals.' : 'No roll: it just happens.';
}

/** Nobody is hit by a roll whose armour class isn't known. */
const UNKNOWN_AC = 99;

function outcomeOf(
  { rules, dc }: SpellCast,
  { ac }: Combatant,
  typed: string,
): Outcome | undefined {
  if (!rules.attack && !rules.save) return 'auto';
  const roll = leadingNumber(typed);
  if (roll === null) return undefined;
  if (rules.attack) return roll >= (leadingNumber(ac) ?? UNKNOWN_AC) ? 'hit' : 'miss';
  if (dc === null) return undefined;
  return roll >= dc ? 'saved' : 'failed';
}

export const damageTypesOf = ({ damage }: SpellRules): DamageType[] =>
  DAMAGE_TYPES.filter((type) => damage.includes(type));

/** What would be stored. `undefined` while a target has no outcome. */
export function readyCast(
  { name, useKey }: CastableSpell,
  cast: SpellCast,
  targets: readonly SpellTarget[],
  /** Null while none has been typed. */
  amount: number | null,
  draft: CastDraft,
): Cast | undefined {
  const { rules, slot, how } = cast;
  const decided = targets.flatMap(({ one, outcome, conditions }) =>
    outcome ? [{ id: one.id, outcome, conditions: [...conditions] }] : [],
  );
  if (decided.length < targets.length) return undefined;
  if (amount === null && needsAmount(rules, targets)) return undefined;
  return {
    spell: name.slice(0, 200),
    rules,
    how,
    slot: slot ? { level: slot.level, pact: slot.pact, isLeft: slot.left > 0 } : null,
    useKey,
    targets: decided,
    rolled: [
      {
        amount: amount ?? 0,
        type: rules.heal ? '' : (draft.damageType ?? damageTypesOf(rules)[0] ?? ''),
      },
    ],
    dc: cast.dc,
    despite: objections(cast, targets).join('; ').slice(0, 500),
  };
}

/** Somebody takes damage by it, or is healed. Without a target, a typed 0 says that this is meant. */
export function needsAmount(rules: SpellRules, targets: readonly SpellTarget[]): boolean {
  const rolled = [{ amount: 2, type: '' } as const];
  return (
    (rules.heal || rules.damage.length > 0) &&
    (targets.length === 0 ||
      targets.some(
        ({ outcome }) => outcome && damageOf(reachingOf({ rolled, rules }, outcome)) > 0,
      ))
  );
}

/** Why it won't work as the rules stand. */
export function objections({ checks }: SpellCast, targets: readonly SpellTarget[]): string[] {
  const reds = (lines: readonly CheckLine[]) => lines.filter(({ level }) => level === 'red');
  return [
    ...reds(checks).map(({ text }) => text),
    ...targets.flatMap(({ one, checks: lines }) =>
      reds(lines).map(({ text }) => `${one.name}: ${text}`),
    ),
  ];
}
