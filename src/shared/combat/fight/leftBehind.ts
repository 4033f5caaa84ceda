import { BURNING, BURNS } from './auras';
import { bareName, type NamedText, savingThrowIn } from './creatureTexts';
import { type HitInText, hitsIn } from './hitsInText';
import type { OwedSave } from './owedSaves';
import { fromWords } from './spellWords';
import { type Combatant, type CombatState, type Condition, cameNow, FIGHT_LIMITS } from './state';
import { type Cards, strike } from './strikes';
import { type ABILITIES6, durationRounds, namedIn } from './words';

/** What a creature's hit, or a save against it, leaves on somebody: damage on later turns. */
export interface LeftBehind {
  /** Of the action. */
  name: string;
  text: string;
  save: (typeof ABILITIES6)[number] | null;
  dc: number | null;
  /** "6d6 poison" */
  damage: string;
  /** It comes on the turns of whoever suffers from it, or on the creature's own. */
  on: 'theirs' | 'own';
  at: 'start' | 'end';
  /** Only on the next of these turns. */
  once: boolean;
  /** Each turn of whoever suffers from it ends with a new save. */
  again: boolean;
  /** As long as the first of them lasts, there is damage. */
  conditions: string[];
  rounds: number | null;
}

const WHOSE = "(its|the [\\w' -]+?['’]s)";
const LATER = new RegExp(
  `\\bwhenever ${WHOSE} turn (start|end)s\\b|\\bat the (start|end) of (?:each of )?${WHOSE} (next )?turns?\\b`,
  'i',
);
const VICTIM = /^(?:its|the (?:target|creature)['’]s)$/i;
const FREE_AFTER = /\b(?:for|after) (?:up to )?\d+ (?:round|minute)s?\b/i;

/** When the damage comes that a text tells of, if that isn't at once: "whenever its turn starts". */
function laterTurn(text: string, { from, to }: HitInText) {
  const [after = ''] = text.slice(to).split(/[.\n]|\d+ \(\d+d/);
  const before = text.slice(0, from).split(/[.\n]/).at(-1)!;
  const found = LATER.exec(after) ?? LATER.exec(before);
  if (!found) return null;
  const [, whose = found[4]!, at = found[3]!, , , next] = found;
  return {
    on: VICTIM.test(whose) ? 'theirs' : 'own',
    at: at.toLowerCase() as 'start' | 'end',
    once: !!next,
  } as const;
}

export const isLater = (text: string, hit: HitInText): boolean =>
  !hit.heals && laterTurn(text, hit) !== null;

/** Actions like the Bite of a Pit Fiend and all that swallow, whichever book words them. */
export const leftBehindIn = (actions: readonly NamedText[]): LeftBehind[] =>
  actions.flatMap(({ name: fullName, text }): LeftBehind[] => {
    const name = bareName(fullName).slice(0, FIGHT_LIMITS.conditionName);
    const figures = { name, text, ...savingThrowIn(text) };
    const hit = hitsIn(text).find((one) => isLater(text, one));
    if (hit) {
      const given = fromWords(text.slice(0, hit.from)).conditions;
      const lasting = FREE_AFTER.exec(text)?.[0] ?? '';
      return [
        {
          ...figures,
          ...laterTurn(text, hit)!,
          damage: diceOf(text, hit),
          again: fromWords(text).again,
          conditions: given.length > 0 ? given : [name],
          rounds: durationRounds(lasting) ?? null,
        },
      ];
    }
    return BURNS.test(text) ? [{ ...figures, ...FIRE }] : [];
  });

const FIRE = {
  damage: BURNING.harm.damage,
  on: 'theirs',
  at: 'start',
  once: false,
  again: false,
  conditions: [BURNING.name],
  rounds: null,
} satisfies Partial<LeftBehind>;

/** "3d6 acid + 3d6 fire" of "10 (3d6) acid damage plus 10 (3d6) fire damage" */
function diceOf(text: string, { from, to, hit }: HitInText): string {
  const dice = Array.from(text.slice(from, to).matchAll(/\(([^)]*)\)/g), ([, rolled]) => rolled!);
  return hit.map(({ type, amount }, at) => `${dice[at] ?? amount} ${type}`.trim()).join(' + ');
}

/** What one of its actions leaves behind, and on whom it doesn't lie yet. */
export interface Leaving {
  left: LeftBehind;
  each: { who: Combatant; save: OwedSave }[];
}

export function leavingsOf(state: CombatState, one: Combatant, cards: Cards): Leaving[] {
  if (one.out) return [];
  const others = state.combatants.filter(
    ({ side, out }) => !out && (side === 'foe') !== (one.side === 'foe'),
  );
  return (cards[one.entityId ?? '']?.leftBehind ?? []).flatMap((left) => {
    const by = `${one.name}’s ${left.name}`.slice(0, 200);
    const [main = ''] = left.conditions;
    const each = others
      .filter(
        ({ entityId, conditions }) =>
          !conditions.some(({ harm }) => harm?.by === by) &&
          namedIn(cards[entityId ?? '']?.condImmune ?? '', [main]).length === 0,
      )
      .map((who) => ({ who, save: leavingOn(state, who, one, { left, by }, cards) }));
    return each.length > 0 ? [{ left, each }] : [];
  });
}

function leavingOn(
  state: CombatState,
  who: Combatant,
  { id, entityId }: Combatant,
  { left, by }: { left: LeftBehind; by: string },
  cards: Cards,
): OwedSave {
  const { save, dc, damage, on, at, once, again, rounds } = left;
  const isOwn = on === 'own';
  const use = cards[entityId ?? '']?.limited.find((one) => one.name === left.name && one.max === 1);
  const harm = {
    damage,
    at,
    by,
    due: false,
    ...(isOwn && { of: id }),
    ...(once && { last: true }),
  };
  const conditions = left.conditions.map((name, place): Condition => {
    return cameNow(state, isOwn ? id : who.id, {
      name,
      rounds,
      ...(place === 0 && { harm }),
      ...(again && save && { again: { spell: by, save, dc, due: false } }),
    });
  });
  return strike(who, cards[who.entityId ?? ''], {
    key: `${id}:${left.name}`,
    name: by,
    save,
    dc,
    hit: [],
    words: '',
    halfOnSave: false,
    conditions,
    spares: false,
    ...(use && { spends: { id, key: use.key } }),
  });
}
