import type { Campaign } from '@main/campaign';
import { decode, type StoredRow } from '@main/store/rows';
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
      const { columns, rows } = readCells(this);
      return rows.map((cells) => {
        const last = before?.get(cells[0]);
        const isSame = last?.cells.every((cell, index) => cell === cells[index]);
        const shelved = last && isSame ? last : { cells, card: toCard(columns, cells) };
        shelf.set(cells[0], shelved);
        return shelved.card;
      });
    });
  },
};

function readCells(campaign: Campaign): { columns: string[]; rows: Cells[] } {
  const statement = campaign.db
    .prepare<[], Cells>("SELECT * FROM entity WHERE status != 'defunct' ORDER BY rowid")
    .raw();
  return { columns: statement.columns().map(({ name }) => name), rows: statement.all() };
}

function toCard(columns: string[], cells: Cells): Card {
  const row: StoredRow = {};
  for (const [index, column] of columns.entries()) row[column] = cells[index]!;
  return decode('entity', row);
}
