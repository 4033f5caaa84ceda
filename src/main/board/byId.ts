import type { Campaign } from '@main/campaign';
import type { TableRows } from '@main/store/tables';

export const byIdOperations = {
  /** A card's name, whatever its status; "?" when it is gone. */
  nameOf(this: Campaign, entityId: string): string {
    return this.row('entity', entityId)?.name ?? '?';
  },

  entityRow(this: Campaign, id: string): TableRows['entity'] {
    return this.existingRow('entity', id, 'entity');
  },

  relationshipRow(this: Campaign, id: string): TableRows['relationship'] {
    return this.existingRow('relationship', id, 'link');
  },

  itemRow(this: Campaign, id: string): TableRows['board_item'] {
    return this.existingRow('board_item', id, 'board item');
  },

  boardRow(this: Campaign, id: string): TableRows['board'] {
    return this.existingRow('board', id, 'board');
  },

  storylineRow(this: Campaign, id: string): TableRows['storyline'] {
    return this.existingRow('storyline', id, 'storyline');
  },

  abilityRow(this: Campaign, id: string): TableRows['ability'] {
    return this.existingRow('ability', id, 'ability');
  },
};
