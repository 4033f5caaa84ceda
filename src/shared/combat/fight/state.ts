import { z } from 'zod';
import type { LimitedUse } from './creatureTexts';
import type { LastStand } from './lastStand';
import { ABILITIES6 } from './words';

/* A fight as it is stored. What older fights lack is filled in when they are read. */

export const FIGHT_LIMITS = {
  combatants: 200,
  conditions: 30,
  conditionName: 60,
  effects: 100,
  logLines: 1_000,
  logLine: 500,
  hp: 100_000,
  /** Of everything that is counted in a fight. */
  tally: 1_000,
  /** Longer durations hold until they are removed. */
  rounds: 100_000,
} as const;

const Id = z.string().max(80);
const Count = z.int().min(0).max(FIGHT_LIMITS.tally).default(0);
const Hp = z.int().min(0).max(FIGHT_LIMITS.hp);
const Marks = z.int().min(0).max(3).default(0);
const Flag = z.boolean().default(false);
/** Nothing: until it is removed. */
const Rounds = z.int().min(1).max(FIGHT_LIMITS.rounds).nullable().default(null);

export const Condition = z.object({
  name: z.string().min(1).max(FIGHT_LIMITS.conditionName),
  rounds: Rounds,
  /** "<caster id>:<spell>", when it ends with somebody's concentration. */
  src: z.string().max(300).optional(),
  /** The spell is over once nobody has this from it any more. */
  holds: z.boolean().optional(),
  /** The round in which it came during its bearer's own turn: that turn doesn't count. */
  since: z.int().min(1).max(10_000).optional(),
  /** It lasts until the next turn of somebody else starts or ends, as that of its caster. */
  until: z
    .object({
      id: Id,
      at: z.enum(['start', 'end']),
      since: z.int().min(1).max(10_000).optional(),
    })
    .optional(),
  /** Any damage ends it. */
  hurtEnds: z.boolean().optional(),
  /** What a spell adds to its bearer's armour class, what that counts from, and what it is at least. */
  ac: z.int().min(-20).max(20).optional(),
  acFrom: z.int().min(10).max(30).optional(),
  acLeast: z.int().min(1).max(30).optional(),
  /** Damage types that a spell halves for its bearer; "all": any. */
  resists: z.array(z.string().max(20)).max(14).optional(),
  /** The caster takes the same damage as its bearer, as with Warding Bond. */
  sharedWith: Id.optional(),
  /** Once, it leaves its bearer at 1 hit point in place of 0. */
  wards: z.boolean().optional(),
  /** Its bearer's temporary hit points go with it; "both": it goes with them, too, as Polymorph does. */
  tempHp: z.enum(['fades', 'both']).optional(),
  /** What each turn of its bearer starts with, and the last round in which it did. */
  gives: z
    .object({
      what: z.enum(['tempHp', 'hp', 'hpAtZero']),
      amount: z.int().min(0).max(1_000),
      last: z.int().min(1).max(10_000).optional(),
    })
    .optional(),
  /** The condition that its end leaves behind for a turn, as Haste does. */
  leaves: z.string().max(60).optional(),
  /** "2d4 acid": what its bearer takes on its turns. `last`: only as the next one ends. */
  harm: z
    .object({
      damage: z.string().max(100),
      at: z.enum(['start', 'end']),
      /** On the turns of somebody else, such as whoever has swallowed it. */
      of: Id.optional(),
      /** "Pit Fiend’s Bite", where the condition's own name doesn't say what deals it. */
      by: z.string().max(250).optional(),
      last: z.boolean().optional(),
      due: Flag,
    })
    .optional(),
  /** The save that its bearer makes anew as each of its turns ends. `due`: it hasn't been rolled yet. */
  again: z
    .object({
      /** As they start, where it is so. */
      at: z.literal('start').optional(),
      /** "4d10 psychic": what a failure costs. */
      damage: z.string().max(100).optional(),
      spell: z.string().max(200),
      save: z.enum(ABILITIES6),
      dc: z.int().min(1).max(99).nullable(),
      due: Flag,
      /** When it comes only then: "if it can’t see the caster" */
      onlyIf: z.string().max(100).optional(),
      /** It takes three successes to be free, or three failures for the worst. */
      three: z.object({ made: Marks, failed: Marks }).optional(),
      /** Damage asks for it: as the ends of turns do, too, or nothing else does. */
      hurt: z.enum(['too', 'only']).optional(),
      /** What a failure turns it into, as Sleep does, and for how long. Without, it goes on as it is. */
      worse: z
        .array(
          z.object({
            name: z.string().min(1).max(60),
            rounds: Rounds,
            hurtEnds: z.boolean().optional(),
          }),
        )
        .max(6)
        .optional(),
    })
    .optional(),
});
export type Condition = z.infer<typeof Condition>;

export const Tally = z.object({
  /** Damage taken and healing received in this round. */
  dmg: Count,
  heal: Count,
  /** The reaction is used. */
  r: Flag,
  /** It is concentrating. */
  c: Flag,
});
export type Tally = z.infer<typeof Tally>;

export const Combatant = z.object({
  id: Id,
  /** The card it was made from. */
  entityId: Id.nullable().default(null),
  name: z.string().min(1).max(200),
  side: z.enum(['party', 'foe', 'ally']),
  /** A character's companion: it has the hit points of its card, before and after the fight, too. */
  companion: Flag,
  hp: Hp,
  /** 0: unknown. */
  maxHp: Hp,
  tempHp: Hp.default(0),
  ac: z.string().max(20).default(''),
  conditions: z.array(Condition).max(FIGHT_LIMITS.conditions).default([]),
  /** Of a character: the conditions on its sheet, as the fight last knew them. */
  noted: z.string().optional(),
  notes: z.string().max(20_000).default(''),
  /** Out of the fight, and how. */
  out: z.enum(['down', 'fled', 'surrendered']).nullable().default(null),
  /** By round number. */
  rounds: z.record(z.string(), Tally).default({}),
  /** It fights in its lair. */
  inLair: Flag,
  /** Since its own turn last began. */
  legendaryUsed: Count,
  /** Uses spent, by the key of a limited ability. */
  used: z.record(z.string(), Count).default({}),
  /** Duplicates of Mirror Image that are left. */
  mirror: z.int().min(0).max(3).nullable().default(null),
  displacement: z.enum(['on', 'off']).nullable().default(null),
  death: z.object({ s: Marks, f: Marks }).default({ s: 0, f: 0 }),
  /** At 0 hit points, and safe. */
  stable: Flag,
  /** At 0 hit points and not down yet, for one of its traits. */
  lastStand: z
    .object({
      trait: z.string().max(120),
      /** Of the Constitution save that decides. Without one, its next turn does. */
      dc: z.int().min(1).max(FIGHT_LIMITS.hp).nullable(),
      /** The hit points that it stands up with; 0 when it can't. */
      hp: Hp,
      /** It is to be decided now. */
      due: Flag,
    })
    .nullable()
    .default(null),
  /** Took damage that keeps it from regenerating: on its next turn, or on this one. */
  seared: z.enum(['next', 'now']).nullable().default(null),
  /** Sizes lost by splitting. */
  shrink: z.int().min(0).max(5).default(0),
  /** The spell it concentrates on. */
  conc: z.string().max(200).nullable().default(null),
  /** At which level that was cast. */
  concLevel: z.int().min(0).max(9).nullable().default(null),
  /** The difficulty classes of the saves that it owes to keep concentrating. */
  owes: z.array(z.int().min(1).max(30)).max(20).default([]),
  /** The effects that strike it where it is now, until it is said what came of them. */
  strikes: z.array(Id).max(FIGHT_LIMITS.effects).default([]),
  /** What has struck it in this turn, whosever that is: once is enough. */
  struck: z
    .object({
      turn: z.string().max(100),
      by: z.array(z.string().max(250)).max(FIGHT_LIMITS.effects),
    })
    .nullable()
    .default(null),
  /** The auras that can't harm it any more: it made the save. */
  safeFrom: z.array(z.string().max(250)).max(FIGHT_LIMITS.combatants).default([]),
  /** The last round in which its turn has ended. */
  ended: z.int().min(0).max(10_000).default(0),
  /** What it cast on its turn of that round. */
  cast: z
    .object({ round: z.int().min(1).max(10_000), bonus: z.boolean(), slot: z.boolean() })
    .nullable()
    .default(null),
});
export type Combatant = z.infer<typeof Combatant>;

export const Effect = z.object({
  id: Id,
  name: z.string().min(1).max(100),
  /** "some": only those in `ids`. */
  scope: z.enum(['all', 'some']),
  ids: z.array(Id).max(FIGHT_LIMITS.combatants).default([]),
  save: z.enum(ABILITIES6).nullable().default(null),
  dc: z.int().min(1).max(40).nullable().default(null),
  damage: z.string().max(100).default(''),
  onSave: z.string().max(100).default(''),
  /** What a failure leaves behind. */
  conditions: z
    .array(z.object({ name: Condition.shape.name, rounds: Rounds }))
    .max(6)
    .default([]),
  trigger: z.enum(['start', 'end', 'enter', 'stay', 'cast', 'move', 'always']),
  rounds: z.int().min(1).max(1_000).nullable().default(null),
  /** By whose turns its rounds are counted; the one in which it came doesn't count. */
  turnsOf: Id.nullable().default(null),
  since: z.int().min(1).max(10_000).optional(),
  source: z.string().max(100).default(''),
  /** Whose concentration it ends with. */
  heldBy: Id.nullable().default(null),
  note: z.string().max(500).default(''),
});
export type Effect = z.infer<typeof Effect>;

export const CombatState = z.object({
  round: z.int().min(1).max(10_000),
  /** The last round that has begun, when a turn was taken back since. */
  begun: z.int().min(1).max(10_000).optional(),
  /** Whose turn it is, counted in `combatants`. */
  turn: z.int().min(0).max(1_000),
  /** In the order of their turns. */
  combatants: z.array(Combatant).max(FIGHT_LIMITS.combatants),
  /** Oldest line first. */
  log: z.array(z.string().max(FIGHT_LIMITS.logLine)).max(FIGHT_LIMITS.logLines),
  effects: z.array(Effect).max(FIGHT_LIMITS.effects).default([]),
});
export type CombatState = z.infer<typeof CombatState>;

/** What decides how damage ends on a creature, from its card. */
export interface Defences {
  resist: string;
  immune: string;
  vuln: string;
  /** Damage types that heal it, as a golem's Acid Absorption tells. */
  absorbs?: readonly string[];
  /** Its reaction comes back with every turn, whoever's that is. */
  isReactive?: boolean;
  /** Damage types that split it; empty when it splits in other ways only. */
  split?: readonly string[];
  splitOnBloodied?: boolean;
  lastStand?: LastStand;
  limited?: readonly LimitedUse[];
  size: string;
}
export type DefencesOf = (combatant: Combatant) => Defences | undefined;

export const newCombatant = (fields: z.input<typeof Combatant>): Combatant =>
  Combatant.parse(fields);

/** Adds lines to the fight's log, which keeps the newest. */
export function withLines(state: CombatState, ...lines: string[]): CombatState {
  const told = lines.map((line) =>
    line.length > FIGHT_LIMITS.logLine ? `${line.slice(0, FIGHT_LIMITS.logLine - 1)}…` : line,
  );
  return { ...state, log: [...state.log, ...told].slice(-FIGHT_LIMITS.logLines) };
}

/** Changes one combatant; the others, and a fight without it, stay the same objects. */
export function withCombatant(
  state: CombatState,
  id: string,
  change: (combatant: Combatant) => Combatant,
): CombatState {
  if (!state.combatants.some((combatant) => combatant.id === id)) return state;
  const combatants = state.combatants.map((one) => (one.id === id ? change(one) : one));
  return { ...state, combatants };
}

/** Something that lasts for so many turns of somebody, and begins now. */
export function cameNow<T extends object>(
  state: CombatState,
  id: string,
  thing: T,
): T & { since?: number } {
  return isTurnOf(state, id) ? { ...thing, since: state.round } : thing;
}

const isTurnOf = ({ combatants, turn }: CombatState, id: string) => combatants[turn]?.id === id;

const NO_TALLY: Tally = { dmg: 0, heal: 0, r: false, c: false };

export function tallyOf({ rounds }: Combatant, round: number): Tally {
  return rounds[round] ?? NO_TALLY;
}

/** Damage and healing are added to what the round holds; counts stop at their bound. */
export function withTally(one: Combatant, round: number, more: Partial<Tally>): Combatant {
  const tally = tallyOf(one, round);
  const added = (count: number, plus = 0) => Math.min(FIGHT_LIMITS.tally, count + plus);
  const next = {
    ...tally,
    ...more,
    dmg: added(tally.dmg, more.dmg),
    heal: added(tally.heal, more.heal),
  };
  return { ...one, rounds: { ...one.rounds, [round]: next } };
}

/** A reaction comes back as one's own turn begins: until then, that of the last round counts, too. */
export function hasReacted(state: CombatState, one: Combatant): boolean {
  const { round } = state;
  const hasHadTurn = one.ended >= round || isTurnOf(state, one.id);
  return tallyOf(one, round).r || (!hasHadTurn && tallyOf(one, round - 1).r);
}

/** Either mark says so: the condition, or the tick of this round. */
export function isConcentrating(one: Combatant, round: number): boolean {
  return one.conditions.some(({ name }) => name === 'Concentrating') || tallyOf(one, round).c;
}
