import { amountIn, numbersIn } from '@shared/combat/fight/amounts';
import type { CheckLine } from '@shared/combat/fight/castChecks';
import {
  type Cast,
  type CastableSpell,
  hitsOn,
  isSlain,
  type Outcome,
} from '@shared/combat/fight/casting';
import type { Hit } from '@shared/combat/fight/damage';
import { guarded } from '@shared/combat/fight/hitReactions';
import { FIGHT_LIMITS } from '@shared/combat/fight/state';
import { grownDice, growth, rollWords, sheetRolls } from '@shared/stats/spellDice';
import { type Part, rolledParts, type SpellCast } from './spellCast';
import { leftToDivide, type SpellTarget } from './spellTargets';

/** What would be stored. `undefined` while a target has no outcome, or something rolled isn't typed. */
export function readyCast(
  spell: CastableSpell,
  cast: SpellCast,
  targets: readonly SpellTarget[],
  /** Of each part that is rolled for all; null while none has been typed. */
  amounts: readonly (number | null)[],
): Cast | undefined {
  const { rules, slot, goesOn, how } = cast;
  if (undecided(targets).length > 0 || lacksAmount(cast, targets, amounts)) return undefined;
  const parts = rolledParts(cast, targets.length > 0);
  const rolledFor = (part: Part) =>
    parts.flatMap(({ type, of }, at) => (of === part ? [{ type, amount: amounts[at] ?? 0 }] : []));
  const decided = targets.flatMap((target) =>
    target.rolls.map(({ of, outcome = 'auto' }, at) => {
      const part = partFor(of, outcome);
      const hits = rules.amounts !== 'same' ? ownHits(target) : [rolledFor(part)];
      const guard = part === 'cast' ? target.guard : undefined;
      const isOwn = rules.amounts !== 'same' || part !== 'cast' || guard !== undefined;
      return {
        id: target.one.id,
        outcome,
        conditions: at === 0 && part !== 'mercy' ? [...target.conditions] : [],
        ...(isOwn && {
          hits: guardedHits(hits, guard),
        }),
      };
    }),
  );
  return {
    spell: spell.name.slice(0, 200),
    rules,
    how,
    slot: slot && !goesOn ? { level: slot.level, pact: slot.pact, isLeft: slot.left > 0 } : null,
    goesOn,
    level: rules.level && cast.level,
    useKey: spell.useKey,
    targets: decided,
    rolled: rolledFor('cast'),
    dice: laterDice(spell, cast),
    dc: cast.dc,
    despite: objections(cast, targets).join('; ').slice(0, 500),
  };
}

/** "3d8 radiant": what whoever is in its area later takes, or its targets take or get on their turns. */
function laterDice(
  { text }: CastableSpell,
  { known, level, rules, types, modifier }: SpellCast,
): string {
  if (rules.gives === 'tempHp') return String(Math.max(0, modifier));
  const [type = rules.damage.length === 1 ? rules.damage[0] : ''] = types;
  if (rules.harm) return `${grownDice(rules.harm, growth(rules.level, level))} ${type}`.trim();
  if (!rules.field || rules.field === 'always' || !known?.damage.length) return '';
  const dice = rollWords(sheetRolls(text, known), level, !rules.together);
  return (rules.together ? dice : `${dice} ${type}`).toLowerCase().trim().slice(0, 100);
}

const partFor = (of: Part, outcome: Outcome): Part => (outcome === 'healed' ? 'mercy' : of);

/** One of several rays is parried, but a shield stops all darts. */
function guardedHits(hits: readonly Hit[], guard: SpellTarget['guard']): Hit[] {
  const isForAll = guard?.less === FIGHT_LIMITS.hp;
  return hits.map((hit, at) => (guard && (at === 0 || isForAll) ? guarded(hit, guard) : hit));
}

/** "7+9" are two rays, and two hits. */
function ownHits({ amount, type }: SpellTarget): Hit[] {
  const numbers = numbersIn(amount) ?? [];
  const each = numbers.every((number) => number >= 0) ? numbers : [amountIn(amount) ?? 0];
  return each.slice(0, MOST_HITS).map((number) => [{ amount: number, type }]);
}
const MOST_HITS = 20;

export const undecided = (targets: readonly SpellTarget[]): SpellTarget[] =>
  targets.filter(({ rolls }) => rolls.some(({ outcome }) => !outcome));

/**
 * Somebody takes damage by it, or is healed, and nobody has said how much. Without a target, a typed 0 says
 * that this is meant, unless the spell waits on the field for others.
 */
export function lacksAmount(
  cast: SpellCast,
  targets: readonly SpellTarget[],
  amounts: readonly (number | null)[],
): boolean {
  const { rules } = cast;
  if (rules.atOnce !== 'all' || !(rules.heal || rules.tempHp || rules.damage.length > 0))
    return false;
  if (targets.length === 0) return !rules.field && amounts.includes(null);
  const parts = rolledParts(cast, true);
  const isMissing = (part: Part) => parts.some(({ of }, at) => of === part && amounts[at] === null);
  const rolled: Hit = [{ amount: 2, type: '' }];
  return targets.some(({ one, rolls, amount }) =>
    rolls.some(({ of, outcome }) => {
      if (!outcome || isSlain(rules, one) || !hitsOn({ rolled, rules }, { outcome }).length) {
        return false;
      }
      return rules.amounts === 'same' ? isMissing(partFor(of, outcome)) : amountIn(amount) === null;
    }),
  );
}

/** Why it won't work as the rules stand. */
export function objections(cast: SpellCast, targets: readonly SpellTarget[]): string[] {
  const { checks, rules } = cast;
  const over = -(leftToDivide(cast, targets) ?? 0);
  const reds = (lines: readonly CheckLine[]) => lines.filter(({ level }) => level === 'red');
  // Where it only does something later, somebody who is safe doesn't stand in its way.
  const harmed = rules.atOnce === 'nothing' ? [] : targets;
  // Nor somebody who is immune to a fire that burns others.
  const isInVain = harmed.every(({ checks: lines }) => reds(lines).length > 0);
  const inTheWay = rules.targets === null && !isInVain ? [] : harmed;
  return [
    ...reds(checks).map(({ text }) => text),
    ...(over > 0 ? [`${over} more than there is to divide.`] : []),
    ...inTheWay.flatMap(({ one, checks: lines }) =>
      reds(lines).map(({ text }) => `${one.name}: ${text}`),
    ),
  ];
}
