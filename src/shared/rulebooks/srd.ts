import type { SpellRules } from '@shared/combat/fight/spellRules';
import type { RulesEntry } from '@shared/reference/rulesEntry';
import type { AbilityKind } from '@shared/store/cardTypes';
import type { StatBlock } from '@shared/store/statBlock';
import { z } from 'zod';

/** The names under which cards, lists and credits know the rules that the program carries. */
export const SRD_SOURCE = 'SRD 5.2';
/** What a game master reads in place of that name. */
export const THE_RULES = 'The rules';
export const SRD_LICENSE = 'CC-BY-4.0';

export interface SrdWeapon {
  key: string;
  name: string;
  /** "1d8"; the Blowgun's is a flat "1". */
  dice: string;
  type: 'Bludgeoning' | 'Piercing' | 'Slashing';
  simple: boolean;
  /** "80/320 ft." for what is shot or thrown, else "". */
  range: string;
  properties: string[];
}

/** What a spell rolls. */
export interface SpellRoll {
  /** "8d6", "10d6 + 40", "20" */
  dice: string;
  /** What each slot level above the spell's own adds; to a cantrip, each of the levels 5, 11 and 17. */
  more?: string;
  /** The caster's spellcasting modifier is added. */
  modifier?: boolean;
}

/** Damage of one kind. */
export interface SpellDamage extends SpellRoll {
  /** "Fire". Of several it is one, which the caster chooses; none: a book doesn't say. */
  types: string[];
}

export interface SrdSpell {
  key: string;
  name: string;
  /** 0 for a cantrip. */
  level: number;
  school: string;
  /** "action", "bonus-action", "reaction", "10minutes" */
  time: string;
  range: string;
  attack: '' | 'melee' | 'ranged';
  /** "Dexterity", or "" without a saving throw. */
  save: string;
  /** What one hit or one failed save deals: Flame Strike has two parts. */
  damage: SpellDamage[];
  /** After its attack roll, hit or miss, the save is against this. */
  burst?: SpellDamage[];
  healing?: SpellRoll;
  /** So many rays or darts, each with a roll or damage of its own; one more where others deal more damage. */
  shots?: number;
  concentration: boolean;
  duration: string;
  ritual: boolean;
  classes: string[];
  /** "V, S, M" */
  components: string;
  /** What M stands for. */
  material?: string;
  desc: string;
  higher: string;
  /** When a reaction spell can be cast, else "". */
  trigger: string;
  /** What else a fight must know of it. Without, its words are read: they are a book's. */
  fight?: Partial<SpellRules>;
  /** The rule book it comes from; none for the rules' own. */
  source?: string;
}

/** The level of a spell: "Cantrip", "Level 3". */
export const levelWords = (level: number): string => (level === 0 ? 'Cantrip' : `Level ${level}`);

export interface SrdAction {
  name: string;
  kind: AbilityKind;
  desc: string;
  /** For the chat of a virtual tabletop. */
  macro: string;
}

export interface SrdMonster {
  key: string;
  name: string;
  statblock: StatBlock;
  actions: SrdAction[];
}

export interface SrdItem {
  key: string;
  name: string;
  category: string;
  /** "" for plain gear. */
  rarity: string;
  magic: boolean;
  attunement: boolean;
  desc: string;
  /** In gp. */
  cost?: number;
  /** In pounds. */
  weight?: number;
  /** The rule book it comes from; none for the rules' own. */
  book?: string;
}

/** Weapons and spells, for building what a character can do. */
export interface SrdAttacks {
  attribution: string;
  weapons: readonly SrdWeapon[];
  spells: readonly SrdSpell[];
}

/** What a rule book's creature has more than one of the rules. */
interface FromBook {
  book?: string;
  /** It has a name and little else: no AC, hit points or actions. */
  bare?: boolean;
}

/** One creature found by a search. */
export interface MonsterSummary extends FromBook {
  key: string;
  name: string;
  /** "Large aberration" */
  kind: string;
  cr: string;
  ac: string;
  hp: string;
}

/** The chapters of the rules, in order, then those of the books. */
export interface RulesTexts {
  source: string;
  license: string;
  attribution: string;
  entries: readonly RulesEntry[];
}

export const MOVES = ['fly', 'swim', 'climb', 'burrow'] as const;
export type Move = (typeof MOVES)[number];

/** One creature in the list of all. */
export interface MonsterRow extends FromBook {
  key: string;
  name: string;
  size: string;
  type: string;
  alignment: string;
  cr: string;
  /** 0.5 for "1/2"; 0 when it doesn't read. */
  crNum: number;
  ac: number;
  hp: number;
  moves: Move[];
  legendary: boolean;
  speed: string;
  senses: string;
  /** Names only. */
  actions: string[];
}

/** One creature in full. */
export interface MonsterView {
  key: string;
  name: string;
  statblock: StatBlock;
  actions: { name: string; kind: AbilityKind; desc: string }[];
  book: string | null;
  bare: boolean;
  description: string;
}

export const SrdFilters = z.object({
  query: z.string().max(200),
  kind: z.enum(['monsters', 'items', 'both']),
  /** Bounds of the challenge rating, both ends included. */
  crMin: z.number().optional(),
  crMax: z.number().optional(),
  /** With entries that have a name and little else. */
  bare: z.boolean().optional(),
  /** false: only what the rules themselves hold. */
  books: z.boolean().optional(),
  /** Only what this rule book of the campaign holds. */
  book: z.string().max(200).optional(),
});
export type SrdFilters = z.infer<typeof SrdFilters>;

export interface SrdSearchAnswer {
  /** The first matches, in the order of the lists. */
  monsters: MonsterSummary[];
  items: Pick<SrdItem, 'key' | 'name' | 'category' | 'rarity' | 'magic'>[];
  totalMonsters: number;
  totalItems: number;
  attribution: string;
}
