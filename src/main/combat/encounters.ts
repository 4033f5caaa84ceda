import type { Campaign } from '@main/campaign';
import { putCardAt } from '@main/cards/whereCard';
import type { EncounterPatch } from '@shared/combat/requests';

/** What every new encounter starts with. */
export const NEW_ENCOUNTER = { target: 'moderate', tactics: '', summary: '' };

export const encounterOperations = {
  /** Plans an encounter where the party is, unless another place, or none, is given. */
  createEncounter(
    this: Campaign,
    name: string,
    locationId: string | null | undefined = this.partyPlaceId(),
  ): string {
    return this.log.run(`Planned encounter ${name}`, (write) => {
      const attributes = NEW_ENCOUNTER;
      const id = this.insertEntity(write, { type: 'ENCOUNTER', name, attributes, place: false });
      if (locationId) putCardAt(this, write, id, this.entityRow(locationId));
      return id;
    });
  },

  updateEncounter(this: Campaign, id: string, patch: EncounterPatch): void {
    const { name, locationId, notes, battleMapId, pcsOut, ...same } = patch;
    const card = this.entityRow(id);
    this.log.run(`Edited encounter ${name ?? card.name}`, (write) => {
      const changed = { ...same, summary: notes, battle_map_id: battleMapId, pcs_out: pcsOut };
      const given = Object.entries(changed).filter(([, value]) => value !== undefined);
      const attributes = { ...card.attributes, ...Object.fromEntries(given) };
      write.update('entity', id, { name, attributes });
      if (locationId !== undefined) {
        putCardAt(this, write, id, locationId ? this.entityRow(locationId) : null);
      }
      const wereOut = Array.isArray(card.attributes.pcs_out) ? card.attributes.pcs_out : [];
      for (const pcId of pcsOut ? wereOut.filter((one) => !pcsOut.includes(one)) : []) {
        if (this.row('entity', pcId)) this.joinFights(write, pcId, id);
      }
    });
  },

  /** A copy with everything in it but the creatures' own cards, which both use; answers its id. */
  saveEncounterAs(this: Campaign, id: string, name: string): string {
    const from = this.entityRow(id);
    const { locationId } = this.encounterView(id);
    const label = `Saved ${from.name} as ${name}`;
    return this.log.run(label, (write) => {
      const { attributes } = from;
      const copy = this.insertEntity(write, { type: 'ENCOUNTER', name, attributes, place: false });
      if (locationId) putCardAt(this, write, copy, this.entityRow(locationId));
      this.copyCreatures(write, id, copy);
      const folders = this.itemFolders('encounter');
      const folder = folders.of[id];
      if (folder) {
        const of = { ...folders.of, [copy]: folder };
        this.setItemFolders('encounter', { ...folders, of }, label);
      }
      return copy;
    });
  },

  encounterToBoard(this: Campaign, id: string): void {
    const { name } = this.entityRow(id);
    const board = this.globalBoard().id;
    const items = this.cardItems(board, id, true);
    if (items.some(({ status }) => status === 'active')) return;
    this.log.run(`Put ${name} on the board`, (write) => {
      if (items[0]) write.update('board_item', items[0].id, { status: 'active' });
      else this.insertCardItem(write, board, id, this.freeGlobalSpot());
    });
  },
};
