import { randomUUID } from 'node:crypto';
import type { Campaign } from '@main/campaign';
import type { Writer } from '@main/store/writer';
import { NEW_ENCOUNTER } from './encounters';

export const encounterPrepOperations = {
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

  /** Plans an encounter on a prep sheet; answers the new line's id. */
  addPrepEncounter(this: Campaign, prepId: string): string {
    const { number } = this.prepRow(prepId);
    return this.log.run(`Added an encounter to the prep for session ${number}`, (write) => {
      const id = this.insertEntity(write, {
        type: 'ENCOUNTER',
        name: 'New encounter',
        attributes: NEW_ENCOUNTER,
        place: false,
      });
      return insertPrepEncounter(this, write, prepId, id);
    });
  },
};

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
