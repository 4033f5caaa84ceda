import type { Campaign } from '@main/campaign';
import type { TableRows } from '@main/store/tables';

type Card = TableRows['entity'];
type Cells = (string | number | null)[];

/** The cards of each open campaign as they were read last, with the cells they were made of. */
const shelves = new WeakMap<Campaign, Map<unknown, { cells: Cells; card: Card }>>();

export const cardsInPlayOperations = {
  /**
   * Every card that isn't in History. After a change most cards are what they were: those stay the
   * same objects, so what is worked out from a card can be kept with it. They are only to be read.
   */
  cardsInPlay(this: Campaign): readonly Card[] {
    return this.whileUnchanged('cards in play', () => {
      const before = shelves.get(this);
      const shelf: typeof before = new Map();
      shelves.set(this, shelf);
      return readCells(this).map((cells) => {
        const last = before?.get(cells[0]);
        const isSame = last?.cells.every((cell, index) => cell === cells[index]);
        const shelved = last && isSame ? last : { cells, card: toCard(cells) };
        shelf.set(cells[0], shelved);
        return shelved.card;
      });
    });
  },
};

function readCells(campaign: Campaign): Cells[] {
  return campaign.db
    .prepare<[], Cells>(
      `SELECT id, type, name, attributes, tags, status, parent_id, created_at, hidden
       FROM entity WHERE status != 'defunct' ORDER BY rowid`,
    )
    .raw()
    .all();
}

function toCard(cells: Cells): Card {
  const [id, type, name, attributes, tags, status, parent_id, created_at, hidden] = cells;
  return {
    id,
    type,
    name,
    attributes: JSON.parse(attributes as string),
    tags: JSON.parse(tags as string),
    status,
    parent_id,
    created_at,
    hidden: hidden === 1,
  } as Card;
}
