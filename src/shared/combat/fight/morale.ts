import { counted } from '@shared/basics/counted';
import { groupBy } from '@shared/basics/groupBy';
import type { CombatantInfo } from './fightView';
import { lastWords } from './hints';
import { type Combatant, type CombatState, tallyOf } from './state';
import { baseName, FEARLESS, GUARD, isLeaderName, outWords } from './words';

/** How the foes are likely to behave, a line each. */
export interface CombatHint {
  level: 'info' | 'warn';
  text: string;
}

const info = (text: string): CombatHint => ({ level: 'info', text });
const warn = (text: string): CombatHint => ({ level: 'warn', text });

interface Foe {
  one: Combatant;
  /** "Goblin" of "Goblin 2" */
  group: string;
  card: CombatantInfo | undefined;
  stands: boolean;
  leads: boolean;
  isFearless: boolean;
}

export function combatHints(
  { combatants, round }: CombatState,
  cards: Readonly<Record<string, CombatantInfo>>,
): CombatHint[] {
  const foes = combatants
    .filter(({ side }) => side === 'foe')
    .map((one): Foe => {
      const card = one.entityId ? cards[one.entityId] : undefined;
      return {
        one,
        group: baseName(one.name),
        card,
        stands: !one.out,
        leads: card ? card.leader : isLeaderName(one.name),
        isFearless: !!card && FEARLESS.test(card.creatureType),
      };
    });
  if (foes.length === 0) return [];
  const standing = foes.filter(({ stands }) => stands);
  const groups = groupBy(foes, ({ group }) => group);
  return [
    ...(standing.length === 0
      ? [info('No foes left standing: the fight is won. End combat to log it.')]
      : []),
    ...(isPartyDown(combatants)
      ? [warn('The whole party is down: death saves, capture or a rescue?')]
      : []),
    ...foes.flatMap(({ one, card }) =>
      card && tallyOf(one, round).dmg > 0
        ? lastWords(one, card).map((line) => warn(`${one.name} is down. ${line}`))
        : [],
    ),
    ...[...groups.values()].flatMap((group) => lostHalf(group, standing)),
    ...fallenLeaders(foes, standing),
    ...standing.filter(isBadlyHurt).map(({ one: { name, hp, maxHp } }) => {
      const health = `${hp} of ${maxHp} HP`;
      return info(`${name} is badly hurt (${health}): it may try to escape, beg or bargain.`);
    }),
    ...lastStanding(foes, standing),
    ...whatFoesCan(standing),
  ];
}

function lostHalf(group: readonly Foe[], standing: readonly Foe[]): CombatHint[] {
  const name = group[0]!.group;
  const left = group.filter(({ stands }) => stands).length;
  const out = group.length - left;
  if (group.length < 2 || left === 0 || out * 2 < group.length) return [];
  if (group.every(({ isFearless }) => isFearless)) {
    return [info(`${name}: half are down, but they know no fear and fight on.`)];
  }
  const leaders = standing.filter(({ leads }) => leads).map(({ one }) => one.name);
  if (GUARD.test(name) && leaders.length > 0) {
    const who = leaders.join(' and ');
    return [
      info(`${name}: half are down, but guards hold their ground while ${who} still stands.`),
    ];
  }
  if (leaders.length > 0 && !group.some(({ leads }) => leads)) {
    const hold = `They hold while ${leaders[0]} keeps them in line`;
    return [info(`${name}: half are down. ${hold}; one more loss and they may break.`)];
  }
  const count = `${out} of ${group.length}`;
  const others = left === 1 ? 'The last one' : `The other ${left}`;
  return [warn(`${name}: half are down (${count}). ${others} may flee or surrender.`)];
}

function fallenLeaders(foes: readonly Foe[], standing: readonly Foe[]): CombatHint[] {
  const followers = standing.filter(({ isFearless }) => !isFearless).length;
  if (followers === 0) return [];
  const who = counted(followers, 'follower');
  return foes
    .filter(({ leads, stands }) => leads && !stands)
    .map(({ one }) =>
      warn(`${outWords(one.name, one.out!)}: ${who} may lose heart and flee or surrender.`),
    );
}

const isBadlyHurt = ({ one: { hp, maxHp }, isFearless }: Foe) =>
  !isFearless && hp > 0 && hp <= maxHp / 4;

function lastStanding(foes: readonly Foe[], [last, ...others]: readonly Foe[]): CombatHint[] {
  if (!last || others.length > 0 || foes.length === 1 || last.isFearless) return [];
  return [warn(`${last.one.name} is the last one standing: a good moment to surrender or run.`)];
}

/** The first of each group speaks for all of it. */
function whatFoesCan(standing: readonly Foe[]): CombatHint[] {
  const known = standing.filter(({ card }) => card);
  const speakers = known.filter(
    ({ group }, at) => known.findIndex((foe) => foe.group === group) === at,
  );
  return speakers.flatMap(({ one: { name }, group, card }) => {
    const { boosts, leader, legendary, recharge } = card!;
    const commands = leader && boosts.length === 0 && standing.some((foe) => foe.group !== group);
    return [
      ...boosts.map((boost) => info(`${name}: ${boost.name}. ${boost.text}`)),
      ...(commands
        ? [
            info(
              `${name} commands the others: they hold while it stands. Its stat block has no boost for allies; add a trait such as Leadership on its sheet and it shows here.`,
            ),
          ]
        : []),
      ...(legendary
        ? [info(`${name} has legendary actions: use them at the end of other creatures’ turns.`)]
        : []),
      ...(recharge.length > 0
        ? [info(`${name}: at the start of its turn, roll to recharge ${recharge.join(', ')}.`)]
        : []),
    ];
  });
}

function isPartyDown(combatants: readonly Combatant[]): boolean {
  const party = combatants.filter(({ side }) => side === 'party');
  return (
    party.length > 0 && party.every(({ out, hp, maxHp }) => out !== null || (maxHp > 0 && hp === 0))
  );
}
