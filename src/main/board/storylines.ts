import { randomUUID } from 'node:crypto';
import { isGone } from '@main/basics/failures';
import type { Campaign } from '@main/campaign';
import type { TableRows } from '@main/store/tables';
import type { Writer } from '@main/store/writer';
import type { Position } from '@shared/basics/schemas';
import type { StorylinePatch } from '@shared/board/boardItemRequests';
import type { BoardSummary } from '@shared/board/boards';
import { nextStorylineColour } from '@shared/board/storylineLooks';

export const storylineOperations = {
  /** A storyline comes with a board of its own. */
  createStoryline(this: Campaign, title: string): BoardSummary {
    const storylineId = randomUUID();
    const boardId = randomUUID();
    const colour = nextStorylineColour(
      this.boards().map(({ storyline }) => storyline?.colour ?? null),
    );
    this.log.run(`Added storyline ${title}`, (write) => {
      write.insert('storyline', { id: storylineId, title, colour });
      write.insert('board', { id: boardId, name: title, storyline_id: storylineId });
    });
    return this.boards().find(({ id }) => id === boardId)!;
  },

  updateStoryline(this: Campaign, storylineId: string, patch: StorylinePatch): void {
    const storyline = this.storylineRow(storylineId);
    const { isMajor, ...fields } = patch;
    this.log.run(`Edited storyline ${patch.title ?? storyline.title}`, (write) => {
      write.update('storyline', storylineId, { ...fields, is_major: isMajor });
      write.update('board', this.storylineBoard(storylineId).id, { name: patch.title });
    });
  },

  setStorylineRemoved(this: Campaign, storylineId: string, removed: boolean): void {
    const { title } = this.storylineRow(storylineId);
    const label = removed ? `Moved storyline ${title} to History` : `Restored storyline ${title}`;
    this.log.run(label, (write) => {
      write.update('storyline', storylineId, { removed });
    });
  },

  storylineBoard(this: Campaign, storylineId: string): TableRows['board'] {
    const [board] = this.rows('board', 'storyline_id = ?', storylineId);
    if (!board) throw isGone('That storyline', 'board', storylineId);
    return board;
  },

  addToStoryline(this: Campaign, entityId: string, storylineId: string, position: Position): void {
    const card = this.entityRow(entityId);
    const storyline = this.storylineRow(storylineId);
    this.log.run(`Added ${card.name} to ${storyline.title}`, (write) => {
      const { id: boardId } = this.storylineBoard(storylineId);
      this.linkToStoryline(write, entityId, storylineId, boardId, position);
    });
  },

  /**
   * Makes a card a member of a storyline and puts it on the storyline's board, within the caller's
   * step. A card that was there before comes back to its old place.
   */
  linkToStoryline(
    this: Campaign,
    write: Writer,
    entityId: string,
    storylineId: string,
    boardId: string,
    position: Position,
  ): void {
    this.joinStoryline(write, entityId, storylineId);
    const twin = this.boardSettings().linkPositions
      ? this.cardItems(this.globalBoard().id, entityId)[0]
      : undefined;
    const [first, ...others] = this.cardItems(boardId, entityId, true);
    if (!first) {
      const place = twin ?? this.uncoveredSpot(boardId, position);
      this.insertCardItem(write, boardId, entityId, place);
      return;
    }
    write.update('board_item', first.id, { status: 'active', x: twin?.x, y: twin?.y });
    for (const { id } of others) write.update('board_item', id, { status: 'active' });
  },

  joinStoryline(this: Campaign, write: Writer, entityId: string, storylineId: string): void {
    const [membership] = membershipsOf(this, entityId, storylineId);
    if (membership) write.update('storyline_entity', membership.id, { status: 'active' });
    else {
      write.insert('storyline_entity', {
        id: randomUUID(),
        storyline_id: storylineId,
        entity_id: entityId,
      });
    }
  },

  removeFromStoryline(this: Campaign, entityId: string, storylineId: string): void {
    const card = this.entityRow(entityId);
    const storyline = this.storylineRow(storylineId);
    this.log.run(`Took ${card.name} off ${storyline.title}`, (write) => {
      for (const { id } of membershipsOf(this, entityId, storylineId)) {
        write.update('storyline_entity', id, { status: 'defunct' });
      }
      for (const { id } of this.cardItems(this.storylineBoard(storylineId).id, entityId)) {
        write.update('board_item', id, { status: 'defunct' });
      }
    });
  },
};

function membershipsOf(campaign: Campaign, entityId: string, storylineId: string) {
  return campaign.rows(
    'storyline_entity',
    'entity_id = ? AND storyline_id = ?',
    entityId,
    storylineId,
  );
}
