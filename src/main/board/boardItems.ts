import { randomUUID } from 'node:crypto';
import type { Campaign } from '@main/campaign';
import type { TableRows } from '@main/store/tables';
import type { Writer } from '@main/store/writer';
import type { Position, RowStatus } from '@shared/basics/schemas';
import type { HiddenKind, ItemSize, PlaceMode } from '@shared/board/boardItemRequests';
import type { ItemView } from '@shared/board/boards';
import { besideOthers, freeSpot, type Lying } from '@shared/board/freeSpot';
import type { EntityView } from '@shared/cards/cards';
import { toItemView } from './boardView';

type BoardItem = TableRows['board_item'];

export const boardItemOperations = {
  /** Where a card goes that is made away from the board. */
  freeGlobalSpot(this: Campaign): Position {
    return freeSpot({ x: 0, y: 0 }, this.lyingOn(this.globalBoard().id));
  },

  /** All that new cards keep off: the other cards and notes, and maps with all that is named on them. */
  lyingOn(this: Campaign, boardId: string): Lying[] {
    const isMap = `json_extract(content, '$.mapId') IS NOT NULL
      OR json_extract(content, '$.image') IN (SELECT image_path FROM map)`;
    return this.db
      .prepare<[string], Lying>(
        `SELECT x, y, iif(${isMap}, w, NULL) AS w, iif(${isMap}, h, NULL) AS h
         FROM board_item WHERE board_id = ? AND status = 'active'`,
      )
      .all(boardId);
  },

  /** The place on a board, or one beside it: no card hides another. */
  uncoveredSpot(this: Campaign, boardId: string, place: Position): Position {
    const isCard = "board_id = ? AND status = 'active' AND kind = 'card'";
    return besideOthers(place, this.rows('board_item', isCard, boardId));
  },

  /** Where a card stands on a board: more than once when it is mirrored. */
  cardItems(
    this: Campaign,
    boardId: string,
    entityId: string,
    includeRemoved = false,
  ): BoardItem[] {
    const items = this.rows(
      'board_item',
      "entity_id = ? AND board_id = ? AND kind = 'card' ORDER BY rowid",
      entityId,
      boardId,
    );
    return includeRemoved ? items : items.filter(({ status }) => status === 'active');
  },

  /** The campaign's board, unless the card is only on a storyline's. */
  boardShowing(this: Campaign, entityId: string): string {
    const { id: globalId } = this.globalBoard();
    const isShown = "entity_id = ? AND kind = 'card' AND status = 'active' ORDER BY rowid";
    const boardIds = this.rows('board_item', isShown, entityId).map((item) => item.board_id);
    const elsewhere = boardIds.find((id) => {
      const storylineId = this.row('board', id)?.storyline_id;
      return storylineId && !this.row('storyline', storylineId)?.removed;
    });
    return boardIds.includes(globalId) ? globalId : (elsewhere ?? globalId);
  },

  /** Puts a card on a board within the caller's step, unless it stands there already. */
  placeCard(
    this: Campaign,
    write: Writer,
    boardId: string,
    entityId: string,
    position: Position,
  ): void {
    if (this.cardItems(boardId, entityId).length > 0) return;
    this.insertCardItem(write, boardId, entityId, position);
  },

  insertCardItem(
    this: Campaign,
    write: Writer,
    boardId: string,
    entityId: string,
    { x, y }: Position,
  ): void {
    write.insert('board_item', {
      id: randomUUID(),
      board_id: boardId,
      kind: 'card',
      entity_id: entityId,
      x,
      y,
    });
  },

  /** Answers the card, or for "copy" the copy. */
  placeExisting(
    this: Campaign,
    boardId: string,
    entityId: string,
    position: Position,
    mode: PlaceMode,
  ): EntityView {
    const board = this.boardRow(boardId);
    const { name } = this.entityRow(entityId);
    const storylineId = board.storyline_id;
    const labels = {
      add: `Put ${name} on the board`,
      mirror: `Mirrored ${name} on the board`,
      copy: `Copied ${name} as a new card`,
    } satisfies Record<PlaceMode, string>;

    const placedId = this.log.run(labels[mode], (write) => {
      if (mode === 'mirror') {
        if (storylineId) this.joinStoryline(write, entityId, storylineId);
        this.insertCardItem(write, boardId, entityId, position);
        return entityId;
      }
      const cardId = mode === 'copy' ? this.duplicateEntity(entityId).id : entityId;
      if (storylineId) {
        const isThere = this.cardItems(boardId, cardId).length > 0;
        this.linkToStoryline(write, cardId, storylineId, boardId, position);
        const [item] = this.cardItems(boardId, cardId);
        if (!isThere && !this.boardSettings().linkPositions) moveTo(write, [item!], position);
      } else if (mode === 'copy') moveTo(write, this.cardItems(boardId, cardId), position);
      else this.putBack(write, boardId, cardId, position);
      return cardId;
    });
    return this.entityView(placedId);
  },

  /** A card that was taken off comes back; one that wasn't stands there once more. */
  putBack(
    this: Campaign,
    write: Writer,
    boardId: string,
    entityId: string,
    { x, y }: Position,
  ): void {
    const items = this.cardItems(boardId, entityId, true);
    const removed = items.find(({ status }) => status === 'defunct');
    if (removed) write.update('board_item', removed.id, { status: 'active', x, y });
    else this.insertCardItem(write, boardId, entityId, { x, y });
  },

  addNote(this: Campaign, input: { boardId: string; position: Position; text: string }): ItemView {
    const id = randomUUID();
    const { id: board_id } = this.boardRow(input.boardId);
    this.log.run('Added a note', (write) => {
      const content = { text: input.text };
      write.insert('board_item', { id, board_id, kind: 'note', ...input.position, content });
    });
    return toItemView(this.itemRow(id));
  },

  updateNote(this: Campaign, itemId: string, text: string): void {
    if (this.itemRow(itemId).kind !== 'note') throw new Error('Only notes have editable text');
    this.log.run('Edited a note', (write) => {
      write.update('board_item', itemId, { content: { text } });
    });
  },

  /** Takes any item off its board, or puts it back. */
  setNoteStatus(this: Campaign, itemId: string, status: RowStatus): void {
    const item = this.itemRow(itemId);
    const removed = status === 'defunct';
    const label = item.entity_id
      ? `${removed ? 'Took' : 'Put'} ${this.nameOf(item.entity_id)} ${removed ? 'off' : 'back on'} the board`
      : `${removed ? 'Removed' : 'Restored'} ${thingOf(this, item)}`;
    this.log.run(label, (write) => {
      write.update('board_item', itemId, { status });
    });
  },

  setHidden(this: Campaign, kind: HiddenKind, id: string, hidden: boolean): void {
    const item = kind === 'item' ? this.itemRow(id) : null;
    const verb = hidden ? 'Hid' : 'Unhid';
    if (kind === 'string') {
      const link = this.linkName(this.relationshipRow(id));
      this.log.run(`${verb} link ${link}`, (write) => write.update('relationship', id, { hidden }));
    } else if (item && !item.entity_id) {
      const thing = thingOf(this, item);
      this.log.run(`${verb} ${thing}`, (write) => write.update('board_item', id, { hidden }));
    } else {
      const card = this.entityRow(item?.entity_id ?? id);
      this.log.run(`${verb} ${card.name}`, (write) => write.update('entity', card.id, { hidden }));
    }
  },

  /** Null is the standard size. */
  resizeItem(this: Campaign, itemId: string, size: ItemSize | null, position?: Position): void {
    const item = this.itemRow(itemId);
    const box = {
      w: size && Math.round(size.w),
      h: size && Math.round(size.h),
      x: position && Math.round(position.x),
      y: position && Math.round(position.y),
    };
    const label = size ? `Resized ${thingOf(this, item)}` : 'Reset the size';
    this.log.run(label, (write) => {
      write.update('board_item', itemId, box);
      if (!this.boardSettings().linkPositions) return;
      for (const twin of this.twins(itemId)) write.update('board_item', twin.id, box);
    });
  },

  /** A folded building or place hides the cards inside it. */
  foldItem(this: Campaign, itemId: string, folded: boolean): void {
    const item = this.itemRow(itemId);
    const { folded: _, ...content } = item.content ?? {};
    const name = item.entity_id ? this.nameOf(item.entity_id) : 'a card';
    this.log.run(`${folded ? 'Folded' : 'Opened'} ${name}`, (write) => {
      const next = folded ? { ...content, folded: true } : content;
      write.update('board_item', itemId, { content: orNull(next) });
    });
  },

  /** Where an item's card stands on the other boards. A mirror on the same board has a place of its own. */
  twins(this: Campaign, itemId: string): BoardItem[] {
    const { entity_id: entityId } = this.itemRow(itemId);
    if (!entityId) return [];
    const isShown = "entity_id = ? AND status = 'active' AND kind = 'card' ORDER BY rowid";
    const items = firstOnEach(this.rows('board_item', isShown, entityId));
    return items.some(({ id }) => id === itemId) ? items.filter(({ id }) => id !== itemId) : [];
  },
};

/** Of a card's items the first on each board: these share their place when boards are linked. */
export function firstOnEach(items: readonly BoardItem[]): BoardItem[] {
  const boardIds = items.map(({ board_id }) => board_id);
  return items.filter(({ board_id }, at) => boardIds.indexOf(board_id) === at);
}

function moveTo(write: Writer, items: BoardItem[], { x, y }: Position): void {
  for (const { id } of items) write.update('board_item', id, { x, y });
}

/** An item within a sentence. */
export function thingOf(campaign: Campaign, item: BoardItem): string {
  if (item.entity_id) return campaign.nameOf(item.entity_id);
  return item.kind === 'image' ? 'a picture' : 'a note';
}

/** A card item without anything to keep has no content at all. */
export function orNull(content: Record<string, unknown>): Record<string, unknown> | null {
  return Object.keys(content).length > 0 ? content : null;
}
