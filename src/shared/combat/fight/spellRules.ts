import { listed } from '@shared/basics/listed';
import type { SpellDamage, SrdSpell } from '@shared/rulebooks/srd';
import { spellLevel } from '@shared/stats/abilityTexts';
import { DAMAGE_TYPES } from '@shared/stats/damageTypes';
import { damageInText, growth } from '@shared/stats/spellDice';
import { z } from 'zod';
import { TRIGGER_TEXTS } from './effects';
import { CONDITION_NAMES, fromWords } from './spellWords';
import { Effect, FIGHT_LIMITS } from './state';
import { ABILITIES6, durationRounds, SIZES } from './words';

/** What a fight must know of a spell when it is cast. */
export const SpellRules = z.object({
  /** 0 for a cantrip. */
  level: z.int().min(0).max(9),
  /** "other": longer than a turn. */
  time: z.enum(['action', 'bonus', 'reaction', 'other']),
  attack: z.enum(['', 'melee', 'ranged']),
  save: z.enum(['', ...ABILITIES6]),
  /** On a miss, too, if it makes an attack roll. */
  halfOnSave: z.boolean(),
  damage: z.array(z.string().max(20)).max(DAMAGE_TYPES.length),
  /** Each of these types comes with an amount of its own; else it is one of them. */
  together: z.boolean().default(false),
  heal: z.boolean(),
  /** After its attack roll, hit or miss, whoever is near makes the save against these types. */
  burst: z.array(z.string().max(20)).max(DAMAGE_TYPES.length).default([]),
  /**
   * "same": what is rolled is for all; "each": every target has its own, as rays and darts do; "eachKind":
   * of a type of its own, too; "shared": one sum is divided among them.
   */
  amounts: z.enum(['same', 'each', 'eachKind', 'shared']).default('same'),
  /** Its caster can heal a target instead, with an amount of its own. */
  mercy: z.boolean().default(false),
  /** While it lasts, its caster can do the same again on later turns, without a slot. */
  repeats: z.boolean().default(false),
  /** Its caster regains half of the damage. */
  drains: z.boolean().default(false),
  /** What comes as it is cast. "rolls": its damage comes later; "nothing": all of it does. */
  atOnce: z.enum(['all', 'rolls', 'nothing']).default('all'),
  /** What a hit or a failed save leaves behind. */
  conditions: z.array(z.string().max(60)).max(6),
  /** Those of them that come only with a further failed save, or if the caster chooses them. */
  maybe: z.array(z.string().max(60)).max(6).default([]),
  /** Those that last until the end of a turn, whatever the spell's duration. */
  brief: z.array(z.string().max(60)).max(6).default([]),
  /** Like Haste, it lies on its target for as long as it lasts, though it deals damage at once. */
  lingers: z.boolean().default(false),
  /** They last until the caster's next turn starts or ends, else until their bearer's own ends. */
  untilCasters: z.enum(['', 'start', 'end']).default(''),
  /** It works only on these; empty: on all. */
  types: z.array(z.string().max(30)).max(14),
  notTypes: z.array(z.string().max(30)).max(14),
  maxSize: z.enum(['', ...SIZES]),
  /** Larger creatures aren't affected at all; else only a part of the spell fails on them. */
  sizeAll: z.boolean(),
  /** Its conditions come only with so many hit points or fewer. */
  maxHp: z.int().min(1).max(FIGHT_LIMITS.hp).nullable().default(null),
  /** With so few, the target dies instead of taking damage. */
  kills: z.boolean().default(false),
  /** At most so many; 0: only the caster; nothing: whoever is in its area. */
  targets: z.int().min(0).max(FIGHT_LIMITS.combatants).nullable().default(null),
  /** How many more for each slot level above its own. */
  moreTargets: z.int().min(0).max(9).default(0),
  /** It is meant for the caster's own side. */
  friends: z.boolean().default(false),
  /** It is for the dead. */
  raises: z.boolean().default(false),
  verbal: z.boolean(),
  somatic: z.boolean(),
  material: z.boolean(),
  concentration: z.boolean(),
  /** How long its conditions last; nothing: until they are removed. */
  rounds: z.int().min(1).max(FIGHT_LIMITS.rounds).nullable(),
  /** Slots that make it last longer, the lowest first; some need no concentration, either. */
  longer: z
    .array(
      z.object({
        from: z.int().min(1).max(9),
        rounds: z.int().min(1).max(FIGHT_LIMITS.rounds).nullable(),
        concentration: z.boolean().optional(),
      }),
    )
    .max(9)
    .default([]),
  noReactions: z.boolean(),
  /** Whoever failed the save makes it again as each of its turns ends. */
  again: z.boolean().default(false),
  /** With this ability, where the first save was another or none. */
  againSave: z.enum(['', ...ABILITIES6]).default(''),
  /** "if it can't see the caster" */
  againIf: z.string().max(100).default(''),
  /** It takes three successes to be free; after three failures no more saves follow. */
  three: z.boolean().default(false),
  /** Damage lets it make the save again, too. */
  hurtSave: z.boolean().default(false),
  /** The conditions that any damage ends. */
  hurtEnds: z.array(z.string().max(60)).max(6).default([]),
  /**
   * Damage that comes later, of its own types: as each turn of its target or of its caster starts, once as the
   * next one ends, or with each save that fails by then.
   */
  harm: z
    .object({
      when: z.enum(['start', 'casters', 'once', 'failure']),
      dice: z.string().max(20),
      more: z.string().max(20).optional(),
    })
    .nullable()
    .default(null),
  /** The later saves come as its turns start, not as they end. */
  againFirst: z.boolean().default(false),
  /** The conditions that it takes away. */
  cures: z.array(z.string().max(60)).max(6).default([]),
  /** The condition that the end of the spell leaves for a turn. */
  leaves: z.string().max(60).default(''),
  /** It stays on the field: when whoever is there makes the save and takes the damage. */
  field: z.enum(['', ...Effect.shape.trigger.options]).default(''),
  /** Only those who are there as it is cast make a save. */
  laterWithoutSave: z.boolean().default(false),
  /** What it adds to the armour class of whoever it lies on. */
  ac: z.int().min(-20).max(20).default(0),
  /** From what their armour class counts without armour, in place of 10, as with Mage Armor. */
  acFrom: z.int().min(10).max(30).nullable().default(null),
  /** What it is at least, as with Barkskin. */
  acLeast: z.int().min(1).max(30).nullable().default(null),
  /** Damage types that it halves for them; "all": any. */
  resists: z.array(z.string().max(20)).max(14).default([]),
  /** Only one of them, which is chosen as it is cast. */
  resistsOne: z.boolean().default(false),
  /** Its caster takes the same damage as whoever it lies on. */
  shares: z.boolean().default(false),
  /** Once, it leaves them at 1 hit point in place of 0. */
  wards: z.boolean().default(false),
  /** What each of their turns starts with: temporary hit points by its caster's ability, or 1 hit point. */
  gives: z.enum(['', 'tempHp', 'hp', 'hpAtZero']).default(''),
  /** It gives temporary hit points at once, that last, or fade with it; "both": it ends with them, too. */
  tempHp: z.enum(['', 'lasts', 'fades', 'both']).default(''),
  /** What else matters when it is cast. */
  mind: z.string().max(300).default(''),
  /** When a reaction spell is cast. */
  trigger: z.string().max(300),
});
export type SpellRules = z.infer<typeof SpellRules>;

/** The campaign's own, by the spell's name in lower case. */
export type OwnSpellRules = Readonly<Record<string, SpellRules>>;

export type RuleSource = 'yours' | 'srd' | 'text';

export const ruleKey = (spellName: string) => spellName.trim().toLowerCase();

export interface KnownSpellRules {
  rules: SpellRules;
  /** "srd": the rules' lists, to which rule books belong. */
  source: RuleSource;
  /** The same in words; a rule book has its name. */
  from: string;
}

/** The game master's own rules of a spell win, then those of the rules, then what its text says. */
export function spellRulesFor(
  name: string,
  text: string,
  own: OwnSpellRules,
  spells: readonly SrdSpell[],
): KnownSpellRules {
  const key = ruleKey(name);
  const yours = Object.hasOwn(own, key) ? SpellRules.safeParse(own[key]).data : undefined;
  if (yours) return { rules: yours, source: 'yours', from: 'your rule fields' };
  const spell = spells.find((one) => one.name.toLowerCase() === key);
  if (spell) {
    return { rules: srdSpellRules(spell), source: 'srd', from: spell.source ?? 'the rules' };
  }
  return { rules: textSpellRules(text), source: 'text', from: 'read from the spell text' };
}

export function srdSpellRules(spell: SrdSpell): SpellRules {
  const { desc, components, damage, burst = [], fight = fromWords(desc) } = spell;
  return {
    ...NO_RULES,
    level: spell.level,
    time: timeIn(spell.time),
    attack: spell.attack,
    save: abilityIn(spell.save),
    damage: typesOf(damage),
    together: damage.length > 1,
    burst: typesOf(burst),
    amounts: spell.shots ? 'each' : 'same',
    heal: !!spell.healing,
    verbal: components.includes('V'),
    somatic: components.includes('S'),
    material: components.includes('M'),
    concentration: spell.concentration,
    rounds: lasting(spell.duration),
    trigger: spell.trigger.slice(0, 300),
    ...fight,
  };
}

const typesOf = (damage: readonly SpellDamage[]) =>
  [...new Set(damage.flatMap(({ types }) => types))].map((type) => type.toLowerCase());

/** What a spell is that does nothing in a fight. */
const NO_RULES = SpellRules.parse({
  level: 0,
  time: 'action',
  attack: '',
  save: '',
  halfOnSave: false,
  damage: [],
  heal: false,
  conditions: [],
  types: [],
  notTypes: [],
  maxSize: '',
  sizeAll: false,
  verbal: false,
  somatic: false,
  material: false,
  concentration: false,
  rounds: null,
  noReactions: false,
  trigger: '',
});

const HEALS = /\bregains?\b[^.]*hit points/i;

function timeIn(text: string): SpellRules['time'] {
  if (/bonus/i.test(text)) return 'bonus';
  if (/reaction/i.test(text)) return 'reaction';
  return /\baction\b/i.test(text) ? 'action' : 'other';
}

function attackIn(text: string): SpellRules['attack'] {
  if (/melee (spell attack|attack roll)/i.test(text)) return 'melee';
  return /spell attack|attack roll/i.test(text) ? 'ranged' : '';
}

function abilityIn(word: string): SpellRules['save'] {
  return ABILITIES6.find((ability) => ability === word.slice(0, 3).toUpperCase()) ?? '';
}

/** What holds for a spell from a slot of that level. */
export function rulesAtSlot(rules: SpellRules, level: number): SpellRules {
  const more = rules.moreTargets * growth(rules.level, level);
  const targets = rules.targets === null ? null : rules.targets + more;
  const longer = rules.longer.filter(({ from }) => from <= level).at(-1);
  if (!longer) return { ...rules, targets };
  const { rounds, concentration = rules.concentration } = longer;
  return { ...rules, targets, rounds, concentration };
}

/** How long somebody has a condition from the spell; null until it is removed. */
export function conditionRounds({ rounds, brief }: SpellRules, name: string): number | null {
  // Whoever is Prone stands up.
  if (name === 'Prone') return null;
  return brief.includes(name) ? 1 : rounds;
}

/** Longer than a fight can count: until it is removed. */
function lasting(duration: string): number | null {
  const rounds = durationRounds(duration);
  return rounds && rounds <= FIGHT_LIMITS.rounds ? rounds : null;
}

/** The rules of a spell that only a character sheet knows. */
export function textSpellRules(text: string): SpellRules {
  const words = fromWords(text);
  const components = /(?:^|[·,(]\s*)([VSM](?:,\s*[SM])*)\s*(?=[·,.)(]|$)/.exec(text)?.[1] ?? '';
  const [, save = ''] =
    /\b((?:Str|Dex|Con|Int|Wis|Cha)[a-z]*)\.?\s+sav(?:ing throw|e)\b/i.exec(text) ?? [];
  const damage = [...text.matchAll(new RegExp(`\\b(${DAMAGE_TYPES.join('|')}) damage`, 'gi'))];
  const [time = 'other'] = /bonus action|reaction|action/i.exec(text) ?? [];
  const [duration = ''] = /\d+\s*(?:rounds?|minutes?|hours?|days?)\b/i.exec(text) ?? [];
  const bare = CONDITION_NAMES.filter((name) => new RegExp(`\\b${name}\\b`).test(text));
  return {
    ...NO_RULES,
    level: spellLevel(text) ?? 0,
    time: timeIn(time),
    attack: attackIn(text),
    save: abilityIn(save),
    damage: [...new Set(damage.map(([, type]) => type!.toLowerCase()))],
    together: damageInText(text).length > 1,
    heal: HEALS.test(text) && !/\bdamage\b/i.test(text),
    verbal: components.includes('V'),
    somatic: components.includes('S'),
    material: components.includes('M'),
    concentration: /\bconcentration\b/i.test(text),
    rounds: lasting(duration),
    trigger: '',
    ...words,
    conditions: words.conditions.length > 0 ? words.conditions : bare.slice(0, 6),
  };
}

export const ABILITY_FULL_NAMES: Record<(typeof ABILITIES6)[number], string> = {
  STR: 'Strength',
  DEX: 'Dexterity',
  CON: 'Constitution',
  INT: 'Intelligence',
  WIS: 'Wisdom',
  CHA: 'Charisma',
};
export const TIME_LABELS: Record<SpellRules['time'], string> = {
  action: 'Action',
  bonus: 'Bonus Action',
  reaction: 'Reaction',
  other: 'Longer',
};

/** "Level 3 · Action · Dexterity save (half on a success) · fire damage · V, S, M" */
export function spellRulesSummary(rules: SpellRules): string {
  const { level, attack, save, damage, types, notTypes, maxSize, verbal, somatic, material } =
    rules;
  const components = [verbal && 'V', somatic && 'S', material && 'M'].filter(Boolean);
  return [
    level === 0 ? 'Cantrip' : `Level ${level}`,
    TIME_LABELS[rules.time],
    attack && `${attack} spell attack`,
    save && `${ABILITY_FULL_NAMES[save]} save${rules.halfOnSave ? ' (half on a success)' : ''}`,
    rules.heal
      ? 'healing'
      : damage.length > 0 && `${listed(damage, rules.together ? 'and' : 'or')} damage`,
    rules.burst.length > 0 && `then ${listed(rules.burst, 'and')} damage to all who are near`,
    rules.conditions.join(', '),
    rules.field &&
      rules.field !== 'always' &&
      `${rules.atOnce === 'nothing' ? 'only' : 'again'} ${TRIGGER_TEXTS[rules.field]}`,
    types.length > 0 && `only ${types.join(' or ')}`,
    notTypes.length > 0 && `not ${notTypes.join(' or ')}`,
    maxSize && `${maxSize} or smaller${rules.sizeAll ? '' : ' (part)'}`,
    components.join(', '),
    rules.concentration && 'Concentration',
    rules.noReactions && 'no reactions after a hit',
  ]
    .filter(Boolean)
    .join(' · ');
}
