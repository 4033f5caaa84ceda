import type { Campaign } from '@main/campaign';
import { groupBy } from '@shared/basics/groupBy';
import type { DeskStoryline, DeskView } from '@shared/desk/deskView';
import { partyOf } from './party';

const DESK = Symbol('desk');
const CARDS_ON_BOARDS = Symbol('cards on boards');

export const deskViewOperations = {
  deskView(this: Campaign): DeskView {
    return this.whileUnchanged(DESK, () => viewDesk(this));
  },
};

function viewDesk(campaign: Campaign): DeskView {
  const maps = campaign.maps();
  const shown = campaign.setting('active_map_id');
  return {
    storylines: storylinesOf(campaign),
    party: partyOf(campaign),
    map: maps.find(({ id }) => id === shown) ?? maps[0] ?? null,
    maps,
  };
}

function storylinesOf(campaign: Campaign): DeskStoryline[] {
  const cardCounts = campaign.whileSame(['board_item', 'entity'], CARDS_ON_BOARDS, () =>
    countCards(campaign),
  );
  const { storylines } = campaign.timeline();
  return campaign.boards().flatMap(({ id: boardId, storylineId, storyline }) => {
    if (!storylineId || !storyline) return [];
    const timed = storylines.find((one) => one.storylineId === storylineId);
    const statusNow = timed?.projectedStatus ?? storyline.status;
    const cardCount = cardCounts.get(boardId) ?? 0;
    return [{ boardId, storylineId, ...storyline, statusNow, cardCount }];
  });
}

function countCards(campaign: Campaign): Map<string, number> {
  const shown = campaign.cardsInPlay().filter(({ status }) => status !== 'stashed');
  const ids = new Set(shown.map(({ id }) => id));
  const items = campaign
    .allRows('board_item')
    .filter(({ status, entity_id }) => status === 'active' && ids.has(entity_id ?? ''));
  const onBoards = groupBy(items, ({ board_id }) => board_id);
  // A card can have mirrors on its board.
  const countOf = (some: typeof items) => new Set(some.map(({ entity_id }) => entity_id)).size;
  return new Map([...onBoards].map(([boardId, some]) => [boardId, countOf(some)]));
}
