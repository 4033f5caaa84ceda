import { randomUUID } from 'node:crypto';
import type { Campaign } from '@main/campaign';
import type { TableRows } from '@main/store/tables';
import { textOf } from '@shared/cards/cards';
import { PREP_LABELS, type PrepItemFields } from '@shared/sessions/prep';
import type { RowStatus } from '@shared/shell/schemas';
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
    this.log.run(`Added a ${PREP_LABELS[kind]} to the prep for session ${number}`, (write) => {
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

  prepItemRow(this: Campaign, id: string): PrepItemRow {
    return this.existingRow('prep_item', id, 'prep line');
  },
};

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
