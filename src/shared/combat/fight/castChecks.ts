import { counted } from '@shared/basics/counted';
import { listed } from '@shared/basics/listed';
import { shortened } from '@shared/basics/shortened';
import type { CombatantInfo } from './fightView';
import { resistancesLeft } from './legendaryResistance';
import { WITHDRAWN } from './reactions';
import type { RuleSource, SpellRules } from './spellRules';
import { sizeNow } from './splitting';
import type { Combatant } from './state';
import { HELPLESS, namedIn, SIZES } from './words';

/** What the rules say of a cast, before anything changes. */
export interface CheckLine {
  /** "red": it won't work; "yellow": it works with a catch; "green": good news, or what to roll. */
  level: 'red' | 'yellow' | 'green';
  text: string;
}

const red = (text: string): CheckLine => ({ level: 'red', text });
const yellow = (text: string): CheckLine => ({ level: 'yellow', text });
const green = (text: string): CheckLine => ({ level: 'green', text });

export interface CasterFacts {
  name: string;
  /** Names of its conditions, and of the effects on it. */
  conditions: readonly string[];
  effects: readonly string[];
  /** A slot or a daily use is left for this cast. */
  slotOk: boolean;
  /** What it has cast on this turn of its own. */
  turn: Combatant['cast'];
  concentrating: string | null;
}

export function casterChecks(
  rules: SpellRules,
  caster: CasterFacts,
  usesSlot: boolean,
): CheckLine[] {
  const { name, conditions, effects, slotOk, turn, concentrating } = caster;
  const lines: CheckLine[] = [];
  const helpless = conditions.find((condition) => HELPLESS.test(condition));
  if (helpless) lines.push(red(`${name} is ${helpless.toLowerCase()}: can’t cast.`));
  if (conditions.some((condition) => WITHDRAWN.test(condition))) {
    lines.push(red(`${name} is withdrawn in its shell: can’t cast.`));
  }
  const isSilenced =
    conditions.some((condition) => /silenced/i.test(condition)) ||
    effects.some((effect) => /^silence$/i.test(effect));
  if (rules.verbal && isSilenced) {
    lines.push(red(`${name} is in Silence and this spell has a Verbal component.`));
  }
  if (!slotOk) {
    lines.push(red(usesSlot ? 'No spell slot left at that level.' : 'No uses left today.'));
  }
  if (turn?.slot && usesSlot && rules.time !== 'reaction') {
    lines.push(red('Already cast a spell with a slot this turn: only one a turn (2024 rules).'));
  }
  if (rules.concentration && concentrating) {
    lines.push(yellow(`Ends ${name}’s concentration on ${concentrating}.`));
  }
  return lines;
}

/** Whom it can't reach from its slot. */
export function limitChecks({ targets: most }: SpellRules, ticked: number): CheckLine[] {
  if (!most || ticked <= most) return [];
  return [yellow(`At most ${counted(most, 'target')} at this level, and ${ticked} are ticked.`)];
}

export interface TargetFacts
  extends Pick<
    CombatantInfo,
    'creatureType' | 'size' | 'resist' | 'immune' | 'vuln' | 'condImmune' | 'magicResist' | 'traits'
  > {
  name: string;
  hp: number;
  /** Names. */
  conditions: readonly string[];
  /** Uses of Legendary Resistance. */
  legendaryLeft: number;
}

export function targetFacts(target: Combatant, info: CombatantInfo | undefined): TargetFacts {
  return {
    name: target.name,
    hp: target.hp,
    creatureType: info?.creatureType ?? '',
    size: sizeNow(target, info?.size),
    resist: info?.resist ?? '',
    immune: info?.immune ?? '',
    vuln: info?.vuln ?? '',
    condImmune: info?.condImmune ?? '',
    magicResist: info?.magicResist ?? false,
    traits: info?.traits ?? [],
    conditions: target.conditions.map(({ name }) => name),
    legendaryLeft: resistancesLeft(target, info),
  };
}

/** `rollText` says what to roll, or that nothing has to be rolled. */
export function targetChecks(
  rules: SpellRules,
  target: TargetFacts,
  rollText: string,
): CheckLine[] {
  const lines = [
    ...kindChecks(rules, target),
    ...immunityChecks(rules, target),
    ...hitPointChecks(rules, target),
    ...damageChecks(rules, target),
    ...conditionChecks(rules, target),
    ...traitChecks(rules, target),
  ];
  const isSaving = rules.save && !rules.attack;
  if (isSaving && target.magicResist) {
    lines.push(yellow('Magic Resistance: Advantage on the save.'));
  }
  if (isSaving && target.legendaryLeft > 0) {
    const left = `${target.legendaryLeft} left today`;
    lines.push(yellow(`Legendary Resistance: can choose to succeed (${left}).`));
  }
  const isRuledOut = lines.some(({ level }) => level === 'red');
  return isRuledOut ? lines : [green(rollText || 'Legal.'), ...lines];
}

/** Creature type and size. */
function kindChecks(rules: SpellRules, { name, creatureType, size }: TargetFacts): CheckLine[] {
  const lines: CheckLine[] = [];
  const isA = (type: string) => creatureType.toLowerCase().includes(type.toLowerCase());
  if (creatureType && rules.types.length > 0 && !rules.types.some(isA)) {
    lines.push(red(`Works only on ${rules.types.join(' or ')}; ${name} is ${creatureType}.`));
  }
  const spared = creatureType && rules.notTypes.find(isA);
  if (spared) lines.push(red(`No effect on ${spared}.`));

  const isSize = (known: string) => size.toLowerCase().startsWith(known.toLowerCase());
  const { maxSize, sizeAll } = rules;
  if (maxSize && SIZES.findIndex(isSize) > SIZES.indexOf(maxSize)) {
    const limit = `(${maxSize} or smaller)`;
    lines.push(
      sizeAll
        ? red(`${name} is too big ${limit}.`)
        : yellow(`${name} is too big for part of it ${limit}, e.g. the push.`),
    );
  }
  return lines;
}

/** Power words ask how many hit points are left. */
function hitPointChecks({ maxHp, kills, conditions }: SpellRules, { name, hp }: TargetFacts) {
  if (maxHp === null) return [];
  if (kills) return hp > maxHp ? [] : [yellow(`With ${maxHp} hit points or fewer, ${name} dies.`)];
  const missing = `More than ${maxHp} hit points: ${name} isn’t ${listed(conditions, 'or')}.`;
  return hp > maxHp ? [yellow(missing)] : [];
}

/** Whoever is immune to all that a spell does isn't worth it. */
function immunityChecks(rules: SpellRules, target: TargetFacts): CheckLine[] {
  const damage = rules.heal ? [] : rules.damage;
  const types = namedIn(target.immune, damage);
  const conditions = namedIn(target.condImmune, rules.conditions);
  const isAll =
    types.length === damage.length &&
    conditions.length === rules.conditions.length &&
    !rules.noReactions;
  const line = isAll ? red : yellow;
  return [
    ...(types.length > 0 ? [line(`Immune to ${types.join(' and ')} damage.`)] : []),
    ...(conditions.length > 0 ? [line(`Immune to ${conditions.join(' and ')}.`)] : []),
  ];
}

/**
 * The conditions that a target gets at once: none that it is immune to, or has too many hit points for, and
 * none where the spell doesn't work on it. Whoever casts it anyway ticks what it does.
 */
export function conditionsAtOnce(rules: SpellRules, target: TargetFacts): string[] {
  const { conditions, maybe, atOnce, maxHp } = rules;
  const { condImmune, hp } = target;
  if (atOnce === 'nothing' || (maxHp !== null && hp > maxHp)) return [];
  if (targetChecks(rules, target, '').some(({ level }) => level === 'red')) return [];
  const immune = namedIn(condImmune, conditions);
  return conditions.filter((name) => !maybe.includes(name) && !immune.includes(name));
}

function damageChecks({ heal, damage }: SpellRules, target: TargetFacts): CheckLine[] {
  if (heal) return [];
  const lines: CheckLine[] = [];
  const resisted = namedIn(target.resist, damage);
  const vulnerable = namedIn(target.vuln, damage);
  if (resisted.length > 0) lines.push(yellow(`Resists ${resisted.join(' and ')}: half damage.`));
  if (vulnerable.length > 0) {
    lines.push(green(`Vulnerable to ${vulnerable.join(' and ')}: double damage.`));
  }
  return lines;
}

function conditionChecks({ conditions }: SpellRules, target: TargetFacts): CheckLine[] {
  const present = target.conditions.map((name) => name.toLowerCase());
  const already = conditions
    .map((name) => name.toLowerCase())
    .filter((name) => present.includes(name));
  return already.length > 0 ? [yellow(`Already ${already.join(' and ')}.`)] : [];
}

/** The traits that answer a spell, in their own words. */
function traitChecks({ attack, save, halfOnSave }: SpellRules, { traits }: TargetFacts) {
  const isHarmless = !save || !halfOnSave;
  const answers: [trait: RegExp, isAsked: boolean, level: typeof red][] = [
    [/^greater magic resistance\b/i, !!attack || !!save, isHarmless ? red : yellow],
    // It answers Magic Missile, too, which rolls for nothing.
    [/^reflective carapace\b/i, attack === 'ranged' || (!attack && !save), yellow],
    [/^evasion\b/i, save === 'DEX' && halfOnSave, yellow],
  ];
  return traits.flatMap(({ name, text }) =>
    answers
      .filter(([trait, isAsked]) => isAsked && trait.test(name))
      .map(([, , line]) => line(`${name}: ${shortened(text, 200)}`)),
  );
}

/** What the game master must judge. */
export function castNotes(source: RuleSource, targetsKnown: boolean): string[] {
  return [
    'Range, line of sight and cover: you check.',
    ...(source === 'text'
      ? [
          'Rule fields read from the spell text: creature type, size and components may be missing. Fill its rule fields to check them.',
        ]
      : []),
    ...(targetsKnown
      ? []
      : ['A target without a stat block: type, size and defences not checked.']),
  ];
}
