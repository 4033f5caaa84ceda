import type { Aura } from './auras';
import type { FightChange } from './changes';
import { averageHit, damageOf, type Hit } from './damage';
import { effectsOn } from './effects';
import type { CombatantInfo } from './fightView';
import type { OwedSave } from './owedSaves';
import type { Combatant, CombatState, Condition, Effect } from './state';
import { HELPLESS, namedIn } from './words';

/* What strikes somebody on a turn without an attack: a cloud they stand in, the stench of a ghast. */

type Cards = Readonly<Record<string, CombatantInfo>>;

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
    .filter(({ id }) => one.strikes.includes(id))
    .map(({ id, name, save, dc, damage, onSave, conditions, heldBy }) => {
      const given = conditions.map(
        (condition): Condition => ({
          ...condition,
          // Whoever lies there stands up when they like.
          ...(heldBy && condition.name !== 'Prone' && { src: `${heldBy}:${name}` }),
        }),
      );
      return strike(one, card, {
        key: id,
        name,
        save,
        dc,
        hit: averageHit(damage),
        words: damage,
        halfOnSave: /half/i.test(onSave),
        conditions: given,
        spares: false,
      });
    });

/** All that strikes somebody now. */
export const strikesOn = (state: CombatState, one: Combatant, cards: Cards): OwedSave[] =>
  one.out
    ? []
    : [
        ...effectStrikes(one, state.effects, cards[one.entityId ?? '']),
        ...auraStrikes(state, one, cards),
      ];

/** What others have about them, for whoever starts a turn near them. Nobody else knows who that is. */
export function auraStrikes(state: CombatState, one: Combatant, cards: Cards): OwedSave[] {
  if (state.combatants[state.turn] !== one || one.out) return [];
  return aurasNow(state, cards, 'theirs')
    .filter((near) => reaches(state, near, one, cards))
    .map(({ aura, bearer, key }) => {
      const { save, dc, hit, conditions, spares } = aura;
      return strike(one, cards[one.entityId ?? ''], {
        key,
        name: auraName(aura, bearer),
        save,
        dc,
        hit,
        words: '',
        halfOnSave: false,
        conditions: conditions.map(({ name, until: at }) => ({
          name,
          rounds: 1,
          until: { id: one.id, at },
        })),
        spares,
      });
    });
}

/** Whom somebody's own aura can strike on its turn, one by one. */
export function ownStrikes(
  state: CombatState,
  bearer: Combatant,
  cards: Cards,
): { aura: Aura; on: { one: Combatant; save: OwedSave }[] }[] {
  if (state.combatants[state.turn] !== bearer) return [];
  return aurasNow(state, cards, 'own')
    .filter((near) => near.bearer === bearer)
    .map((near) => ({
      aura: near.aura,
      on: state.combatants
        .filter((one) => !one.out && reaches(state, near, one, cards))
        .map((one) => {
          const { save, dc, hit, spares } = near.aura;
          const name = auraName(near.aura, bearer);
          const info = cards[one.entityId ?? ''];
          const figures = { key: near.key, name, save, dc, hit, words: '', halfOnSave: false };
          return { one, save: strike(one, info, { ...figures, conditions: [], spares }) };
        }),
    }));
}

/** "Ghast 1’s Stench" */
const auraName = ({ name }: Aura, bearer: Combatant) => `${bearer.name}’s ${name}`;

interface Near {
  aura: Aura;
  bearer: Combatant;
  key: string;
}

const aurasNow = ({ combatants }: CombatState, cards: Cards, on: Aura['on']): Near[] =>
  combatants
    .filter(({ out }) => !out)
    .flatMap((bearer) =>
      (cards[bearer.entityId ?? '']?.auras ?? [])
        .filter((aura) => aura.on === on && !(aura.needsWits && isHelpless(bearer)))
        .map((aura) => ({ aura, bearer, key: `${bearer.id}:${aura.name}` })),
    );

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
}

function strike(one: Combatant, card: CombatantInfo | undefined, figures: StrikeFigures): OwedSave {
  const { key, name, save, dc, hit, words, halfOnSave, conditions, spares } = figures;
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
  });
  const harm = damageOf(hit) > 0 ? { hit, halfOnSave } : undefined;
  return save
    ? { words: `${save} DC ${dc ?? '?'}`, why: `against ${name}`, harm, after }
    : { words: words || name, why: words ? `from ${name}` : '', harm, isLost: true, after };
}
