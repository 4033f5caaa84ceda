import { formatModifier, leadingNumber } from '@shared/basics/numbers';
import {
  type CheckLine,
  casterChecks,
  conditionsAtOnce,
  targetChecks,
  targetFacts,
} from '@shared/combat/fight/castChecks';
import {
  type Cast,
  type CastableSpell,
  isSlain,
  type Outcome,
  reachingOf,
  type SlotChoice,
  slotChoices,
} from '@shared/combat/fight/casting';
import type { LimitedUse } from '@shared/combat/fight/creatureTexts';
import { damageOf } from '@shared/combat/fight/damage';
import { effectsOn } from '@shared/combat/fight/effects';
import type { CombatView } from '@shared/combat/fight/fightView';
import { isDying } from '@shared/combat/fight/hints';
import { usesLeft } from '@shared/combat/fight/limitedUses';
import {
  ABILITY_FULL_NAMES,
  type KnownSpellRules,
  ruleKey,
  rulesAtSlot,
  type SpellRules,
  spellRulesFor,
} from '@shared/combat/fight/spellRules';
import type { Combatant } from '@shared/combat/fight/state';
import type { SrdSpell } from '@shared/rulebooks/srd';
import { DAMAGE_TYPES, type DamageType } from '@shared/stats/damageTypes';
import { rollWords, sheetRolls } from '@shared/stats/spellDice';

/** What the game master has chosen for a spell, and typed. */
export interface CastDraft {
  slotKey: string | null;
  /** By target. */
  rolls: Readonly<Record<string, string>>;
  outcomes: Readonly<Record<string, Outcome>>;
  /** Those a target gets; without an entry, all that the spell gives at once. */
  conditions: Readonly<Record<string, readonly string[]>>;
  /** Where it is one of several. */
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
export interface SpellCast {
  told: KnownSpellRules;
  /** What of it holds for this slot. */
  rules: SpellRules;
  /** As the lists of the rules have it. */
  known: SrdSpell | undefined;
  /** That of the slot; of a cantrip, that of its caster. */
  level: number;
  slots: SlotChoice[];
  slot: SlotChoice | undefined;
  /** Of a spell that can be cast so often a day. */
  daily: { left: number; max: number } | null;
  how: string;
  checks: CheckLine[];
  attack: number | null;
  dc: number | null;
  /** The kinds that are rolled, each with an amount of its own; "" heals. */
  rolled: (DamageType | '')[];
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
  const told = spellRulesFor(spell.name, spell.text, spellRules, spells);
  const own = told.rules.level;
  const slots = own > 0 && !spell.useKey && card ? slotChoices(card.slots, own) : [];
  const slot =
    slots.find(({ key }) => key === draft.slotKey) ??
    slots.find(({ left }) => left > 0) ??
    slots[0];
  const use = card?.limited.find(({ key }) => key === spell.useKey);
  const daily = use ? { max: use.max, left: usesLeft(caster, use) } : null;
  const level = own === 0 ? (card?.level ?? 1) : (slot?.level ?? spell.level ?? own);
  const rules = rulesAtSlot(told.rules, level);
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
  const dc = spell.dc ?? card?.saveDc ?? null;
  return {
    told,
    rules,
    known: spells.find(({ name }) => ruleKey(name) === ruleKey(spell.name)),
    level,
    slots,
    slot,
    daily,
    how: howCast(rules, level, slot, use),
    checks,
    dc,
    // Both are made of the same numbers.
    attack: spell.attack ?? (dc === null ? null : dc - 8),
    rolled: rolledTypes(rules, spell, draft),
  };
}

/** "DC 15" and "10d6": what one says and rolls at the table. */
export function figuresOf(
  { rules, attack, dc, known, level }: SpellCast,
  { text }: CastableSpell,
): string[] {
  const [, told = ''] = /\b(?:Failure|Hit): \d+ \((\d+d\d+[^)]*)\)/.exec(text) ?? [];
  return [
    (rules.save || rules.againSave) && dc !== null && `DC ${dc}`,
    rules.attack && attack !== null && `${formatModifier(attack)} to hit`,
    known ? rollWords(sheetRolls(text, known), level, true) : told,
  ].filter((figure) => !!figure) as string[];
}

/** "level 5 slot", "1/Day, level 7", "cantrip" */
function howCast(
  rules: SpellRules,
  level: number,
  slot: SlotChoice | undefined,
  use: LimitedUse | undefined,
): string {
  if (slot) return slot.pact ? `Pact slot, level ${slot.level}` : `level ${slot.level} slot`;
  const often = use && (use.recharge ? `Recharge ${use.recharge}` : `${use.max}/Day`);
  const words = rules.level > 0 ? `level ${level}` : 'cantrip';
  return often ? `${often}, ${words}` : words;
}

/** The roll that each target's fate hangs on as the spell is cast. */
export function rollOf({ atOnce, attack, save }: SpellRules): 'attack' | 'save' | null {
  if (atOnce === 'nothing') return null;
  return attack ? 'attack' : save ? 'save' : null;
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
  const { rules, rolled } = cast;
  const damage = rolled.length > 0 ? rolled : rules.damage;
  const facts = targetFacts(one, info[one.entityId ?? '']);
  return {
    one,
    checks: targetChecks({ ...rules, damage }, facts, rollText(cast, one)),
    outcome: draft.outcomes[one.id] ?? outcomeOf(cast, one, draft.rolls[one.id] ?? ''),
    conditions: draft.conditions[one.id] ?? conditionsAtOnce(rules, facts),
  };
}

function rollText({ rules, attack, dc }: SpellCast, { ac }: Combatant): string {
  const roll = rollOf(rules);
  if (roll === 'attack') {
    const bonus = attack === null ? '(bonus not known)' : formatModifier(attack);
    return `Spell attack ${bonus} against AC ${ac || '?'}.`;
  }
  if (roll && rules.save) return `${ABILITY_FULL_NAMES[rules.save]} save against DC ${dc ?? '?'}.`;
  if (rules.atOnce === 'nothing') return 'Nothing to roll yet.';
  return rules.heal ? 'Heals.' : 'No roll: it just happens.';
}

/** Nobody is hit by a roll whose armour class isn't known. */
const UNKNOWN_AC = 99;

function outcomeOf(
  { rules, dc }: SpellCast,
  target: Combatant,
  typed: string,
): Outcome | undefined {
  const needed = rollOf(rules);
  if (!needed) return 'auto';
  const roll = leadingNumber(typed);
  if (roll === null) return undefined;
  if (needed === 'attack') {
    if (roll < (leadingNumber(target.ac) ?? UNKNOWN_AC)) return 'miss';
    // Whoever lies unconscious is hit critically from close by.
    return rules.attack === 'melee' && isDying(target) ? 'critical' : 'hit';
  }
  if (dc === null) return undefined;
  return roll >= dc ? 'saved' : 'failed';
}

/** In the order of the spell's own text. */
export const damageTypesOf = ({ damage }: SpellRules): DamageType[] =>
  damage.filter((type): type is DamageType => DAMAGE_TYPES.some((known) => known === type));

function rolledTypes(
  rules: SpellRules,
  { text }: CastableSpell,
  { damageType }: CastDraft,
): SpellCast['rolled'] {
  if (rules.atOnce !== 'all') return [];
  if (rules.heal) return [''];
  const types = damageTypesOf(rules);
  if (rules.together || types.length === 0) return types;
  // The sheet can say which it is for this caster.
  const [, told = ''] = /\) (\w+) damage/.exec(text) ?? [];
  return [damageType ?? types.find((type) => type === told.toLowerCase()) ?? types[0]!];
}

/** What would be stored. `undefined` while a target has no outcome, or something rolled isn't typed. */
export function readyCast(
  spell: CastableSpell,
  cast: SpellCast,
  targets: readonly SpellTarget[],
  /** Of each kind that is rolled; null while none has been typed. */
  amounts: readonly (number | null)[],
): Cast | undefined {
  const { rules, slot, how, rolled } = cast;
  const decided = targets.flatMap(({ one, outcome, conditions }) =>
    outcome ? [{ id: one.id, outcome, conditions: [...conditions] }] : [],
  );
  if (decided.length < targets.length) return undefined;
  if (amounts.includes(null) && needsAmount(rules, targets)) return undefined;
  return {
    spell: spell.name.slice(0, 200),
    rules,
    how,
    slot: slot ? { level: slot.level, pact: slot.pact, isLeft: slot.left > 0 } : null,
    useKey: spell.useKey,
    targets: decided,
    rolled: rolled.map((type, at) => ({ type, amount: amounts[at] ?? 0 })),
    dice: rules.field && rules.field !== 'always' ? laterDice(spell, cast) : '',
    dc: cast.dc,
    despite: objections(cast, targets).join('; ').slice(0, 500),
  };
}

/** "3d8 radiant": what whoever is in its area later takes. */
function laterDice({ text }: CastableSpell, { known, level, rules, rolled }: SpellCast): string {
  if (!known || known.damage.length === 0) return '';
  const [type = rules.damage.length === 1 ? rules.damage[0] : ''] = rolled;
  const dice = rollWords(sheetRolls(text, known), level, !rules.together);
  return (rules.together ? dice : `${dice} ${type}`).toLowerCase().trim().slice(0, 100);
}

/**
 * Somebody takes damage by it, or is healed. Without a target, a typed 0 says that this is meant, unless the
 * spell waits on the field for others.
 */
function needsAmount(rules: SpellRules, chosen: readonly SpellTarget[]): boolean {
  const targets = chosen.filter(({ one }) => !isSlain(rules, one));
  const rolled = [{ amount: 2, type: '' } as const];
  return (
    rules.atOnce === 'all' &&
    (rules.heal || rules.damage.length > 0) &&
    ((chosen.length === 0 && !rules.field) ||
      targets.some(
        ({ outcome }) => outcome && damageOf(reachingOf({ rolled, rules }, outcome)) > 0,
      ))
  );
}

/** Why it won't work as the rules stand. */
export function objections(
  { checks, rules }: SpellCast,
  targets: readonly SpellTarget[],
): string[] {
  const reds = (lines: readonly CheckLine[]) => lines.filter(({ level }) => level === 'red');
  // Where it only does something later, somebody who is safe doesn't stand in its way.
  const harmed = rules.atOnce === 'nothing' ? [] : targets;
  return [
    ...reds(checks).map(({ text }) => text),
    ...harmed.flatMap(({ one, checks: lines }) =>
      reds(lines).map(({ text }) => `${one.name}: ${text}`),
    ),
  ];
}
