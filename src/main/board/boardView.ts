import type { Campaign } from '@main/campaign';
import type { TableRows } from '@main/store/tables';
import type { BoardSettings, BoardSummary, BoardView, ItemView } from '@shared/board/boards';
import type { RelationshipView } from '@shared/board/links';
import { keptWith } from '@shared/store/keptWith';
import type { StorylineStatus } from '@shared/store/story';

export const boardViewOperations = {
  /** The global board, then the boards of the storylines that aren't in History. */
  boards(this: Campaign): BoardSummary[] {
    return this.db
      .prepare<[], SummaryRow>(
        `SELECT board.id, board.name, board.storyline_id, title, status, is_major, emblem, colour,
           banner
         FROM board LEFT JOIN storyline ON storyline.id = board.storyline_id
         WHERE removed IS NOT 1
         ORDER BY board.storyline_id IS NOT NULL, board.rowid`,
      )
      .all()
      .map(toBoardSummary);
  },

  boardSettings(this: Campaign): BoardSettings {
    const stringTypes = this.setting('string_types');
    return {
      linkPositions: this.setting('link_positions') === true,
      sharedStrings: this.setting('shared_strings') !== false,
      stringTypes: Array.isArray(stringTypes) ? stringTypes : [],
      typeColours: this.setting('type_colours') ?? {},
    };
  },

  boardView(this: Campaign, boardId: string): BoardView {
    return this.whileUnchanged(`board ${boardId}`, () => viewBoard(this, boardId));
  },
};

function viewBoard(campaign: Campaign, boardId: string): BoardView {
  const { id, name, storyline_id: storylineId } = campaign.boardRow(boardId);
  const boards = campaign.boards();
  const settings = campaign.boardSettings();
  const allItems = campaign.allRows('board_item');
  const items = campaign.madeOf(`items ${id}`, [allItems], () =>
    allItems.filter(({ board_id, status }) => board_id === id && status === 'active'),
  );
  const places = campaign.mapPictures(id).flatMap(({ regions }) => regions);
  const onBoard = [items, ...places.map(({ locationId }) => locationId)];
  const cardIds = campaign.madeOf(`cards ${id}`, onBoard, () => {
    const ids = [...items.map((item) => item.entity_id), ...onBoard.slice(1)];
    return new Set<unknown>(ids);
  });
  const cards = campaign
    .cardsInPlay()
    .filter(({ id, status }) => status !== 'stashed' && cardIds.has(id));
  const entities: BoardView['entities'] = {};
  for (const card of campaign.viewCards(cards)) entities[card.id] = card;

  // After a rename the same cards are shown, and with them the same notes and links.
  const shownIds = cards.map((card) => card.id);
  const shown = campaign.madeOf(`shown ${id}`, shownIds, () => new Set(shownIds));
  return {
    board: boards.find((board) => board.id === id) ?? { id, name, storylineId, storyline: null },
    boards,
    items: campaign.madeOf(`items shown ${id}`, [items, shown], () =>
      items.filter(({ entity_id: cardId }) => !cardId || shown.has(cardId)).map(toItemView),
    ),
    entities,
    relationships: linksBetween(campaign, shown, id, settings.sharedStrings ? null : id),
    undo: campaign.log.state(),
    settings,
    acts: campaign.numberedActs(),
  };
}

/** `linksOn` is the board whose links are shown, or null where every board shows the same. */
function linksBetween(
  campaign: Campaign,
  shown: ReadonlySet<string>,
  boardId: string,
  linksOn: string | null,
): RelationshipView[] {
  const links = campaign.allRows('relationship');
  const secrets = campaign.secretMap();
  return campaign.madeOf(`links shown ${boardId}`, [links, secrets, shown, linksOn], () =>
    links
      .filter(({ board_id, status }) => board_id === linksOn && status === 'active')
      .filter((link) => shown.has(link.source_id) && shown.has(link.target_id))
      .map((link) => campaign.toRelationshipView(link, secrets)),
  );
}

interface SummaryRow {
  id: string;
  name: string;
  storyline_id: string | null;
  title: string;
  status: StorylineStatus;
  is_major: number;
  emblem: string | null;
  colour: string | null;
  banner: string | null;
}

function toBoardSummary(row: SummaryRow): BoardSummary {
  const { id, name, storyline_id: storylineId, title, status, emblem, colour, banner } = row;
  if (!storylineId) return { id, name, storylineId, storyline: null };
  const storyline = { title, status, isMajor: row.is_major === 1, emblem, colour, banner };
  return { id, name: title, storylineId, storyline };
}

export const toItemView = keptWith((item: TableRows['board_item']): ItemView => {
  const { id, kind, entity_id: entityId, x, y, w, h, content, hidden } = item;
  return { id, kind, entityId, x, y, w, h, content, hidden } as ItemView;
});
