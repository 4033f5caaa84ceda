import { randomUUID } from 'node:crypto';
import type { Campaign } from '@main/campaign';
import { companionOf } from '@main/cards/companions';
import type { TableRows } from '@main/store/tables';
import type { Writer } from '@main/store/writer';
import { leadingNumber } from '@shared/basics/numbers';
import { readMended } from '@shared/basics/readMended';
import { type Attributes, textOf } from '@shared/cards/cards';
import { withArmorNow } from '@shared/combat/fight/armorNow';
import { wholeCreatures } from '@shared/combat/fight/splitting';
import {
  type Combatant,
  CombatState,
  type Condition,
  FIGHT_LIMITS,
  newCombatant,
  withLines,
} from '@shared/combat/fight/state';
import { baseName, CONDITIONS } from '@shared/combat/fight/words';
import { splitConditions } from '@shared/stats/conditions';
import { hitPointsOf } from '@shared/stats/hitPoints';
import { abilityModifier, readStatBlock, type StatBlock } from '@shared/store/statBlock';
import { isInLair } from './lairs';
import { asSpellSays } from './spellConditions';

const RUNNING_FIGHTS = Symbol('running fights');
const ROUNDS_OF_FIGHTS = Symbol('rounds of fights');

type FightRow = TableRows['combat'];

interface FightInShort {
  id: string;
  encounterId: string;
  round: number;
}

export const runningFightOperations = {
  /** The round of each running fight, by encounter. */
  roundsNow(this: Campaign): ReadonlyMap<string, number> {
    const running = fightsInShort(this);
    return this.madeOf(
      ROUNDS_OF_FIGHTS,
      [running],
      () => new Map(running.map(({ encounterId, round }) => [encounterId, round])),
    );
  },

  /** The running fight that was begun last. That of a removed encounter waits in History with it. */
  fightNow(this: Campaign): string | null {
    const isInPlay = ({ encounterId }: FightInShort) =>
      (this.row('entity', encounterId)?.status ?? 'defunct') !== 'defunct';
    return fightsInShort(this).findLast(isInPlay)?.id ?? null;
  },

  /** The armour class that a card tells, as the spells make it that its sheet names. */
  armorNow(this: Campaign, attributes: Attributes, ac: string): string {
    const conditions = conditionsIn(this, textOf(attributes, 'conditions'));
    const dexterity = abilityModifier(readStatBlock(attributes.statblock)?.dex ?? 10);
    return withArmorNow({ ac, conditions }, dexterity).ac;
  },

  /** A new character joins every running fight, or the one of that encounter, within the caller's step. */
  joinFights(this: Campaign, write: Writer, entityId: string, encounterId?: string): void {
    for (const fight of runningFights(this, encounterId)) {
      const state = readFight(fight);
      if (state.combatants.some((one) => one.entityId === entityId)) continue;
      const one = fightCombatant(this, entityId, 'party');
      const line = `Round ${state.round}: ${one.name} joins the fight.`;
      const combatants = withinLimit([...state.combatants, one]);
      write.update('combat', fight.id, { state: withLines({ ...state, combatants }, line) });
    }
  },
};

/** Every window asks after every change, and the states of past fights are long to read over. */
const fightsInShort = (campaign: Campaign): FightInShort[] =>
  campaign.whileSame(['combat'], RUNNING_FIGHTS, () =>
    campaign.db
      .prepare<[], FightInShort>(
        `SELECT id, encounter_id AS encounterId, state ->> '$.round' AS round
         FROM combat WHERE status = 'active' ORDER BY rowid`,
      )
      .all(),
  );

export function runningFights(campaign: Campaign, encounterId?: string): FightRow[] {
  return encounterId
    ? campaign.rows('combat', "status = 'active' AND encounter_id = ?", encounterId)
    : campaign.rows('combat', "status = 'active'");
}

const NO_FIGHT: CombatState = { round: 1, turn: 0, combatants: [], log: [], effects: [] };
/** Of somebody whose own can't be read any more: the game master can put it right. */
const SOMEBODY = { name: 'Somebody', side: 'foe', hp: 1, maxHp: 0 };

export const readFight = ({ state }: Pick<FightRow, 'state'>): CombatState =>
  readMended(CombatState, state, NO_FIGHT, SOMEBODY);

export function withinLimit(combatants: Combatant[]): Combatant[] {
  if (combatants.length <= FIGHT_LIMITS.combatants) return combatants;
  throw new Error(`A fight can hold at most ${FIGHT_LIMITS.combatants} combatants`);
}

/**
 * A character's companion is an ally: nobody is paid for its death. It comes with the wounds that its card
 * tells of, unless several are made from that card.
 */
export function fightCreature(
  campaign: Campaign,
  entityId: string,
  name: string,
  isAlone: boolean,
): Combatant {
  const card = campaign.entityRow(entityId);
  if (!companionOf(campaign, card)) return fightCombatant(campaign, entityId, 'foe', name);
  const unhurt = fightCombatant(campaign, entityId, 'ally', name);
  const itself = isAlone && madeFrom(campaign, card);
  if (!itself || unhurt.maxHp === 0) return unhurt;
  const { current, temp, max } = hitPointsOf(
    itself.attributes,
    readStatBlock(itself.attributes.statblock),
  );
  const hp = within(woundedAs({ hp: current, maxHp: max ?? current }, unhurt.maxHp));
  const out = hp === 0 ? 'down' : null;
  return { ...unhurt, companion: itself === card, hp, tempHp: within(temp), out };
}

/** The card that a stronger or weaker copy for one encounter was made from; any other is its own. */
export const madeFrom = (campaign: Campaign, card: TableRows['entity']) => {
  const original = textOf(card.attributes, 'adjusted_from');
  return original ? campaign.row('entity', original) : card;
};

/** What is left of a creature that can take more or less now, and keeps its wounds. */
export const woundedAs = ({ hp, maxHp }: Pick<Combatant, 'hp' | 'maxHp'>, unhurt: number) =>
  hp === 0 ? 0 : Math.max(1, unhurt - Math.max(0, maxHp - hp));

/** Characters come with the hit points and the conditions they have, creatures unhurt. */
export function fightCombatant(
  campaign: Campaign,
  entityId: string,
  side: Combatant['side'],
  name?: string,
): Combatant {
  const card = campaign.entityRow(entityId);
  const block = readStatBlock(card.attributes.statblock);
  const { current, temp } = hitPointsOf(card.attributes, block);
  const { ac, maxHp = 0 } = figuresOf(block);
  const isParty = side === 'party';
  const names = [...(block?.traits ?? []), ...campaign.abilitiesOf(entityId)].map(
    (ability) => ability.name,
  );
  return newCombatant({
    id: randomUUID(),
    entityId,
    name: name ?? card.name,
    side,
    hp: isParty ? within(current) : maxHp,
    maxHp,
    tempHp: isParty ? within(temp) : 0,
    conditions: isParty ? conditionsIn(campaign, textOf(card.attributes, 'conditions')) : [],
    noted: isParty ? textOf(card.attributes, 'conditions') : undefined,
    ac,
    displacement: names.some((ability) => /^displacement\b/i.test(ability)) ? 'on' : null,
  });
}

const within = (points: number) => Math.min(FIGHT_LIMITS.hp, Math.max(0, Math.round(points)));

/** What only a stat block says of somebody in a fight. */
export function figuresOf(block: StatBlock | null): { ac: string; maxHp?: number } {
  const maxHp = leadingNumber(block?.hp ?? '');
  return {
    ac: String(leadingNumber(block?.ac ?? '') ?? ''),
    ...(maxHp !== null && { maxHp: within(maxHp) }),
  };
}

/** Exhaustion has a field of its own on the sheet. */
export function conditionsIn(campaign: Campaign, text: string): Condition[] {
  const words = splitConditions(text).map(
    (typed) => CONDITIONS.find((name) => name.toLowerCase() === typed.toLowerCase()) ?? typed,
  );
  return [...new Set(words)]
    .filter((name) => name !== 'Exhaustion' && name.length <= FIGHT_LIMITS.conditionName)
    .slice(0, FIGHT_LIMITS.conditions)
    .map((name) => asSpellSays(campaign, { name, rounds: null }));
}

type CreatureRow = TableRows['encounter_creature'];

/**
 * The running fight follows a change of its encounter, within the caller's step. Only the difference
 * counts: whoever split, left or was taken out by hand is not the encounter's to put right.
 */
export function syncFight(
  campaign: Campaign,
  write: Writer,
  encounterId: string,
  before: readonly CreatureRow[],
  after: readonly CreatureRow[],
): void {
  const [fight] = runningFights(campaign, encounterId);
  if (!fight) return;
  const stored = readFight(fight);
  let state = stored;
  // A line whose creature became another one (see `refitFighters`) neither brings nor takes anybody.
  const nowIn = new Map(after.map((row) => [row.id, row.entity_id]));
  const then = before.map((row) => ({ ...row, entity_id: nowIn.get(row.id) ?? row.entity_id }));
  for (const cardId of new Set([...then, ...after].map((row) => row.entity_id))) {
    // In History a creature neither comes nor goes: it can be brought back.
    if (campaign.row('entity', cardId)?.status === 'defunct') continue;
    const more = countOf(after, cardId) - countOf(then, cardId);
    if (more > 0) state = withMore(campaign, encounterId, state, cardId, more);
    if (more < 0) state = withFewer(state, cardId, -more);
  }
  if (state === stored) return;
  withinLimit(state.combatants);
  write.update('combat', fight.id, { state });
}

/** The running fight follows, within the caller's step. */
export function meetInLair(
  campaign: Campaign,
  write: Writer,
  encounterId: string,
  cardId: string,
  inLair: boolean,
): void {
  const [fight] = runningFights(campaign, encounterId);
  if (!fight) return;
  const state = readFight(fight);
  const isMet = isMadeFrom(cardId);
  const combatants = state.combatants.map((one) => (isMet(one) ? { ...one, inLair } : one));
  write.update('combat', fight.id, { state: { ...state, combatants } });
}

/** A creature is stronger or weaker now, maybe on a card of its own: its fighters keep their wounds. */
export function refitFighters(
  campaign: Campaign,
  write: Writer,
  encounterId: string,
  from: Pick<TableRows['entity'], 'id' | 'name'>,
  toId: string,
): void {
  const [fight] = runningFights(campaign, encounterId);
  if (!fight) return;
  const state = readFight(fight);
  const { name, hp: unhurt, ac } = fightCombatant(campaign, toId, 'foe');
  const isRefitted = isMadeFrom(from.id);
  const taken = new Set(state.combatants.filter((one) => !isRefitted(one)).map((one) => one.name));
  const combatants = state.combatants.map((one) => {
    if (!isRefitted(one)) return one;
    const isNamedSo = one.name.startsWith(from.name);
    const next = isNamedSo ? name + one.name.slice(from.name.length) : one.name;
    const called = taken.has(next) ? numbered(name, taken) : next;
    taken.add(called);
    const companion = one.companion && toId === from.id;
    const refitted = { ...one, entityId: toId, name: called, ac, companion };
    // The parts of one that split have hit points of their own.
    if (one.shrink > 0 || one.maxHp === 0) return refitted;
    return { ...refitted, maxHp: unhurt, hp: woundedAs(one, unhurt) };
  });
  if (combatants.some((one, at) => one !== state.combatants[at])) {
    write.update('combat', fight.id, { state: { ...state, combatants } });
  }
}

/** "Goblin 3", the first that nobody in the fight is called. */
export function numbered(name: string, taken: ReadonlySet<string>): string {
  let number = 1;
  while (taken.has(`${name} ${number}`)) number++;
  return `${name} ${number}`;
}

const countOf = (rows: readonly CreatureRow[], cardId: string) =>
  rows.reduce((sum, row) => sum + (row.entity_id === cardId ? row.count : 0), 0);

const isMadeFrom =
  (cardId: string) =>
  ({ side, entityId }: Combatant) =>
    side !== 'party' && entityId === cardId;

function withMore(
  campaign: Campaign,
  encounterId: string,
  state: CombatState,
  cardId: string,
  joining: number,
): CombatState {
  const card = campaign.entityRow(cardId);
  const { name } = card;
  const inLair = isInLair(campaign.entityRow(encounterId), card);
  const copies = state.combatants.filter(isMadeFrom(cardId));
  const combatants = state.combatants.map((one) =>
    copies.length === 1 && copies[0] === one && one.name === name
      ? { ...one, name: `${name} 1` }
      : one,
  );
  const lines: string[] = [];
  for (let missing = joining; missing > 0; missing--) {
    const taken = new Set(combatants.map((one) => one.name));
    const isAlone = !combatants.some((one) => baseName(one.name) === name) && joining === 1;
    const called = isAlone ? name : numbered(name, taken);
    const isOnly = joining === 1 && !copies.length;
    combatants.push({ ...fightCreature(campaign, cardId, called, isOnly), inLair });
    lines.push(`Round ${state.round}: ${called} joins the fight.`);
  }
  return withLines({ ...state, combatants }, ...lines);
}

/** Those who are unhurt leave first, the last of them before the others; all parts of one that split. */
function withFewer(state: CombatState, cardId: string, leavingCount: number): CombatState {
  const isUnhurt = (parts: readonly Combatant[]) =>
    parts.every(({ hp, maxHp, conditions, out }) => hp >= maxHp && !conditions.length && !out);
  const creatures = [...wholeCreatures(state.combatants.filter(isMadeFrom(cardId)))];
  const leaving = creatures
    .toReversed()
    .sort((a, b) => Number(isUnhurt(b)) - Number(isUnhurt(a)))
    .slice(0, leavingCount)
    .flat();
  const isStaying = (one: Combatant) => !leaving.includes(one);
  const combatants = state.combatants.filter(isStaying);
  // When the one whose turn it is leaves, it is the next one's.
  const turn = Math.min(
    state.combatants.slice(0, state.turn).filter(isStaying).length,
    Math.max(0, combatants.length - 1),
  );
  const lines = leaving.map(
    ({ name }) => `Round ${state.round}: ${name} leaves the fight (taken out of the encounter).`,
  );
  return withLines({ ...state, combatants, turn }, ...lines);
}
