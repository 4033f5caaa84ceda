import { shortened } from '@shared/basics/shortened';
import { upperFirst } from '@shared/basics/upperFirst';
import { DAMAGE_TYPES } from '@shared/stats/damageTypes';
import { pactLeft, type SlotState, slotsLeft, spendSlot } from '@shared/stats/spellSlots';
import { bareName } from './creatureTexts';
import type { CombatantInfo } from './fightView';
import { isSpent, limitOf, withUse } from './limitedUses';
import type { SpellRules } from './spellRules';
import {
  type Combatant,
  type CombatState,
  cameNow,
  type Defences,
  FIGHT_LIMITS,
  hasReacted,
  tallyOf,
  withCombatant,
  withLines,
} from './state';
import { HELPLESS, namedIn } from './words';

/** Until the start of its next turn. */
export const NO_REACTIONS = /^no reactions$/i;
export const WITHDRAWN = /withdraw|in (?:its|his|her|their) shell/i;

/** What can set off a reaction. */
type Event = 'attack' | 'melee' | 'ranged' | 'spell' | 'damage' | 'save';

export interface ReactionTrigger {
  on: readonly Event[];
  /** Only by damage of these types; empty: by any. */
  types: readonly string[];
  /** Spells that set it off, too, though they are no such event. */
  spells: readonly string[];
}

const anyOf = (...on: Event[]): ReactionTrigger => ({ on, types: [], spells: [] });
const byType = (on: Event, types: readonly string[]): ReactionTrigger => ({
  on: [on],
  types,
  spells: [],
});

const BY_WEAPONS = ['bludgeoning', 'piercing', 'slashing'];

const KNOWN: ReadonlyMap<string, ReactionTrigger> = new Map([
  ['shield', { ...anyOf('attack'), spells: ['magic missile'] }],
  ['counterspell', anyOf('spell')],
  ['absorb elements', byType('damage', ['acid', 'cold', 'fire', 'lightning', 'thunder'])],
  ['parry', anyOf('melee')],
  ['riposte', anyOf('melee')],
  ['uncanny dodge', anyOf('attack')],
  ['deflect missiles', byType('ranged', BY_WEAPONS)],
  ['deflect missile', byType('ranged', BY_WEAPONS)],
  ['deflect attacks', byType('attack', BY_WEAPONS)],
  ['hellish rebuke', anyOf('damage')],
  ['silvery barbs', anyOf('save')],
  ['protection', anyOf('attack')],
  ['redirect attack', anyOf('attack')],
]);

const CASTS = /\bcasts?\b[^.]*/gi;
/** "It casts Counterspell or Shield" */
const castIn = (text: string) => namedIn((text.match(CASTS) ?? []).join(' '), [...KNOWN.keys()]);

/** Null when it isn't known when the reaction can be used. */
export function reactionTriggers(name: string, text: string): ReactionTrigger | null {
  const bare = bareName(name);
  const known = KNOWN.get(bare.toLowerCase());
  if (known) return known;
  const cast = castIn(text).map((reaction) => KNOWN.get(reaction)!);
  if (cast.length > 0) {
    return {
      on: [...new Set(cast.flatMap(({ on }) => on))],
      types: cast.some(({ on, types }) => on.includes('damage') && types.length === 0)
        ? []
        : [...new Set(cast.flatMap(({ types }) => types))],
      spells: cast.flatMap(({ spells }) => spells),
    };
  }
  const on = eventsIn(text);
  if (on.length === 0) return null;
  // Else the damage is what the reaction deals.
  const namesTypes = on.includes('damage') && /subjected to|\btakes?\b[^.]* damage/i.test(text);
  return { on, types: namesTypes ? namedIn(text, DAMAGE_TYPES) : [], spells: [] };
}

function eventsIn(text: string): Event[] {
  const says = (words: RegExp) => words.test(text);
  const on: Event[] = [];
  if (says(/melee attack/i)) on.push('melee');
  else if (says(/ranged attack/i)) on.push('ranged');
  else if (says(/attack roll|hit by an attack|\bis hit|would hit/i)) on.push('attack');
  if (says(/cast(?:s|ing)? a spell|targeted by[^.]*spell/i)) on.push('spell');
  if (says(/tak(?:es?|ing) damage|subjected to[^.]*damage/i)) on.push('damage');
  if (says(/saving throw/i) && says(/trigger/i)) on.push('save');
  return on;
}

/** Whoever could answer a spell: as its target, or because an enemy casts it. */
interface Answerer {
  spell: string;
  isTarget: boolean;
  isEnemy: boolean;
}

function answers(
  { on, types, spells }: ReactionTrigger,
  { attack, save, damage }: SpellRules,
  { spell, isTarget, isEnemy }: Answerer,
): boolean {
  if (isEnemy && on.includes('spell')) return true;
  if (isTarget && spells.includes(spell.toLowerCase())) return true;
  const isHit = attack !== '' && (on.includes('attack') || on.includes(attack));
  const isHurt = damage.length > 0 && on.includes('damage');
  const isOfType = types.length === 0 || damage.some((type) => types.includes(type));
  return isTarget && ((save !== '' && on.includes('save')) || ((isHit || isHurt) && isOfType));
}

/** A reaction on somebody's card, or a spell that one of them names. */
export interface OwnReaction {
  /** "Shield" */
  name: string;
  /** The action it belongs to: "Protective Magic (3/Day)". */
  of: string;
  text: string;
  trigger: ReactionTrigger | null;
  /** Of a spell that needs a slot. */
  level: number | null;
}

export function reactionsOn(
  { actions }: CombatantInfo,
  rulesOfSpell: (name: string, text: string) => SpellRules,
): OwnReaction[] {
  return actions.flatMap(({ name, kind, full }): OwnReaction[] => {
    const spell = kind === 'SPELL' ? rulesOfSpell(name, full) : undefined;
    if (kind !== 'REACTION' && spell?.time !== 'reaction') return [];
    // That happens by itself.
    if (/^split\b/i.test(name)) return [];
    const text = shortened(full.replace(/[_*]/g, ''), 240);
    const own = { name, of: name, text, level: spell?.level || null };
    const casts = KNOWN.has(bareName(name).toLowerCase()) ? [] : castIn(full);
    return casts.length > 0
      ? casts.map((cast) => ({ ...own, name: upperFirst(cast), trigger: KNOWN.get(cast)! }))
      : [{ ...own, trigger: reactionTriggers(name, `${spell?.trigger ?? ''} ${full}`) }];
  });
}

export interface UsableReaction extends OwnReaction {
  ready: boolean;
  /** Why not, or what to look at first. */
  why: string;
}

export function withReadiness(
  state: CombatState,
  one: Combatant,
  info: CombatantInfo,
  reaction: OwnReaction,
): UsableReaction {
  const isAtZero = one.hp === 0 && one.maxHp > 0;
  const hindrance = isAtZero
    ? { name: 'At 0 HP' }
    : one.conditions.find(
        ({ name }) => HELPLESS.test(name) || WITHDRAWN.test(name) || NO_REACTIONS.test(name),
      );
  const { level, of, trigger } = reaction;
  const canPay = level === null || reactionCost(info.slots, level) !== null;
  const whyNot =
    (hasReacted(state, one) && 'Reaction used: back at the start of its turn.') ||
    (hindrance && `${hindrance.name}: no reactions.`) ||
    (!canPay && 'No spell slot left for it.') ||
    (isSpent(one, info, { name: of }) && 'No uses left.');
  const why = whyNot || (trigger ? '' : 'Check by hand: when it can be used is not known.');
  return { ...reaction, ready: !whyNot, why };
}

/** What somebody could answer the cast of a spell with. */
export function usableReactions(
  state: CombatState,
  one: Combatant,
  info: CombatantInfo | undefined,
  cast: SpellRules,
  rulesOfSpell: (name: string, text: string) => SpellRules,
  answerer: Answerer,
): UsableReaction[] {
  if (!info) return [];
  return reactionsOn(info, rulesOfSpell)
    .filter(({ trigger }) => (trigger ? answers(trigger, cast, answerer) : answerer.isTarget))
    .map((reaction) => withReadiness(state, one, info, reaction));
}

/** Pays with the lowest slot that is high enough, else with Pact Magic; null when there is none. */
export function reactionCost(slots: SlotState, level: number) {
  const at = slotsLeft(slots).findIndex((left, index) => index + 1 >= level && left > 0);
  if (at >= 0) return spendSlot(slots, at + 1);
  const { pact } = slots;
  return pactLeft(slots) > 0 && pact.level >= level ? spendSlot(slots, pact.level, true) : null;
}

export interface SpentReaction {
  name: string;
  /** The action it belongs to, where that has another name. */
  of?: string;
  /** Whom it protects, where that is somebody else. */
  target?: string;
  /** The armour class that it gives until the next turn of whoever reacts. */
  ac?: number;
}

export function spendReaction(
  state: CombatState,
  id: string,
  { name, of = name, target = id, ac = /^shield$/i.test(name) ? 5 : 0 }: SpentReaction,
  defences?: Defences,
): CombatState {
  const one = state.combatants.find((combatant) => combatant.id === id);
  if (!one) return state;
  const use = defences && limitOf(defences, { name: of });
  const spent = defences?.isReactive ? state : withReactionUsed(state, id);
  const after = ac > 0 ? withShield(spent, id, target, bareName(name), ac) : spent;
  return withLines(
    use ? withCombatant(after, id, (now) => withUse(now, use.key)) : after,
    `Round ${state.round}: ${one.name} uses ${name} (reaction).`,
  );
}

/** Until the next turn of whoever raised it starts, against the attack that it answers, too. */
function withShield(
  state: CombatState,
  by: string,
  target: string,
  name: string,
  ac: number,
): CombatState {
  const until = cameNow(state, by, { id: by, at: 'start' as const });
  const shield = { name: name.slice(0, FIGHT_LIMITS.conditionName), rounds: 1, until, ac };
  return withCombatant(state, target, (one) => ({
    ...one,
    conditions: [...one.conditions.filter((known) => known.name !== shield.name), shield].slice(
      -FIGHT_LIMITS.conditions,
    ),
  }));
}

export const withReactionUsed = (state: CombatState, id: string): CombatState =>
  withCombatant(state, id, (one) => ({
    ...one,
    rounds: { ...one.rounds, [state.round]: { ...tallyOf(one, state.round), r: true } },
  }));
