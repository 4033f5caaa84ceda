import { randomUUID } from 'node:crypto';
import type { Campaign } from '@main/campaign';
import { logView } from '@main/sessions/logLines';
import type { TableRows } from '@main/store/tables';
import type { Writer } from '@main/store/writer';
import type { CreaturePatch } from '@shared/combat/creatureRequests';
import type { LogView } from '@shared/sessions/sessionLog';
import { legacyCount } from './encounterViews';
import { noteLair } from './lairs';
import { meetInLair, syncFight } from './runningFights';

/** Of one creature. */
const MOST = 100;

type CreatureRow = TableRows['encounter_creature'];

export const encounterCreatureOperations = {
  addEncounterCreature(this: Campaign, encounterId: string, entityId: string, count: number): void {
    const what = `${count} × ${this.entityRow(entityId).name}`;
    const label = `Added ${what} to ${this.entityRow(encounterId).name}`;
    changeCreatures(this, encounterId, label, (write) => {
      putCreature(this, write, encounterId, entityId, count);
    });
  },

  encounterLine(this: Campaign, rowId: string): { encounterId: string; entityId: string } {
    const row = this.existingRow('encounter_creature', rowId, 'encounter line');
    return { encounterId: row.encounter_id, entityId: row.entity_id };
  },

  /** A count of 0 takes the creature out. */
  updateEncounterCreature(
    this: Campaign,
    encounterId: string,
    entityId: string,
    { count, notes, inLair }: CreaturePatch,
  ): void {
    const label = `Changed ${this.nameOf(entityId)} in ${this.entityRow(encounterId).name}`;
    changeCreatures(this, encounterId, label, (write) => {
      const row = creatureRow(this, encounterId, entityId);
      if (!row) throw new Error(`${this.nameOf(entityId)} is no longer in the encounter`);
      const change = count === 0 ? ({ status: 'defunct' } as const) : { count, notes };
      write.update('encounter_creature', row.id, change);
      if (inLair === undefined) return;
      noteLair(this, write, encounterId, entityId, inLair);
      meetInLair(this, write, encounterId, entityId, inLair);
    });
  },

  removeEncounterCreature(this: Campaign, encounterId: string, entityId: string): void {
    const label = `Took ${this.nameOf(entityId)} out of ${this.entityRow(encounterId).name}`;
    changeCreatures(this, encounterId, label, (write) => {
      const row = creatureRow(this, encounterId, entityId);
      if (row) write.update('encounter_creature', row.id, { status: 'defunct' });
    });
  },

  /** A copied encounter starts with the same creatures. */
  copyCreatures(this: Campaign, write: Writer, from: string, to: string): void {
    insertLines(write, to, creatureLinesOf(this, from));
  },

  /** Logs that an encounter was fought; null while nothing is recorded. */
  runEncounter(this: Campaign, encounterId: string): LogView | null {
    const { name } = this.entityRow(encounterId);
    const creatures = this.encounterView(encounterId).creatures;
    const who = creatures.map((creature) => `${creature.count} ${creature.name}`).join(', ');
    const text = `Fought ${name}${who && `: ${who}`}`;
    const id = this.log.run(`Logged a fight: ${name}`, (write) =>
      this.logLine(write, { kind: 'fight', text, encounterId }),
    );
    const line = id && this.row('log_entry', id);
    return line ? logView(line, (cardId) => this.row('entity', cardId)?.name ?? null) : null;
  },
};

/** Every change of who fights in an encounter is made here, as one step. */
export function changeCreatures<T>(
  campaign: Campaign,
  encounterId: string,
  label: string,
  change: (write: Writer) => T,
): T {
  return campaign.log.run(label, (write) => {
    adoptLegacyCreatures(campaign, write, encounterId);
    const before = activeRows(campaign, encounterId);
    const answer = change(write);
    syncFight(campaign, write, encounterId, before, activeRows(campaign, encounterId));
    return answer;
  });
}

/** Puts so many more of a creature into an encounter. */
export function putCreature(
  campaign: Campaign,
  write: Writer,
  encounterId: string,
  entityId: string,
  count: number,
): CreatureRow {
  const row = creatureRow(campaign, encounterId, entityId);
  if (row) {
    const all = row.count + count;
    if (all > MOST) throw new Error(`An encounter can have at most ${MOST} of one creature`);
    write.update('encounter_creature', row.id, { count: all });
    return row;
  }
  const last = activeRows(campaign, encounterId).at(-1);
  const id = randomUUID();
  const line = {
    encounter_id: encounterId,
    entity_id: entityId,
    count,
    sort: (last?.sort ?? 0) + 1,
  };
  write.insert('encounter_creature', { id, ...line });
  return write.get('encounter_creature', id)!;
}

/** The creatures of an encounter, in their order. */
function activeRows(campaign: Campaign, encounterId: string): CreatureRow[] {
  const isOfEncounter = "encounter_id = ? AND status = 'active' ORDER BY sort, rowid";
  return campaign.rows('encounter_creature', isOfEncounter, encounterId);
}

export function creatureRow(
  campaign: Campaign,
  encounterId: string,
  entityId: string,
): CreatureRow | undefined {
  return activeRows(campaign, encounterId).find((row) => row.entity_id === entityId);
}

type Line = Pick<CreatureRow, 'entity_id' | 'count' | 'notes' | 'sort'>;

/** What another encounter with the same creatures starts with. */
function creatureLinesOf(campaign: Campaign, encounterId: string): Line[] {
  if (hasRows(campaign, encounterId)) {
    return activeRows(campaign, encounterId).map(({ entity_id, count, notes, sort }) => ({
      entity_id,
      count,
      notes,
      sort,
    }));
  }
  const linked = "target_id = ? AND type = 'IN_ENCOUNTER' AND status = 'active' ORDER BY rowid";
  return campaign
    .rows('relationship', linked, encounterId)
    .map(({ source_id }) => campaign.entityRow(source_id))
    .filter(({ status }) => status !== 'defunct')
    .map((card, index) => ({
      entity_id: card.id,
      count: legacyCount(card),
      notes: '',
      sort: index + 1,
    }));
}

/** Older encounters are only linked to their creatures; before the first change they get lines. */
function adoptLegacyCreatures(campaign: Campaign, write: Writer, encounterId: string): void {
  if (hasRows(campaign, encounterId)) return;
  insertLines(write, encounterId, creatureLinesOf(campaign, encounterId));
}

function insertLines(write: Writer, encounterId: string, lines: readonly Line[]): void {
  for (const line of lines) {
    write.insert('encounter_creature', { id: randomUUID(), encounter_id: encounterId, ...line });
  }
}

function hasRows(campaign: Campaign, encounterId: string): boolean {
  return campaign.rows('encounter_creature', 'encounter_id = ? LIMIT 1', encounterId).length > 0;
}
