import { randomUUID } from 'node:crypto';
import type { Campaign } from '@main/campaign';
import type { TableRows } from '@main/store/tables';
import type { Writer } from '@main/store/writer';
import { type Attributes, textOf } from '@shared/cards/cards';
import { ENCOUNTER_TARGETS, type EncountersView } from '@shared/combat/encounters';
import { byName } from '@shared/store/byName';
import { isEncounterCard } from '@shared/store/cardTypes';
import { groupBy } from '@shared/store/groupBy';

export const encounterOperations = {
  encountersView(this: Campaign): EncountersView {
    return this.whileUnchanged('encounters', () => viewEncounters(this));
  },

  /** Plans an encounter where the party is, unless another place, or none, is given. */
  createEncounter(
    this: Campaign,
    name: string,
    locationId: string | null | undefined = this.partyStop()?.locationId,
  ): string {
    return this.log.run(`Planned encounter ${name}`, (write) => {
      const attributes = { target: 'moderate', tactics: '', summary: '' };
      const id = this.insertEntity(write, { type: 'ENCOUNTER', name, attributes, place: false });
      if (locationId) {
        const place = { targetId: locationId, type: 'LOCATED_AT', isSecret: false };
        this.createRelationship({ sourceId: id, ...place });
      }
      return id;
    });
  },

  /** Without a sheet it goes on the one of the session being played, else prepared. */
  encounterToPrep(this: Campaign, id: string, prepId?: string): { number: number; added: boolean } {
    const { name } = this.entityRow(id);
    const number = prepId ? this.prepRow(prepId).number : this.sessionNumbers().currentNumber;
    return this.log.run(`Added ${name} to the prep for session ${number}`, (write) => {
      const sheetId = prepId ?? this.createPrep(number);
      const isLine = "prep_id = ? AND entity_id = ? AND status = 'active'";
      const added = this.rows('prep_item', isLine, sheetId, id).length === 0;
      if (added) insertPrepEncounter(this, write, sheetId, id);
      return { number, added };
    });
  },
};

function viewEncounters(campaign: Campaign): EncountersView {
  const onBoard = new Set(
    campaign.db
      .prepare("SELECT entity_id FROM board_item WHERE kind = 'card' AND status = 'active'")
      .pluck()
      .all(),
  );
  const places = placesOfCards(campaign);
  const creatures = groupBy(
    campaign.rows('encounter_creature', "status = 'active' ORDER BY sort"),
    (line) => line.encounter_id,
  );
  const party = campaign
    .cardsInPlay()
    .filter(({ type, status }) => type === 'PC' && status === 'active');
  const encounters = encounterCards(campaign).map(({ id, name, created_at, attributes }) => ({
    id,
    name,
    createdAt: created_at,
    onBoard: onBoard.has(id),
    locationId: places.get(id)?.id ?? null,
    locationName: places.get(id)?.name ?? null,
    target: ENCOUNTER_TARGETS.find((target) => target === attributes.target) ?? 'moderate',
    tactics: textOf(attributes, 'tactics'),
    notes: textOf(attributes, 'summary'),
    scene: textOf(attributes, 'scene'),
    creatures: (creatures.get(id) ?? []).map((line) => ({ entityId: line.entity_id })),
    pcs: party.map((pc) => ({ id: pc.id, in: !isLeftOut(pc.id, attributes) })),
  }));
  return { encounters: encounters.sort(byName) };
}

/** The place that each card's first "located at" link points to. */
function placesOfCards(campaign: Campaign): Map<string, { id: string; name: string }> {
  const places = campaign.db
    .prepare<[], { cardId: string; id: string; name: string }>(
      `SELECT source_id AS cardId, entity.id, entity.name
       FROM relationship JOIN entity ON entity.id = target_id
       WHERE relationship.type = 'LOCATED_AT' AND relationship.status = 'active'
       ORDER BY relationship.rowid DESC`,
    )
    .all();
  return new Map(places.map(({ cardId, id, name }) => [cardId, { id, name }]));
}

function isLeftOut(pcId: string, { pcs_out: out }: Attributes): boolean {
  return Array.isArray(out) && out.includes(pcId);
}

function encounterCards(campaign: Campaign): TableRows['entity'][] {
  return campaign.cardsInPlay().filter(isEncounterCard);
}

/** An encounter is a likely scene, last on its sheet; answers the new line's id. */
function insertPrepEncounter(
  campaign: Campaign,
  write: Writer,
  prepId: string,
  encounterId: string,
): string {
  const id = randomUUID();
  write.insert('prep_item', {
    id,
    prep_id: prepId,
    kind: 'scene',
    scene_type: 'combat',
    entity_id: encounterId,
    sort: campaign.nextPrepSort(prepId, 'scene'),
  });
  return id;
}
