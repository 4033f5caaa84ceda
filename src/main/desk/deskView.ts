import type { Campaign } from '@main/campaign';
import type { DeskStoryline, DeskView } from '@shared/desk/deskView';
import { partyOf } from './party';

export const deskViewOperations = {
  deskView(this: Campaign): DeskView {
    return this.whileUnchanged('desk', () => viewDesk(this));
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
  const cardCounts = campaign.whileSame(['board_item'], 'cards on boards', () =>
    countCards(campaign),
  );
  return campaign.boards().flatMap(({ id: boardId, storylineId, storyline }) => {
    if (!storylineId || !storyline) return [];
    return [{ boardId, storylineId, ...storyline, cardCount: cardCounts.get(boardId) ?? 0 }];
  });
}

function countCards(campaign: Campaign): Map<string, number> {
  const counts = campaign.db
    .prepare<[], [boardId: string, cards: number]>(
      `SELECT board_id, count(*) FROM board_item
       WHERE kind = 'card' AND status = 'active' GROUP BY board_id`,
    )
    .raw()
    .all();
  return new Map(counts);
}
