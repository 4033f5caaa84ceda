import { randomUUID } from 'node:crypto';
import type { Campaign } from '@main/campaign';
import type { TableRows } from '@main/store/tables';
import type { Writer } from '@main/store/writer';
import type { RowStatus } from '@shared/basics/schemas';
import { textOf } from '@shared/cards/cards';
import { PREP_LABELS, type PrepItemFields } from '@shared/sessions/prep';
import type { PrepKind } from '@shared/store/sessionKinds';
import { readStatBlock, statLine } from '@shared/store/statBlock';

export type PrepItemRow = TableRows['prep_item'];

export const prepLineOperations = {
  /** Adds a line at the end of its section; a card it is tied to fills in what `fields` leave out. */
  addPrepItem(this: Campaign, prepId: string, kind: PrepKind, fields: PrepItemFields = {}): string {
    const { number } = this.prepRow(prepId);
    const card = fields.entityId ? this.row('entity', fields.entityId) : null;
    const filled: PrepItemFields = {
      sceneType: kind === 'scene' ? 'exploration' : null,
      ...(card && prepFromCard(kind, card)),
      ...fields,
      title: fields.title || card?.name,
    };
    const id = randomUUID();
    const what = `${kind === 'npc' ? 'an' : 'a'} ${PREP_LABELS[kind]}`;
    this.log.run(`Added ${what} to the prep for session ${number}`, (write) => {
      write.insert('prep_item', {
        id,
        prep_id: prepId,
        kind,
        sort: this.nextPrepSort(prepId, kind),
        ...columnsOf(filled),
      });
    });
    return id;
  },

  /** A line on a person or a secret shares its words with them, and with their other lines. */
  updatePrepItem(this: Campaign, id: string, patch: PrepItemFields): void {
    const line = this.prepItemRow(id);
    const entityId = patch.entityId === undefined ? line.entity_id : patch.entityId;
    if (line.kind === 'npc' && entityId) {
      editPerson(this, line, entityId, patch);
      return;
    }
    const card = patch.entityId ? this.entityRow(patch.entityId) : null;
    const filled = card
      ? // Without a title of its own, a line would be nameless once its card was deleted for good.
        { ...prepFromCard(line.kind, card), title: line.title || card.name, ...patch }
      : patch;
    this.log.run(`Edited ${PREP_LABELS[line.kind]} ${line.title}`.trim(), (write) => {
      const shared = line.kind === 'discovery' ? shareText(this, write, line, filled) : filled;
      write.update('prep_item', id, columnsOf(shared));
      if (entityId !== line.entity_id && isOnlyForLine(this, line)) {
        write.remove('entity', line.entity_id!);
      }
    });
  },

  /** Changes places with the line above or below it in its section. */
  movePrepItem(this: Campaign, id: string, direction: -1 | 1): void {
    const line = this.prepItemRow(id);
    const lines = this.rows(
      'prep_item',
      "prep_id = ? AND kind = ? AND status = 'active' ORDER BY sort, rowid",
      line.prep_id,
      line.kind,
    );
    const other = lines[lines.findIndex((one) => one.id === id) + direction];
    if (!other || line.status !== 'active') return;
    this.log.run(`Moved ${PREP_LABELS[line.kind]} ${line.title}`.trim(), (write) => {
      write.update('prep_item', id, { sort: other.sort });
      write.update('prep_item', other.id, { sort: line.sort });
    });
  },

  setPrepItemStatus(this: Campaign, id: string, status: RowStatus): void {
    const { kind, title } = this.prepItemRow(id);
    const verb = status === 'defunct' ? 'Removed' : 'Restored';
    this.log.run(`${verb} ${PREP_LABELS[kind]} ${title}`.trim(), (write) => {
      write.update('prep_item', id, { status });
    });
  },

  /** The place after the last line of a section; lines in History keep theirs. */
  nextPrepSort(this: Campaign, prepId: string, kind: PrepKind): number {
    return this.db
      .prepare('SELECT coalesce(max(sort), 0) + 1 FROM prep_item WHERE prep_id = ? AND kind = ?')
      .pluck()
      .get(prepId, kind) as number;
  },
};

/** Whether the card came with the line, as a new encounter does, and nobody has touched it since. */
function isOnlyForLine({ db }: Campaign, { id, entity_id }: PrepItemRow): boolean {
  const steps = db
    .prepare<[string | null], { seq: number }>('SELECT seq FROM command_row WHERE row_id = ?')
    .all(entity_id);
  const [making, ...later] = steps;
  if (!making || later.length > 0) return false;
  const isMadeThen = "SELECT 1 FROM command_row WHERE seq = ? AND row_id = ? AND change = 'insert'";
  return db.prepare(isMadeThen).get(making.seq, id) !== undefined;
}

/** What a card says about itself on a prep sheet. */
function prepFromCard(kind: PrepKind, { attributes }: TableRows['entity']): PrepItemFields {
  const firstOf = (...keys: string[]) =>
    keys.map((key) => textOf(attributes, key).trim()).find(Boolean) ?? '';
  switch (kind) {
    case 'npc':
      return {
        role: firstOf('motivation', 'goal'),
        description: firstOf('summary'),
        body: firstOf('quirk', 'mannerism', 'appearance'),
      };
    case 'threat': {
      const block = readStatBlock(attributes.statblock);
      return { stats: block ? statLine(block) : '', tactics: firstOf('tactics') };
    }
    default:
      return {};
  }
}

/** A person's line says what the card says; what is changed on one changes on both. */
function editPerson(
  campaign: Campaign,
  line: PrepItemRow,
  cardId: string,
  patch: PrepItemFields,
): void {
  const card = campaign.entityRow(cardId);
  const own = (key: string) => textOf(card.attributes, key);
  const isTied = cardId !== line.entity_id;
  const filled: PrepItemFields = isTied
    ? {
        ...patch,
        title: card.name,
        role: own('motivation') || line.role,
        description: own('summary') || line.description,
        body: line.body || prepFromCard('npc', card).body,
      }
    : patch;
  const { title, role, description } = filled;
  const attributes: Record<string, string> = {};
  if (role !== undefined && role !== own('motivation')) attributes.motivation = role;
  if (description !== undefined && description !== own('summary')) attributes.summary = description;
  // What the DM wrote of somebody without a card would be out of sight from now on.
  if (isTied && !line.entity_id && line.body && !own('flaws')) attributes.flaws = line.body;
  const name = (!isTied && title?.trim()) || undefined;

  campaign.log.run(`Edited NPC ${title ?? line.title}`.trim(), (write) => {
    write.update('prep_item', line.id, columnsOf({ ...filled, title: name ?? card.name }));
    const isChanged = (name && name !== card.name) || Object.keys(attributes).length > 0;
    if (isChanged) campaign.updateEntity(cardId, { name, attributes });
  });
}

/** Writes a line's text into the secret or clue card it is tied to, or takes over theirs. */
function shareText(
  campaign: Campaign,
  write: Writer,
  line: PrepItemRow,
  patch: PrepItemFields,
): PrepItemFields {
  const secretId = patch.secretId === undefined ? line.secret_id : patch.secretId;
  const cardId = patch.entityId === undefined ? line.entity_id : patch.entityId;
  const secret = secretId ? campaign.existingRow('secret', secretId, 'secret') : null;
  const card = !secret && cardId ? campaign.entityRow(cardId) : null;
  const isClue = card?.type === 'CLUE';
  if (!secret && !isClue) return patch;

  const isTied = secret ? secretId !== line.secret_id : cardId !== line.entity_id;
  const theirs = secret ? secret.text : textOf(card!.attributes, 'description');
  if (isTied && theirs) return { ...patch, body: theirs };
  const body = patch.body ?? (isTied ? line.body : undefined);
  if (body === undefined || body === theirs) return patch;
  if (secret) {
    write.update('secret', secret.id, { text: body });
    campaign.syncSecretText(write, { secretId: secret.id }, body);
  } else {
    campaign.updateEntity(card!.id, { attributes: { description: body } });
  }
  return patch;
}

function columnsOf(fields: PrepItemFields): Partial<PrepItemRow> {
  return {
    title: fields.title,
    body: fields.body,
    scene_type: fields.sceneType,
    target_start: fields.targetStart,
    target_end: fields.targetEnd,
    entity_id: fields.entityId,
    location_id: fields.locationId,
    discovery_id: fields.discoveryId,
    relationship_id: fields.relationshipId,
    secret_id: fields.secretId,
    description: fields.description,
    role: fields.role,
    stats: fields.stats,
    tactics: fields.tactics,
  };
}
