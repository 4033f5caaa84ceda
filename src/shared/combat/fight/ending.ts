import { counted } from '@shared/basics/counted';
import { withCommas } from '@shared/basics/withCommas';
import { xpForCr } from '@shared/stats/challengeRatings';
import { outlasts } from '@shared/stats/conditions';
import type { CombatView } from './fightView';
import { isDying } from './hints';
import { ratingNow } from './lair';
import { wholeCreatures } from './splitting';
import type { Combatant, CombatState, Condition } from './state';
import { baseName, conditionWords } from './words';

/** What a fight was worth, and whom it leaves behind. */
export interface FightEnd {
  earned: number;
  /** For each of the party. */
  share: number;
  defeated: number;
  /** Their names. */
  party: string[];
  /** "Kesh Orrun: Poisoned" */
  staying: string[];
  pcIds: string[];
  /** Cards of which nobody fights on. */
  resolvable: {
    id: string;
    name: string;
    isNpc: boolean;
    /** It fled or surrendered, and may come again. */
    isGone: boolean;
  }[];
  /** For the session log. */
  summary: string;
}

/** After the fight nobody counts rounds: fires are put out, and what lasts no longer than these is over by then. */
const ROUNDS_OF_A_MINUTE = 10;

/** What somebody still has when the fight is over. */
export function conditionsLeft({ conditions, hp, maxHp }: Combatant): Condition[] {
  return conditions.filter(({ name, rounds, harm }) => {
    if (harm || (rounds && rounds <= ROUNDS_OF_A_MINUTE)) return false;
    if (name === 'Concentrating') return rounds !== null;
    return outlasts(name, 'fight') && !(name === 'Unconscious' && hp >= maxHp);
  });
}

/** Whoever still rolls death saves needs further turns. */
export function isWon({ combatants }: Pick<CombatState, 'combatants'>): boolean {
  const foes = combatants.filter(({ side }) => side === 'foe');
  const isSomeoneDying = combatants.some((one) => isDying(one) && !one.out && !one.stable);
  return foes.length > 0 && foes.every(({ out }) => out) && !isSomeoneDying;
}

export function fightEnd({
  encounterName,
  info,
  state,
}: Pick<CombatView, 'encounterName' | 'info' | 'state'>): FightEnd {
  const { combatants, round } = state;
  const infoOf = ({ entityId }: Combatant) => info[entityId ?? ''];
  const party = combatants.filter(({ side }) => side === 'party');
  const foes = combatants.filter(({ side }) => side === 'foe');
  const defeated = foes.filter(({ out }) => out);
  const beaten = wholeCreatures(foes).filter((parts) => parts.every(({ out }) => out));
  const worth = (one: Combatant) =>
    one.inLair ? xpForCr(ratingNow(one, infoOf(one)?.cr ?? '')) : (infoOf(one)?.xp ?? 0);
  const earned = beaten.reduce((sum, [one]) => sum + worth(one!), 0);
  const share = Math.floor(earned / Math.max(1, party.length));

  // What is kept off the board can't be greyed out there.
  const cards = new Set(defeated.flatMap((one) => infoOf(one)?.onBoard ?? []));
  const resolvable = [...cards].flatMap((id) => {
    const copies = combatants.filter((one) => infoOf(one)?.onBoard === id);
    if (copies.some(({ out }) => !out)) return [];
    const isGone = copies.some(({ out }) => out !== 'down');
    const isNpc = infoOf(copies[0]!)!.cardType === 'NPC';
    return [{ id, name: baseName(copies[0]!.name), isNpc, isGone }];
  });

  const fallen = defeated.map(({ name, out }) => `${name} ${out}`).join(', ');
  const known = party.filter(({ maxHp }) => maxHp > 0);
  const health = party
    .map(({ name, hp, maxHp, death }) => `${name} ${death.f === 3 ? 'dead' : `${hp}/${maxHp} HP`}`)
    .join(', ');
  const summary = [
    `${encounterName}: ${fallen || 'no foes defeated'}.`,
    `${counted(round, 'round')}.`,
    `XP ${withCommas(earned)} (${withCommas(share)} each for ${party.length}).`,
    known.length > 0 && `Party: ${health}.`,
  ];
  return {
    earned,
    share,
    defeated: beaten.length,
    party: party.map(({ name }) => name),
    staying: party.flatMap((one) => {
      const left = conditionsLeft(one).map((condition) => conditionWords(one, condition));
      return left.length > 0 ? `${one.name}: ${left.join(', ')}` : [];
    }),
    pcIds: [...new Set(party.flatMap(({ entityId }) => entityId ?? []))],
    resolvable,
    summary: summary.filter(Boolean).join(' ').slice(0, 5_000),
  };
}
