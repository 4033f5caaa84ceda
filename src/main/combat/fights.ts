import { randomUUID } from 'node:crypto';
import type { Campaign } from '@main/campaign';
import { companionOf } from '@main/cards/companions';
import type { TableRows } from '@main/store/tables';
import type { Writer } from '@main/store/writer';
import { isRecord } from '@shared/basics/isRecord';
import { withCommas } from '@shared/basics/withCommas';
import { textOf } from '@shared/cards/cards';
import { adaptation } from '@shared/combat/budgets';
import { withArmorNow } from '@shared/combat/fight/armorNow';
import { applyChange, type FightChange } from '@shared/combat/fight/changes';
import { stopConcentration } from '@shared/combat/fight/concentration';
import { conditionsLeft } from '@shared/combat/fight/ending';
import type { CombatantInfo, CombatView } from '@shared/combat/fight/fightView';
import { upAgain } from '@shared/combat/fight/hitPoints';
import { slotCost } from '@shared/combat/fight/slotCost';
import { type OwnSpellRules, ruleKey, SpellRules } from '@shared/combat/fight/spellRules';
import {
  type Combatant,
  type CombatState,
  type Condition,
  FIGHT_LIMITS,
  withCombatant,
} from '@shared/combat/fight/state';
import { HELPLESS } from '@shared/combat/fight/words';
import { withCondition, withoutCondition } from '@shared/stats/conditions';
import { deathSavesOf, hitPointsOf } from '@shared/stats/hitPoints';
import { readStatBlock } from '@shared/store/statBlock';
import { combatantInfo } from './combatantInfo';
import { noteLair } from './lairs';
import {
  conditionsIn,
  fightCombatant,
  fightCreature,
  figuresOf,
  madeFrom,
  numbered,
  readFight,
  runningFights,
  withinLimit,
  woundedAs,
} from './runningFights';
import { asSpellSays } from './spellConditions';

/** How a fight ends. */
interface Ending {
  resolveIds: readonly string[];
  summary: string;
  xp?: { each: number; pcIds: readonly string[] };
}

export const fightOperations = {
  /** The encounter's running fight is gone on with; answers the fight's id. */
  startCombat(this: Campaign, encounterId: string): string {
    const [running] = runningFights(this, encounterId);
    if (running) return running.id;
    const { name, pcs, creatures } = this.encounterView(encounterId);
    const party = pcs.filter((pc) => pc.in).map((pc) => fightCombatant(this, pc.id, 'party'));
    // Two cards can have one name.
    const all = creatures.flatMap((creature) =>
      Array<typeof creature>(creature.count).fill(creature),
    );
    const taken = new Set(party.map((one) => one.name));
    const foes = all.map(({ entityId, name, notes, inLair }) => {
      const isAlone = !taken.has(name) && all.filter((one) => one.name === name).length === 1;
      const called = isAlone ? name : numbered(name, taken);
      taken.add(called);
      const isOnly = all.filter((one) => one.entityId === entityId).length === 1;
      return { ...fightCreature(this, entityId, called, isOnly), notes, inLair: !!inLair };
    });
    const state: CombatState = {
      round: 1,
      turn: 0,
      combatants: withinLimit([...party, ...foes]),
      log: [`Round 1: ${name} begins.`],
      effects: [],
    };
    const id = randomUUID();
    const row = { id, encounter_id: encounterId, state, created_at: new Date().toISOString() };
    this.log.run(`Started the fight: ${name}`, (write) => write.insert('combat', row));
    return id;
  },

  combatIfThere(this: Campaign, id: string): CombatView | null {
    return isThere(this.row('combat', id)) ? this.combatView(id) : null;
  },

  combatView(this: Campaign, id: string): CombatView {
    const { encounter_id, status, state, created_at } = currentFight(this, id);
    const info = infoOf(this, state);
    const armed = state.combatants.map((one) =>
      withArmorNow(one, info[one.entityId ?? '']?.dexterity),
    );
    const session = this.openSession();
    return {
      id,
      encounterId: encounter_id,
      encounterName: this.row('entity', encounter_id)?.name ?? '?',
      status: status === 'ended' ? 'ended' : 'active',
      state: { ...state, combatants: armed },
      done: doneKeys.get(this) ?? [],
      info,
      canLog: session !== null && !lineOfFight(this, session.id, encounter_id, created_at),
      spellRules: this.spellRules(),
      budgetFactor: adaptation(this.fightFeedback()).factor,
    };
  },

  /** Changes the fight as it is now; characters keep their new hit points on their cards. */
  changeCombat(this: Campaign, id: string, change: FightChange, key?: string): void {
    const { state, status, encounter_id: encounterId } = currentFight(this, id);
    if (status !== 'active') throw new Error('This fight is over');
    const info = NEEDS_CARDS.has(change.kind) ? infoOf(this, state) : {};
    const defencesOf = ({ entityId }: Combatant) => (entityId ? info[entityId] : undefined);
    const told =
      change.kind === 'addCondition'
        ? { ...change, condition: asSpellSays(this, change.condition) }
        : change;
    const changed = applyChange(state, told, defencesOf);
    if (key) doneKeys.set(this, [...(doneKeys.get(this) ?? []), key].slice(-KEYS_KEPT));
    if (changed.state === state) return;
    const payer = 'id' in change && state.combatants.find((one) => one.id === change.id)?.entityId;
    const slots = payer ? info[payer]?.slots : undefined;
    const cost = slots ? slotCost(change, slots) : null;
    const before = new Map(state.combatants.map((one) => [one.id, one]));
    const combatants = changed.state.combatants.map((one) =>
      withNoted(this, one, before.get(one.id)),
    );
    this.log.run(changed.label, (write) => {
      write.update('combat', id, { state: { ...changed.state, combatants } });
      if (payer && cost) {
        const { attributes } = this.entityRow(payer);
        write.update('entity', payer, { attributes: { ...attributes, ...cost } });
      }
      for (const one of combatants) writeCharacter(this, write, one);
      const dweller = change.kind === 'lair' && before.get(change.id)?.entityId;
      if (dweller) noteLair(this, write, encounterId, dweller, change.on);
    });
  },

  /** A second press on "End" changes nothing more, and pays no experience twice. */
  endCombat(this: Campaign, id: string, { resolveIds, summary, xp }: Ending): void {
    const fight = currentFight(this, id);
    if (fight.status !== 'active') return;
    const encounterId = fight.encounter_id;
    const pcs = (xp?.pcIds ?? []).flatMap((pcId) => this.row('entity', pcId) ?? []);
    this.log.run(`Ended the fight: ${this.nameOf(encounterId)}`, (write) => {
      write.update('combat', id, { status: 'ended', state: fight.state });
      // First the fight, then what it earned.
      if (summary.trim()) logSummary(this, write, encounterId, fight.created_at, summary.trim());
      if (xp?.each && pcs.length > 0) {
        const names = pcs.map(({ name }) => name).join(', ');
        const text = `${withCommas(xp.each)} XP each to ${names}`;
        this.logLine(write, { kind: 'xp', text });
        for (const { id: pcId, attributes } of pcs) {
          const before = typeof attributes.xp === 'number' ? attributes.xp : 0;
          write.update('entity', pcId, { attributes: { ...attributes, xp: before + xp.each } });
        }
      }
      for (const one of fight.state.combatants) {
        bringHome(this, write, one, fight.state);
        const card = characterOf(this, one);
        const noted = card && textOf(card.attributes, 'conditions');
        const left = conditionsLeft(one);
        const conditions = one.conditions
          .filter((condition) => !left.includes(condition))
          .reduce((words, { name }) => withoutCondition(words, name), noted ?? '');
        if (card && conditions !== noted) {
          write.update('entity', card.id, { attributes: { ...card.attributes, conditions } });
        }
      }
      for (const cardId of resolveIds) {
        const isActive = this.row('entity', cardId)?.status === 'active';
        if (isActive) write.update('entity', cardId, { status: 'resolved' });
      }
      this.playSceneOf(write, encounterId);
    });
  },

  /** The campaign's own rules of spells, by name in lower case. */
  spellRules(this: Campaign): OwnSpellRules {
    const stored = this.setting('spell_rules');
    const rules = Object.entries(isRecord(stored) ? stored : {}).flatMap(([name, value]) => {
      const { data } = SpellRules.safeParse(value);
      return data ? [[name, data] as const] : [];
    });
    return Object.fromEntries(rules);
  },

  setSpellRules(this: Campaign, name: string, rules: SpellRules | null): void {
    const others = Object.entries(this.spellRules()).filter(([key]) => key !== ruleKey(name));
    const label = rules ? `Rule fields for ${name}` : `${name}: back to the rules or its text`;
    const all = rules ? [...others, [ruleKey(name), rules]] : others;
    this.setSetting('spell_rules', Object.fromEntries(all), label);
  },
};

/** What these do depends on stat blocks, or costs a spell slot. */
const NEEDS_CARDS: ReadonlySet<FightChange['kind']> = new Set([
  'damage',
  'setHp',
  'concentrationSave',
  'saveAgain',
  'split',
  'cast',
  'reaction',
]);

/** More than any window has on their way at once. */
const KEYS_KEPT = 100;
const doneKeys = new WeakMap<Campaign, string[]>();

const isThere = <Row extends { status: string }>(row: Row | null | undefined): row is Row =>
  !!row && row.status !== 'defunct';

/** The fight with everybody as their cards have them by now: characters also rest and heal elsewhere. */
function currentFight(campaign: Campaign, id: string) {
  const row = campaign.row('combat', id);
  if (!isThere(row)) throw new Error('That fight is no longer here');
  const stored = readFight(row);
  // What is over stays as it was: nobody's rest changes how a fight ended.
  if (row.status !== 'active') return { ...row, state: stored };
  const combatants = stored.combatants.map((one) => asOnCard(campaign, one));
  return { ...row, state: withSheetConditions(campaign, { ...stored, combatants }) };
}

/** The words on the sheet follow what came and went in the fight; the others stay as they were typed. */
function withNoted(campaign: Campaign, one: Combatant, earlier: Combatant | undefined): Combatant {
  const card = characterOf(campaign, one);
  if (!card || !earlier) return one;
  const text = textOf(card.attributes, 'conditions');
  const missingIn = (others: readonly Condition[]) => (condition: Condition) =>
    !others.some(({ name }) => name === condition.name);
  const gone = earlier.conditions.filter(missingIn(one.conditions));
  const come = one.conditions.filter(missingIn(earlier.conditions));
  const left = gone.reduce((words, { name }) => withoutCondition(words, name), text);
  const noted = come.reduce((words, { name }) => withCondition(words, name), left);
  return { ...one, noted };
}

/** What was changed on the sheets since the fight last looked, it has, too. */
function withSheetConditions(campaign: Campaign, state: CombatState): CombatState {
  return state.combatants.reduce((now, one) => {
    const card = characterOf(campaign, one);
    if (!card) return now;
    const noted = textOf(card.attributes, 'conditions');
    if (one.noted === noted) return now;
    const before = conditionsIn(campaign, one.noted ?? noted);
    const after = conditionsIn(campaign, noted);
    const isIn = (list: readonly Condition[], name: string) =>
      list.some((condition) => condition.name === name);
    const gone = before.filter(({ name }) => !isIn(after, name));
    const come = after.filter(({ name }) => !isIn(before, name) && !isIn(one.conditions, name));
    const conditions = [...one.conditions.filter(({ name }) => !isIn(gone, name)), ...come];
    const next = withCombatant(now, one.id, (known) => ({
      ...known,
      noted,
      conditions: conditions.slice(0, FIGHT_LIMITS.conditions),
    }));
    const isLost =
      isIn(gone, 'Concentrating') || come.some((condition) => HELPLESS.test(condition.name));
    return isLost ? stopConcentration(next, one.id) : next;
  }, state);
}

function characterOf(campaign: Campaign, { side, entityId }: Combatant) {
  const card = side === 'party' && entityId ? campaign.row('entity', entityId) : undefined;
  return card?.type === 'PC' ? card : undefined;
}

/** Where somebody's hit points are kept: characters and their companions have them after the fight, too. */
const hitPointCard = (campaign: Campaign, one: Combatant) =>
  one.companion ? campaign.row('entity', one.entityId ?? '') : characterOf(campaign, one);

/** Whoever raises a shield gets a better armour class on the sheet, and nowhere else. */
function asOnCard(campaign: Campaign, one: Combatant): Combatant {
  const block = readStatBlock(campaign.row('entity', one.entityId ?? '')?.attributes.statblock);
  const { ac, maxHp = one.maxHp } = figuresOf(block);
  const armed = ac && ac !== one.ac ? { ...one, ac } : one;
  const card = hitPointCard(campaign, one);
  if (!card) return armed;
  const known = { ...armed, name: one.companion ? one.name : card.name, maxHp };
  const { hp, tempHp } = cardHp(card.attributes, known);
  const shown = { ...known, hp, tempHp, death: deathSavesOf(card.attributes) };
  if (one.companion && hp === 0 && one.hp > 0) return { ...shown, out: one.out ?? 'down' };
  // One that is down with hit points left was taken out by hand.
  if (one.companion && one.hp > 0) return shown;
  return hp > 0 ? upAgain(shown) : shown;
}

/** A character whose hit points nobody has typed yet has all of them. */
function cardHp(attributes: Record<string, unknown>, { maxHp }: Combatant) {
  const { current, temp } = hitPointsOf(attributes, readStatBlock(attributes.statblock));
  const isKnown = typeof attributes.current_hp === 'number';
  return { hp: Math.max(0, isKnown ? current : maxHp), tempHp: Math.max(0, temp) };
}

/** Hit points and conditions go onto the sheet. */
function writeCharacter(campaign: Campaign, write: Writer, one: Combatant): void {
  const card = hitPointCard(campaign, one);
  if (!card) return;
  const before = cardHp(card.attributes, one);
  const death = deathSavesOf(card.attributes);
  const isSame =
    before.hp === one.hp &&
    before.tempHp === one.tempHp &&
    death.s === one.death.s &&
    death.f === one.death.f;
  const noted = textOf(card.attributes, 'conditions');
  const conditions = one.noted ?? noted;
  if (isSame && conditions === noted) return;
  const saves = one.death.s || one.death.f ? one.death : null;
  const points = isSame ? {} : { current_hp: one.hp, temp_hp: one.tempHp, death_saves: saves };
  const left = conditions === noted ? {} : { conditions };
  write.update('entity', card.id, { attributes: { ...card.attributes, ...points, ...left } });
}

/** A companion that was stronger or weaker in this fight has its wounds as itself again, too. */
function bringHome(
  campaign: Campaign,
  write: Writer,
  one: Combatant,
  { combatants }: CombatState,
): void {
  const isAlone = combatants.filter(({ entityId }) => entityId === one.entityId).length === 1;
  const copy = isAlone && one.side === 'ally' && campaign.row('entity', one.entityId ?? '');
  const card = copy && companionOf(campaign, copy) && madeFrom(campaign, copy);
  if (!card || card === copy) return;
  const { max } = hitPointsOf(card.attributes, readStatBlock(card.attributes.statblock));
  if (!max || one.maxHp === 0) return;
  const attributes = { ...card.attributes, current_hp: woundedAs(one, max), temp_hp: one.tempHp };
  write.update('entity', card.id, { attributes });
}

function infoOf(campaign: Campaign, { combatants }: CombatState): Record<string, CombatantInfo> {
  const { level } = campaign.partyLevel();
  const cardIds = new Set(combatants.flatMap(({ entityId }) => entityId ?? []));
  const known = [...cardIds].flatMap((cardId) => {
    const card = campaign.row('entity', cardId);
    return card ? [[cardId, combatantInfo(campaign, card, level)] as const] : [];
  });
  return Object.fromEntries(known);
}

/** The line of a session's log that tells of a fight. */
function lineOfFight(
  campaign: Campaign,
  sessionId: string,
  encounterId: string,
  startedAt: string,
): TableRows['log_entry'] | undefined {
  const isOfFight =
    "session_id = ? AND encounter_id = ? AND kind = 'fight' AND status = 'active' AND created_at >= ?";
  return campaign.rows('log_entry', isOfFight, sessionId, encounterId, startedAt)[0];
}

/** A line that already tells of this fight says it better now. */
function logSummary(
  campaign: Campaign,
  write: Writer,
  encounterId: string,
  startedAt: string,
  text: string,
): void {
  const session = campaign.recording();
  if (!session) return;
  const line = lineOfFight(campaign, session.id, encounterId, startedAt);
  if (line) write.update('log_entry', line.id, { text });
  else campaign.logLine(write, { kind: 'fight', text, encounterId });
}
