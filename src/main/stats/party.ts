import { randomInt } from 'node:crypto';
import type { Campaign } from '@main/campaign';
import { companionsOf } from '@main/cards/companions';
import type { TableRows } from '@main/store/tables';
import { counted } from '@shared/basics/counted';
import { type Attributes, textOf } from '@shared/cards/cards';
import { withoutHolding } from '@shared/stats/conditions';
import { concentrationWords, damageDue } from '@shared/stats/damageDue';
import { applyHpChange, hitPointsOf, hpPatch } from '@shared/stats/hitPoints';
import { type OmenState, readOmen } from '@shared/stats/omen';
import { healthOf, type PcHealth } from '@shared/stats/partyHealth';
import type { OmenAction } from '@shared/stats/requests';
import { REST_MIN, type RestKind, restlessWords, restPatch } from '@shared/stats/rests';
import { typedHitPoints } from '@shared/stats/sheetEdits';
import { readStatBlock } from '@shared/store/statBlock';

const PARTY_HEALTH = Symbol('party health');

export const partyOperations = {
  /** How the party's characters are, the oldest card first. */
  partyHealth(this: Campaign): readonly PcHealth[] {
    return this.whileUnchanged(PARTY_HEALTH, () =>
      partyCards(this).map((card) => {
        const health = healthOf(card, this.abilitiesOf(card.id));
        return { ...health, ac: this.armorNow(card.attributes, health.ac) };
      }),
    );
  },

  /** `most` is another maximum. In a fight it counts there. */
  setHp(this: Campaign, entityId: string, hp: number, most?: number): void {
    const { name, attributes } = this.entityRow(entityId);
    const fighter = most === undefined ? inFight(this, entityId) : null;
    if (fighter) {
      const { id, maxHp } = fighter.one;
      const amount = Math.min(hp, maxHp || hp);
      this.changeCombat(fighter.fight, { kind: 'setHp', id, amount });
      return;
    }
    const before = hitPointsOf(attributes, readStatBlock(attributes.statblock)).max;
    const max = most ?? before;
    const value = Math.min(Math.max(0, Math.round(hp)), max || Number.POSITIVE_INFINITY);
    const { patch, label } = typedHitPoints({ attributes }, value, most);
    this.log.run(`${name}: ${label}`, (write) => {
      write.update('entity', entityId, { attributes: { ...attributes, ...patch } });
    });
  },

  /**
   * Damage below 0, healing above; damage takes temporary hit points first. In a fight it counts there.
   * Answers what the rules ask for now.
   */
  changeHp(this: Campaign, entityId: string, by: number): string | null {
    const fighting = changeInFight(this, entityId, by);
    if (fighting) return fighting.due;
    const card = this.entityRow(entityId);
    const { name, attributes } = card;
    const { current, temp, max } = hitPointsOf(attributes, readStatBlock(attributes.statblock));
    const next = applyHpChange(current, temp, max, Math.abs(by), by > 0);
    const did = by > 0 ? `regained ${next.current_hp - current} hit points` : `took ${-by} damage`;
    this.log.run(`${name} ${did}`, (write) => {
      const { current_hp, temp_hp } = next;
      const held = textOf(attributes, 'conditions');
      const conditions = current_hp === 0 ? withoutHolding(held) : held;
      const patch = {
        ...hpPatch(attributes, current_hp),
        ...(temp_hp !== temp && { temp_hp }),
        ...(conditions !== held && { conditions }),
      };
      write.update('entity', entityId, { attributes: { ...attributes, ...patch } });
    });
    return by < 0 ? damageDue(card, -by) : null;
  },

  /**
   * The whole party rests, with its companions; the clock goes on meanwhile. Answers whom it gave nothing
   * back, and why.
   */
  rest(this: Campaign, kind: RestKind): string | null {
    const party = partyCards(this);
    const ids = party.map(({ id }) => id);
    const resting = [...party, ...companionsOf(this, ids).filter(({ id }) => !ids.includes(id))];
    const restless = resting
      .map(({ name, attributes }) => restlessWords(name, attributes, kind))
      .filter(Boolean)
      .join(' ');
    const word = { short: 'Short rest', long: 'Long rest' }[kind];
    const label = restless ? `${word}. ${restless}` : word;
    const from = this.clockMin();
    const to = from + REST_MIN[kind];
    this.log.run(label, (write) => {
      const line = {
        kind: 'rest',
        text: label,
        minutesTaken: REST_MIN[kind],
        atMin: from,
      } as const;
      this.logLine(write, line);
      this.restOnRoad(write, REST_MIN[kind]);
      this.putClock(write, to);
      for (const { id, attributes } of resting) {
        write.update('entity', id, {
          attributes: { ...attributes, ...restPatch(attributes, kind) },
        });
      }
      if (kind === 'long') this.setSetting('last_long_rest_min', to, label);
    });
    return restless || null;
  },

  /** The Cosmic Omen: weal or woe, rolled after a long rest and used up until the next. */
  setOmen(this: Campaign, entityId: string, action: OmenAction): void {
    const { name, type, attributes } = this.entityRow(entityId);
    if (type !== 'PC') throw new Error(`${name} is no player character, and rolls no omens`);
    const wisdom = readStatBlock(attributes.statblock)?.wis ?? 10;
    const { patch, label, isLogged } = omenChange(name, readOmen(attributes, wisdom), action);
    this.log.run(label, (write) => {
      const omen = { ...Object(attributes.omen), ...patch };
      write.update('entity', entityId, { attributes: { ...attributes, omen } });
      if (isLogged) this.logLine(write, { kind: 'omen', text: label, entityId });
    });
  },
};

/** Whose hit points are those of the card: a character's, and a companion's. */
function inFight(campaign: Campaign, entityId: string) {
  const fight = campaign.fightNow();
  const one =
    fight &&
    campaign
      .combatView(fight)
      .state.combatants.find(
        ({ side, companion, entityId: of }) => of === entityId && (side === 'party' || companion),
      );
  return one ? { fight, one } : null;
}

/** Answers what the fight asks for now; null for whoever isn't in it. */
function changeInFight(
  campaign: Campaign,
  entityId: string,
  by: number,
): { due: string | null } | null {
  const fighter = inFight(campaign, entityId);
  if (!fighter) return null;
  const { fight, one: before } = fighter;
  const { id } = before;
  const amount = Math.abs(by);
  campaign.changeCombat(
    fight,
    by > 0
      ? { kind: 'heal', id, amount }
      : { kind: 'damage', ids: [id], hit: [{ amount, type: '' }], halved: [], critical: false },
  );
  const after = inFight(campaign, entityId)!.one;
  const { name, owes, death } = after;
  if (owes.length > before.owes.length) return { due: concentrationWords(name, owes.at(-1)!) };
  const hasFailed = by < 0 && death.f > 0 && before.death.f < 3;
  return { due: hasFailed ? `${name} has ${counted(death.f, 'failed death save')}.` : null };
}

function partyCards(campaign: Campaign): TableRows['entity'][] {
  return campaign.rows('entity', "type = 'PC' AND status = 'active' ORDER BY created_at, rowid");
}

interface OmenChange {
  patch: Attributes;
  label: string;
  /** The session log tells it, too. */
  isLogged?: boolean;
}

const OMEN_WORDS = { weal: 'Weal', woe: 'Woe' };

function omenChange(name: string, { kind, used, max }: OmenState, action: OmenAction): OmenChange {
  switch (action) {
    case 'roll': {
      const rolled = randomInt(1, 7);
      const kind = rolled % 2 === 0 ? 'weal' : 'woe';
      const label = `${name}’s omen: ${OMEN_WORDS[kind]} (rolled ${rolled})`;
      return { patch: { kind, used: 0 }, label, isLogged: true };
    }
    case 'use': {
      if (!kind) throw new Error(`Roll ${name}’s omen first`);
      const word = OMEN_WORDS[kind];
      if (used >= max) throw new Error(`${name} has no ${word} left until a long rest`);
      const label = `${name} used ${word}: ${max - used - 1} of ${max} left`;
      return { patch: { used: used + 1 }, label, isLogged: true };
    }
    case 'unuse':
      return {
        patch: { used: Math.max(0, used - 1) },
        label: `${name}: gave back a use of the omen`,
      };
    case 'weal':
    case 'woe':
      return {
        patch: { kind: action },
        label: `${name}’s omen: ${OMEN_WORDS[action]}`,
        isLogged: true,
      };
    case 'clear':
      return { patch: { kind: null, used: 0 }, label: `${name}: omen cleared` };
    case 'on':
      return { patch: { on: true }, label: `${name}: Cosmic Omen shown` };
    case 'off':
      return { patch: { on: false }, label: `${name}: Cosmic Omen hidden` };
  }
}
