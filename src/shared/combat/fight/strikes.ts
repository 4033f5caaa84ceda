import { groupBy } from '@shared/basics/groupBy';
import { type Aura, BURNING } from './auras';
import type { FightChange } from './changes';
import { averageHit, damageOf, type Hit } from './damage';
import { effectsOn, onItsPath } from './effects';
import type { CombatantInfo } from './fightView';
import { isDying } from './hints';
import type { OwedSave } from './owedSaves';
import type { Combatant, CombatState, Condition, Effect } from './state';
import { HELPLESS, namedIn } from './words';

/* What strikes somebody on a turn without an attack: a cloud they stand in, the stench of a ghast. */

export type Cards = Readonly<Record<string, CombatantInfo>>;

/** The same as long as one turn lasts, for whom it strikes only once in it. */
export const turnNow = ({ round, combatants, turn }: CombatState): string =>
  `${round} ${combatants[turn]?.id}`;

const hasStruck = (state: CombatState, { struck }: Combatant, key: string): boolean =>
  struck?.turn === turnNow(state) && struck.by.includes(key);

/** The effects that strike somebody now, for one of these reasons. */
export const striking = (
  state: CombatState,
  one: Combatant,
  ...triggers: Effect['trigger'][]
): string[] =>
  effectsOn(state, one.id)
    .filter(
      ({ id, trigger, save, damage }) =>
        triggers.includes(trigger) && (save || damage) && !hasStruck(state, one, id),
    )
    .map(({ id }) => id);

/** What is to be rolled or taken for the effects that strike somebody now. */
export const effectStrikes = (
  one: Combatant,
  effects: readonly Effect[],
  card?: CombatantInfo,
): OwedSave[] =>
  effects
    .filter(({ id }) => !one.out && one.strikes.includes(id))
    .map((effect) => effectStrike(one, effect, card));

export const pathStrikes = (state: CombatState, one: Combatant): OwedSave[] =>
  onItsPath(state, one).map((effect) => effectStrike(one, effect));

function effectStrike(one: Combatant, effect: Effect, card?: CombatantInfo): OwedSave {
  const { id, name, save, dc, damage, onSave, conditions, heldBy } = effect;
  return strike(one, card, {
    key: id,
    name,
    save,
    dc,
    hit: averageHit(damage),
    words: damage,
    halfOnSave: /half/i.test(onSave),
    conditions: conditions.map((condition) => ({
      ...condition,
      // Whoever lies there stands up when they like.
      ...(heldBy && condition.name !== 'Prone' && { src: `${heldBy}:${name}` }),
    })),
    spares: false,
  });
}

/** An aura that may reach somebody: nobody but the game master knows who is near enough. */
export interface NearAura {
  aura: Aura;
  /** On the turn of somebody near, whose aura it is; on its bearer's own turn, whom it can strike. */
  each: { who: Combatant; save: OwedSave }[];
}

/** Those that matter on the turn that it is now, when it is this one's. */
export function aurasOn(state: CombatState, one: Combatant, cards: Cards): NearAura[] {
  if (state.combatants[state.turn] !== one || one.out) return [];
  const standing = state.combatants.filter(({ out }) => !out);
  const theirs = standing.flatMap((bearer) => aurasOf(bearer, cards, 'theirs'));
  const near = theirs
    .filter((known) => reaches(state, known, one, cards))
    .map((known) => ({ aura: known.aura, who: known.bearer, save: auraStrike(known, one, cards) }));
  const alike = groupBy(near, ({ aura }) => `${aura.name} ${aura.dc}`);
  const own = aurasOf(one, cards, 'own').map((known) => ({
    aura: known.aura,
    each: standing
      .filter((victim) => reaches(state, known, victim, cards))
      .map((who) => ({ who, save: auraStrike(known, who, cards) })),
  }));
  return [...[...alike.values()].map((each) => ({ aura: each[0]!.aura, each })), ...own].filter(
    ({ each }) => each.length > 0,
  );
}

interface Near {
  aura: Aura;
  bearer: Combatant;
  key: string;
}

const aurasOf = (bearer: Combatant, cards: Cards, on: Aura['on']): Near[] =>
  (cards[bearer.entityId ?? '']?.auras ?? [])
    .filter((aura) => aura.on === on && !(aura.needsWits && isHelpless(bearer)))
    .map((aura) => ({ aura, bearer, key: `${bearer.id}:${aura.name}` }));

function auraStrike({ aura, bearer, key }: Near, one: Combatant, cards: Cards): OwedSave {
  const { save, dc, hit, conditions, burns, spares } = aura;
  return strike(one, cards[one.entityId ?? ''], {
    key,
    name: `${bearer.name}’s ${aura.name}`,
    save,
    dc,
    hit,
    words: '',
    halfOnSave: false,
    conditions: [
      ...conditions.map(({ name, until: at }) => ({
        name,
        rounds: 1,
        until: { id: one.id, at },
      })),
      ...(burns ? [BURNING] : []),
    ],
    spares,
  });
}

const isHelpless = ({ conditions }: Combatant) =>
  conditions.some(({ name }) => HELPLESS.test(name));

/** Whether it does anything to somebody who is near enough. */
function reaches(
  state: CombatState,
  { aura, bearer, key }: Near,
  one: Combatant,
  cards: Cards,
): boolean {
  if (one === bearer || hasStruck(state, one, key) || one.safeFrom.includes(key)) return false;
  // Whoever lies there dying has other worries than a smell.
  if (isDying(one) && aura.hit.length === 0) return false;
  if (aura.foesOnly && (one.side === 'foe') === (bearer.side === 'foe')) return false;
  const { creatureType = '', immune = '', condImmune = '' } = cards[one.entityId ?? ''] ?? {};
  if (aura.types.length > 0 && creatureType && namedIn(creatureType, aura.types).length === 0) {
    return false;
  }
  const names = aura.conditions.map(({ name }) => name);
  const types = aura.hit.map(({ type }) => type);
  const isSafe = names.length + types.length > 0;
  return !(
    isSafe &&
    namedIn(condImmune, names).length === names.length &&
    types.every((type) => type !== '' && namedIn(immune, [type]).length > 0)
  );
}

interface StrikeFigures extends Pick<Effect, 'name' | 'save' | 'dc'> {
  key: string;
  hit: Hit;
  /** The damage as it is rolled, where there is no save. */
  words: string;
  halfOnSave: boolean;
  conditions: readonly Condition[];
  spares: boolean;
  /** The only use that it costs, such as one that recharges. */
  spends?: { id: string; key: string };
}

export function strike(
  one: Combatant,
  card: CombatantInfo | undefined,
  figures: StrikeFigures,
): OwedSave {
  const { key, name, save, dc, hit, words, halfOnSave, conditions, spares, spends } = figures;
  const immune = namedIn(
    card?.condImmune ?? '',
    conditions.map((condition) => condition.name),
  );
  const given = conditions.filter((condition) => !immune.includes(condition.name));
  const after = (made: boolean, resists = false, typed = hit): FightChange => ({
    kind: 'strike',
    id: one.id,
    by: key,
    name: name.slice(0, 200),
    made: save ? made : null,
    resists,
    hit: typed,
    halfOnSave,
    conditions: [...given],
    spares,
    spends,
  });
  const harm = damageOf(hit) > 0 ? { hit, halfOnSave } : undefined;
  return save
    ? { words: `${save} DC ${dc ?? '?'}`, why: `against ${name}`, harm, after }
    : { words: words || name, why: words ? `from ${name}` : '', harm, isLost: true, after };
}
