import { listed } from '@shared/basics/listed';
import { formatModifier } from '@shared/basics/numbers';
import { type AbilityKey, crToNumber } from '@shared/store/statBlock';
import type { Role } from './spellRoles';

/** A character as the planner sees it. */
export interface PlanPc {
  name: string;
  ac: number | null;
  hp: number;
  maxHp: number;
  down: boolean;
  concentrating: boolean;
  /** For the spell levels from 1 to 9. */
  slotsLeft: readonly number[];
  powers: readonly PlanPower[];
}

export interface PlanPower {
  name: string;
  /** Of a spell. */
  level: number | null;
  roles: readonly Role[];
  /** "Wisdom"; "" without a saving throw. */
  save: string;
  text: string;
}

/** Creatures of one card. */
export interface PlanFoe {
  name: string;
  count: number;
  int: number;
  cr: string;
  ranged: boolean;
  flies: boolean;
  legendaryResist: boolean;
  leader: boolean;
  caster: boolean;
  saves: Record<AbilityKey, number>;
}

export interface BattlePlanView {
  /** What the party can do, by role. */
  party: { role: Role; text: string }[];
  /** Whom clever foes go for. */
  targets: { name: string; why: string[] }[];
  tips: PlanTip[];
  /** The texts of the characters' powers. */
  glossary: Record<string, string>;
}

export interface PlanTip {
  kind: 'do' | 'avoid' | 'watch';
  text: string;
}

const tip = (kind: PlanTip['kind'], text: string): PlanTip => ({ kind, text });

export function battlePlan(pcs: readonly PlanPc[], allFoes: readonly PlanFoe[]): BattlePlanView {
  const foes = allFoes.filter(({ count }) => count > 0);
  const party = partyPowers(pcs);
  const scene: Scene = {
    ...party,
    pcs,
    foes,
    foeCount: foes.reduce((sum, { count }) => sum + count, 0),
    simple: foes.filter(({ int }) => int < 8),
  };
  const targets = likelyTargets(pcs);
  const isCrowd = party.has('area') && scene.foeCount >= 3;
  return {
    party: party.entries,
    targets,
    tips: [
      ...areaTips(scene),
      ...disableTips(scene),
      ...zoneTips(scene),
      ...(party.has('heal')
        ? [
            tip(
              'watch',
              `${party.casters('heal')} can bring someone back from 0 HP: smart foes spread damage less and go for the healer.`,
            ),
          ]
        : []),
      ...(party.has('counter') && foes.some(({ caster }) => caster)
        ? [
            tip(
              'do',
              'Enemy casters: bait the counterspell with a lesser spell first, or cast from more than 60 ft. away.',
            ),
          ]
        : []),
      ...downTips(pcs),
      ...(scene.foeCount === 1
        ? [tip('watch', `${foes[0]!.name} stands alone: flee, surrender, or one desperate trick?`)]
        : []),
      ...(targets.length > 0 && !isCrowd ? simpleTips(scene) : []),
    ],
    glossary: Object.fromEntries(
      pcs.flatMap(({ powers }) =>
        powers.filter(({ text }) => text).map(({ name, text }) => [name, text]),
      ),
    ),
  };
}

interface Scene extends PartyPowers {
  pcs: readonly PlanPc[];
  foes: readonly PlanFoe[];
  foeCount: number;
  simple: readonly PlanFoe[];
}

interface PartyPowers {
  entries: BattlePlanView['party'];
  has: (role: Role) => boolean;
  /** Names of those who can still do it. */
  casters: (role: Role) => string;
  powers: (role: Role) => PlanPower[];
  /** Names of what nobody has a slot for any more. */
  spent: (role: Role) => string[];
}

function partyPowers(pcs: readonly PlanPc[]): PartyPowers {
  const able = (role: Role) =>
    pcs.flatMap((pc) => {
      const powers = pc.down ? [] : pc.powers.filter((power) => canUse(pc, power, role));
      return powers.length > 0 ? [{ name: pc.name, powers }] : [];
    });
  const ORDER: readonly Role[] = ['area', 'disable', 'zone', 'heal', 'counter'];
  return {
    entries: ORDER.flatMap((role) => {
      const who = able(role).map(({ name, powers }) => `${name} (${namesOf(powers).join(', ')})`);
      return who.length > 0 ? [{ role, text: listed(who) }] : [];
    }),
    has: (role) => able(role).length > 0,
    casters: (role) => listed(able(role).map(({ name }) => name)),
    powers: (role) => able(role).flatMap(({ powers }) => powers),
    spent: (role) =>
      namesOf(
        pcs.flatMap((pc) =>
          pc.powers.filter((power) => power.roles.includes(role) && !canUse(pc, power, role)),
        ),
      ),
  };
}

const canUse = ({ slotsLeft }: PlanPc, { roles, level }: PlanPower, role: Role) =>
  roles.includes(role) && canCast(level, slotsLeft);

/** Cantrips, and what is no spell, can always be used. */
export const canCast = (level: number | null, slotsLeft: readonly number[]): boolean =>
  !level || slotsLeft.slice(level - 1).some((left) => left > 0);

const namesOf = (things: readonly { name: string }[]) => [
  ...new Set(things.map(({ name }) => name)),
];

/** One creature alone is spoken of as "it". */
const isOne = ([first, ...others]: readonly PlanFoe[]) => others.length === 0 && first?.count === 1;

function areaTips({ has, spent, powers, foes, foeCount, simple }: Scene): PlanTip[] {
  if (!has('area')) {
    const names = spent('area').join(', ');
    const text = `The party’s area spells are spent (${names}): foes can close ranks and gang up now.`;
    return names ? [tip('watch', text)] : [];
  }
  if (foeCount < 3) return [];
  const smart = foes.filter((foe) => !simple.includes(foe));
  const lead =
    smart.length > 0
      ? `Smart foes (${listed(namesOf(smart))}) spread out 20 ft. or more`
      : 'Spread the foes out';
  const spell = powers('area')[0]!.name;
  const spread = `${lead}: no lines in corridors, no crowd around a fallen ally. One ${spell} can catch all ${foeCount} at once.`;
  const charge = isOne(simple)
    ? 'is not clever: it charges'
    : 'are not clever: they bunch up and charge';
  const fair = `${listed(namesOf(simple))} ${charge}. Fair play, and a good moment for the party to shine.`;
  return [tip('do', spread), ...(simple.length > 0 ? [tip('watch', fair)] : [])];
}

function disableTips({ has, casters, powers, foes }: Scene): PlanTip[] {
  const [boss] = foes.toSorted(
    (a, b) =>
      Number(b.leader) - Number(a.leader) || (crToNumber(b.cr) ?? 0) - (crToNumber(a.cr) ?? 0),
  );
  if (!has('disable') || !boss) return [];
  const bonusOf = (save: string) => boss.saves[save.slice(0, 3).toLowerCase() as AbilityKey] ?? 0;
  const saves = [...new Set(powers('disable').flatMap(({ save }) => save || []))];
  const [weakest] = saves.toSorted((a, b) => bonusOf(a) - bonusOf(b));
  const text = [
    `Protect ${boss.name}: keep it behind cover or minions, out of sight of ${casters('disable')}; hit the caster to break concentration.`,
    boss.legendaryResist &&
      'It has Legendary Resistance: spend it on the first save-or-lose spell.',
    weakest && `Its weakest of those saves: ${weakest} (${formatModifier(bonusOf(weakest))}).`,
  ];
  return [tip('do', text.filter(Boolean).join(' '))];
}

function zoneTips({ has, powers, foes }: Scene): PlanTip[] {
  if (!has('zone')) return [];
  const names = namesOf(powers('zone')).join(', ');
  const free = foes.filter(({ ranged, flies }) => ranged || flies);
  const how = free.some(({ flies }) => flies) ? 'fly over or shoot' : 'shoot';
  return [
    tip(
      'avoid',
      `Choke points and narrow paths: ${names} turns them into a trap. Go around, wait it out, or fight from outside it.`,
    ),
    ...(free.length > 0
      ? [tip('do', `${listed(namesOf(free))} can ${how} from outside a zone: let them.`)]
      : []),
  ];
}

function downTips(pcs: readonly PlanPc[]): PlanTip[] {
  const down = pcs.filter((pc) => pc.down);
  if (down.length === 0) return [];
  return [
    ...down.map(({ name }) =>
      tip(
        'watch',
        `${name} is down. Most foes turn to whoever is still a threat; a cruel or clever foe may strike the body (a hit from within 5 feet is two failed death saves, one from further away is one).`,
      ),
    ),
    tip(
      'avoid',
      'Finishing off a downed character just because you can: do it only when it fits the foe and the story.',
    ),
  ];
}

function simpleTips({ simple }: Scene): PlanTip[] {
  if (simple.length === 0) return [];
  const hits =
    simple.length === 1
      ? 'it hits the nearest, or whoever hurt it last'
      : 'they hit the nearest, or whoever hurt them last';
  return [tip('watch', `${listed(namesOf(simple))}: no plan; ${hits}.`)];
}

const EASY_AC = 13;

function likelyTargets(pcs: readonly PlanPc[]): BattlePlanView['targets'] {
  const scored = pcs
    .filter(({ down }) => !down)
    .map((pc) => {
      const { name, ac, hp, maxHp, concentrating, powers } = pc;
      const can = (role: Role) => powers.some((power) => canUse(pc, power, role));
      const reasons = [
        concentrating &&
          ([3, 'concentrating on a spell (a hit forces a Constitution save)'] as const),
        can('heal') && ([2, 'the healer'] as const),
        can('area') && ([2, 'area spells left'] as const),
        can('disable') && ([1, 'can take a foe out of the fight'] as const),
        ac !== null && ac <= EASY_AC && ([1, `easy to hit (AC ${ac})`] as const),
        maxHp > 0 && hp <= maxHp / 2 && ([1, `hurt (${hp}/${maxHp} HP)`] as const),
      ].filter((reason) => reason !== false);
      const score = reasons.reduce((sum, [points]) => sum + points, 0);
      return { score, name, why: reasons.map(([, text]) => text) };
    });
  return scored
    .filter(({ score }) => score > 0)
    .sort((a, b) => b.score - a.score)
    .slice(0, 3)
    .map(({ name, why }) => ({ name, why }));
}
