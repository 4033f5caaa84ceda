import type { Campaign } from '@main/campaign';
import type { TableRows } from '@main/store/tables';

export const byIdOperations = {
  /** A card's name, whatever its status; "?" when it is gone. */
  nameOf(this: Campaign, entityId: string): string {
    return this.row('entity', entityId)?.name ?? '?';
  },

  entityRow(this: Campaign, id: string): TableRows['entity'] {
    return found(this.row('entity', id), 'entity', id);
  },

  relationshipRow(this: Campaign, id: string): TableRows['relationship'] {
    return found(this.row('relationship', id), 'link', id);
  },

  itemRow(this: Campaign, id: string): TableRows['board_item'] {
    return found(this.row('board_item', id), 'board item', id);
  },

  boardRow(this: Campaign, id: string): TableRows['board'] {
    return found(this.row('board', id), 'board', id);
  },

  storylineRow(this: Campaign, id: string): TableRows['storyline'] {
    return found(this.row('storyline', id), 'storyline', id);
  },

  abilityRow(this: Campaign, id: string): TableRows['ability'] {
    return found(this.row('ability', id), 'ability', id);
  },
};

function found<Row>(row: Row | null, thing: string, id: string): Row {
  if (!row) throw new Error(`No ${thing} with id ${id}`);
  return row;
}
