import { escapeRegExp } from '@shared/basics/escapeRegExp';
import { pactLeft, slotsLeft } from '@shared/stats/spellSlots';
import { targetChecks, targetFacts } from './castChecks';
import { bareName } from './creatureTexts';
import type { CombatantInfo } from './fightView';
import { isBloodied } from './hints';
import { hitsIn } from './hitsInText';
import { isSpent } from './limitedUses';
import type { SpellRules } from './spellRules';
import type { Combatant, CombatState } from './state';
import { HELPLESS } from './words';

/* What a combatant is likely to do with its turn, read from the texts of its card. */

type Action = CombatantInfo['actions'][number];
export type ActionGroup = 'combat' | 'situational' | 'other';
export const ACTION_GROUP_LABELS: Record<ActionGroup, string> = {
  combat: 'Combat',
  situational: 'Situational',
  other: 'Out of combat',
};
type Cards = Readonly<Record<string, CombatantInfo>>;
type RulesOf = (name: string, text: string) => SpellRules;

const COMBAT_WORDS =
  /attack roll|to hit|saving throw|\bsave\b|\bdamage\b|multiattack|\bsummon|\bconjure/i;
const SITUATIONAL_WORDS =
  /\breaction\b|withdraw|emerge|\bdodge\b|\bdisengage\b|\bdash\b|regain|heal|temporary hit points|sorcery points|\bconvert\b|spell slots?/i;
const DISABLING = /paralyzed|stunned|incapacitated|restrained|unconscious|petrified/i;
const CONDITION_WORDS =
  /paralyzed|stunned|incapacitated|restrained|unconscious|petrified|frightened|charmed|blinded|grappled|poisoned|prone|deafened/i;
const AREA = /\b(?:radius|sphere|cone|cube|line|cylinder|emanation)\b/i;
const NO_ANSWER = /can['’]?t take reactions|disadvantage on/i;
const ESCAPES = /withdraw|dodge|disengage|heal|regain|temporary hit points|shield|misty step/i;
const COUNTS: Readonly<Record<string, number>> = { two: 2, three: 3, four: 4, five: 5 };

const wordsOf = ({ name, full }: Action) => `${name}. ${full}`;

function actionGroup(action: Action, rules: SpellRules | undefined, chosen: unknown): ActionGroup {
  if (chosen === 'combat' || chosen === 'situational' || chosen === 'other') return chosen;
  if (action.kind === 'REACTION') return 'situational';
  if (action.kind === 'LEGENDARY_ACTION') return 'combat';
  if (rules) {
    const { time, heal, attack, save, damage, conditions } = rules;
    if (time === 'reaction' || heal) return 'situational';
    if (time === 'other') return 'other';
    const hurts = attack || save || damage.length > 0;
    if (hurts || conditions.some((name) => CONDITION_WORDS.test(name))) return 'combat';
    return conditions.length > 0 ? 'situational' : 'other';
  }
  const words = wordsOf(action);
  if (SITUATIONAL_WORDS.test(words) && !/attack roll|to hit/i.test(words)) return 'situational';
  return COMBAT_WORDS.test(words) ? 'combat' : 'situational';
}

/** Of the first dice in a text: 10 for "2d6 + 3". */
export function averageDamage(text: string): number {
  const [, count, faces, sign, bonus = '0'] =
    /(\d+)d(\d+)(?:\s*([+\-−])\s*(\d+))?/.exec(text) ?? [];
  if (!count) return 0;
  const average = Math.floor((Number(count) * (Number(faces) + 1)) / 2);
  return Math.max(0, average + (sign === '+' ? 1 : -1) * Number(bonus));
}

/** How much an action does to those it is aimed at. */
export function effectScore({ full }: Action, rules?: SpellRules): number {
  const times = Number(/\d+d\d+[^.]*?[x×]\s*(\d)/i.exec(full)?.[1] ?? 0);
  const [, count = ''] =
    /\b(two|three|four|five)\s+(?:glowing\s+)?(?:darts|rays|beams|bolts|attacks)/i.exec(full) ?? [];
  const attacks = times || (COUNTS[count.toLowerCase()] ?? 1);
  const conditions = rules ? rules.conditions.join() : full;
  const disabling = DISABLING.test(conditions) ? 30 : CONDITION_WORDS.test(conditions) ? 8 : 0;
  const noAnswer = rules?.noReactions || NO_ANSWER.test(full) ? 5 : 0;
  return averageDamage(full) * attacks * (AREA.test(full) ? 2 : 1) + disabling + noAnswer;
}

export interface GroupedAction {
  action: Action;
  rules: SpellRules | undefined;
  group: ActionGroup;
  /** A spell without a slot or a daily use for it. */
  noSlot: boolean;
  isBonus: boolean;
  score: number;
}

/** These are for the turns of others. */
const isOutOfTurn = ({ kind }: Action): boolean =>
  kind === 'LEGENDARY_ACTION' || kind === 'REACTION';

/** In the order of the card; what counts in combat, the strongest first. */
export function groupActions(
  info: CombatantInfo,
  rulesOf: RulesOf,
): Record<ActionGroup, GroupedAction[]> {
  const actions = info.actions.map((action): GroupedAction => {
    const { name, full, kind } = action;
    const rules = kind === 'SPELL' ? rulesOf(name, full) : undefined;
    const isBonus = kind === 'BONUS_ACTION' || rules?.time === 'bonus';
    const noSlot = !!rules && !hasSlotFor(info, rules.level) && !isDaily(info, name);
    const group = actionGroup(action, rules, ownValue(info.actionGroups, name));
    // What can't be cast comes last, however strong.
    const score = noSlot ? effectScore(action, rules) - 1_000 : scoreOf(action, rules, isBonus);
    return { action, rules, group, noSlot, isBonus, score };
  });
  const of = (wanted: ActionGroup) => actions.filter(({ group }) => group === wanted);
  return {
    // What it does in the turns of others stands below.
    combat: of('combat').sort(
      (a, b) => Number(isOutOfTurn(a.action)) - Number(isOutOfTurn(b.action)) || b.score - a.score,
    ),
    situational: of('situational'),
    other: of('other'),
  };
}

const ownValue = (values: Readonly<Record<string, unknown>>, key: string) =>
  Object.hasOwn(values, key) ? values[key] : undefined;

function scoreOf(action: Action, rules: SpellRules | undefined, isBonus: boolean): number {
  const value = effectScore(action, rules);
  if (/^multiattack/i.test(action.name)) return 90 + value;
  const hurts = rules ? rules.attack || rules.save : COMBAT_WORDS.test(wordsOf(action));
  if (value === 0 && !hurts) return 10;
  return value + (isBonus ? 20 : 50) + 2 * (rules?.level ?? 0);
}

function hasSlotFor({ slots }: CombatantInfo, level: number): boolean {
  if (level === 0 || slotsLeft(slots).some((left, at) => at + 1 >= level && left > 0)) return true;
  return pactLeft(slots) > 0 && slots.pact.level >= level;
}

const isDaily = ({ spellList }: CombatantInfo, name: string) =>
  spellList.some((spell) => spell.useKey && spell.name.toLowerCase() === name.toLowerCase());

function targetsFor({ combatants }: CombatState, one: Combatant): Combatant[] {
  const isFoe = one.side === 'foe';
  return combatants.filter(
    ({ side, out, hp, maxHp }) => (side === 'foe') !== isFoe && !out && (hp > 0 || maxHp === 0),
  );
}

/** Whom the rules allow; the bloodied first, then the weakest, and last those nobody knows that of. */
function pickTarget(
  targets: readonly Combatant[],
  rules: SpellRules | undefined,
  cards: Cards,
): Combatant | undefined {
  const isAllowed = (target: Combatant) => {
    const facts = { ...targetFacts(target, cards[target.entityId ?? '']), legendaryLeft: 0 };
    return !rules || targetChecks(rules, facts, '').every(({ level }) => level !== 'red');
  };
  return targets
    .toSorted(
      (a, b) =>
        Number(isBloodied(b)) - Number(isBloodied(a)) ||
        Number(a.maxHp === 0) - Number(b.maxHp === 0) ||
        a.hp - b.hp,
    )
    .find(isAllowed);
}

/** Whom somebody would go for with any attack. */
export const likelyTarget = (state: CombatState, one: Combatant, cards: Cards) =>
  pickTarget(targetsFor(state, one), undefined, cards);

/** " (AC 15, Bloodied, 3/7 HP)" */
function aboutTarget(target: Combatant): string {
  const { ac, hp, maxHp } = target;
  const health = maxHp > 0 ? `${hp}/${maxHp} HP` : 'HP not known';
  return ` (AC ${ac || '?'}${isBloodied(target) ? ', Bloodied' : ''}, ${health})`;
}

/** "Bite → Goblin 2 (AC 15, 3/7 HP).", in parts: the target can be pressed. */
export interface LikelyLine {
  text: string;
  target?: Pick<Combatant, 'id' | 'name'>;
  after: string;
  /** What it does then. */
  action?: Action;
}

/** An action with those that its text names: a Multiattack deals the damage of others. */
export function withNamedActions({ actions }: CombatantInfo, action: Action): Action[] {
  if (hitsIn(action.text).length > 0) return [action];
  const placeOf = ({ name }: Action) =>
    new RegExp(`\\b${escapeRegExp(bareName(name))}\\b`).exec(action.full)?.index ?? -1;
  const named = actions
    .filter((other) => other !== action && placeOf(other) >= 0 && hitsIn(other.text).length > 0)
    .sort((a, b) => placeOf(a) - placeOf(b));
  return [action, ...named];
}

const noTarget = (text: string): LikelyLine => ({ text, after: '' });

/** At most three lines. */
export function likelyThisTurn(
  state: CombatState,
  one: Combatant,
  cards: Cards,
  rulesOf: RulesOf,
): LikelyLine[] {
  const info = cards[one.entityId ?? ''];
  if (!info || one.out || (one.hp === 0 && one.maxHp > 0)) return [];
  const helpless = one.conditions.find(({ name }) => HELPLESS.test(name));
  if (helpless) return [noTarget(`${one.name} is ${helpless.name.toLowerCase()}: it can’t act.`)];
  const { combat, situational } = groupActions(info, rulesOf);
  const hasCast = one.cast?.round === state.round && one.cast.slot;
  const usable = combat.filter(
    ({ noSlot, action, rules }) =>
      !isOutOfTurn(action) &&
      !noSlot &&
      !isSpent(one, info, action) &&
      // One slot a turn.
      !(hasCast && rules && rules.level > 0 && !isDaily(info, action.name)),
  );
  const targets = targetsFor(state, one);
  const lines = mainActions(usable, one, targets, cards);

  if (isBloodied(one)) {
    const wayOut = situational.find(
      ({ action }) => ESCAPES.test(wordsOf(action)) && !isSpent(one, info, action),
    );
    if (wayOut) {
      lines.push(noTarget(`Bloodied (${one.hp}/${one.maxHp} HP): ${wayOut.action.name}?`));
    }
  }
  const bonus = usable.find(
    ({ action, isBonus }) => isBonus && !lines.some(({ text }) => text.startsWith(action.name)),
  );
  if (bonus) {
    const target = pickTarget(targets, bonus.rules, cards);
    const isAimed = target && COMBAT_WORDS.test(bonus.action.full);
    const text = `Bonus action: ${bonus.action.name}`;
    lines.push(isAimed ? { text: `${text} → `, target, after: '.' } : noTarget(`${text}.`));
  }
  return lines.slice(0, 3);
}

function mainActions(
  usable: readonly GroupedAction[],
  { conc, conditions }: Combatant,
  targets: readonly Combatant[],
  cards: Cards,
): LikelyLine[] {
  const isConcentrating = conc !== null || conditions.some(({ name }) => name === 'Concentrating');
  const lines: LikelyLine[] = [];
  for (const { action, rules, isBonus } of usable) {
    if (lines.length === 2) break;
    if (isBonus || (rules?.concentration && isConcentrating)) continue;
    const target = pickTarget(targets, rules, cards);
    if (targets.length > 0 && !target) continue;
    const notes = [
      rules && rules.level > 0 && `level ${rules.level} slot`,
      rules?.concentration && 'not concentrating now',
    ].filter(Boolean);
    const ending = `${notes.length > 0 ? `: ${notes.join(', ')}` : ''}.`;
    lines.push(
      target
        ? { text: `${action.name} → `, target, after: `${aboutTarget(target)}${ending}`, action }
        : { ...noTarget(`${action.name}${ending}`), action },
    );
  }
  return lines;
}
