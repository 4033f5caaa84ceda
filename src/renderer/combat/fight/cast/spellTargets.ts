import { formatModifier, leadingNumber } from '@shared/basics/numbers';
import { amountIn } from '@shared/combat/fight/amounts';
import {
  type CheckLine,
  conditionsAtOnce,
  targetChecks,
  targetFacts,
} from '@shared/combat/fight/castChecks';
import type { Outcome } from '@shared/combat/fight/casting';
import type { CombatView } from '@shared/combat/fight/fightView';
import { isDying } from '@shared/combat/fight/hints';
import type { Guard } from '@shared/combat/fight/hitReactions';
import { ABILITY_FULL_NAMES, type SpellRules } from '@shared/combat/fight/spellRules';
import type { Combatant } from '@shared/combat/fight/state';
import type { DamageType } from '@shared/stats/damageTypes';
import { grownDice, growth } from '@shared/stats/spellDice';
import type { CastDraft, Part, SpellCast } from './spellCast';

/** The roll that each target's fate hangs on as the spell is cast. */
function rollOf({ atOnce, attack, save }: SpellRules): 'attack' | 'save' | null {
  if (atOnce === 'nothing') return null;
  return attack ? 'attack' : save ? 'save' : null;
}

/** A roll that decides on a target. */
export interface TargetRoll {
  /** In the draft. */
  key: string;
  of: Part;
  needs: 'attack' | 'save' | null;
  outcome: Outcome | undefined;
}

/** A target, and what comes of it. */
export interface SpellTarget {
  one: Combatant;
  checks: CheckLine[];
  /** Mostly one. */
  rolls: TargetRoll[];
  conditions: readonly string[];
  /** Where each has an amount of its own: what is typed, or what it lacks. */
  amount: string;
  type: DamageType | '';
  /** What a reaction of theirs makes of the attack. */
  guard: Guard | undefined;
}

/** In the order of the list; what is divided among them goes to the first ones first. */
export function spellTargets(
  { info }: CombatView,
  chosen: readonly Combatant[],
  cast: SpellCast,
  draft: CastDraft,
): SpellTarget[] {
  const { rules, types } = cast;
  const hasBurst = rules.burst.length > 0;
  const aimedAt = chosen.find(({ id }) => id === draft.aimedAt) ?? chosen[0];
  let left = sumToDivide(cast) ?? 0;
  return chosen.map((one) => {
    const { id } = one;
    const guard = draft.guards[id];
    const armed = guard ? { ...one, ac: String((leadingNumber(one.ac) ?? 0) + guard.ac) } : one;
    const isStruck = !hasBurst || one === aimedAt;
    const rolls = [
      ...(isStruck ? [targetRoll(cast, armed, draft, 'cast', rollOf(rules))] : []),
      ...(hasBurst ? [targetRoll(cast, one, draft, 'burst', 'save')] : []),
    ];
    const type = draft.types[id] ?? types[0] ?? '';
    const kinds = rules.amounts === 'eachKind' ? [type] : types;
    const harms = isStruck ? { ...rules, damage: kinds.length > 0 ? kinds : rules.damage } : rules;
    const met = isStruck ? harms : { ...rules, damage: rules.burst, attack: '' as const };
    const facts = targetFacts(one, info[one.entityId ?? '']);
    const lacks = Math.min(left, Math.max(0, one.maxHp - one.hp));
    const amount =
      draft.amounts[id] ?? (rules.amounts === 'shared' && lacks > 0 ? String(lacks) : '');
    left = Math.max(0, left - (amountIn(amount) ?? 0));
    return {
      one,
      checks: targetChecks(met, facts, rollText(cast, armed, rolls[0]!.needs)),
      rolls,
      conditions: draft.conditions[id] ?? conditionsAtOnce(rules, facts),
      amount,
      type,
      guard,
    };
  });
}

function targetRoll(
  cast: SpellCast,
  one: Combatant,
  { outcomes, rolls, amounts }: CastDraft,
  of: Part,
  needs: TargetRoll['needs'],
): TargetRoll {
  const key = of === 'cast' ? one.id : `${one.id} ${of}`;
  const chosen = outcomes[key] ?? outcomeOf(cast, one, needs, rolls[key] ?? '');
  // Rays that deal damage have hit.
  const hasHit = !chosen && needs === 'attack' && (amountIn(amounts[one.id]) ?? 0) > 0;
  return { key, of, needs, outcome: hasHit ? 'hit' : chosen };
}

/** The hit points that are divided among all targets; null where it is no such spell, or nobody knows. */
export function sumToDivide({ rules, known, level }: SpellCast): number | null {
  if (rules.amounts !== 'shared' || !known?.healing) return null;
  return leadingNumber(grownDice(known.healing, growth(known.level, level)));
}

/** What of it nobody has been given; below 0 it is too much. */
export function leftToDivide(cast: SpellCast, targets: readonly SpellTarget[]): number | null {
  const sum = sumToDivide(cast);
  const given = targets.reduce((all, { amount }) => all + (amountIn(amount) ?? 0), 0);
  return sum === null ? null : sum - given;
}

function rollText(
  { rules, attack, dc }: SpellCast,
  { ac }: Combatant,
  roll: TargetRoll['needs'],
): string {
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
  needed: TargetRoll['needs'],
  typed: string,
): Outcome | undefined {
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
