import type { Campaign } from '@main/campaign';
import type { TableRows } from '@main/store/tables';
import { keptWith } from '@shared/basics/keptWith';
import type { BoardSettings, BoardSummary, BoardView, ItemView } from '@shared/board/boards';
import type { RelationshipView } from '@shared/board/links';
import type { StorylineStatus } from '@shared/store/story';

const BOARD = Symbol('board');
const ITEMS = Symbol('items');
const IDS_SHOWN = Symbol('ids shown');
const SHOWN = Symbol('shown');
const ITEMS_SHOWN = Symbol('items shown');
const IDS_ON_BOARD = Symbol('ids on');
const CARD_IDS = Symbol('card ids');
const CARDS = Symbol('cards');
const CARDS_SHOWN = Symbol('cards shown');
const LINKS_SHOWN = Symbol('links shown');

type Item = TableRows['board_item'];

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
    return this.whileUnchanged([BOARD, boardId], () => viewBoard(this, boardId));
  },
};

function viewBoard(campaign: Campaign, boardId: string): BoardView {
  const { id, name, storyline_id: storylineId } = campaign.boardRow(boardId);
  const boards = campaign.boards();
  const { sharedStrings } = campaign.boardSettings();
  const items = campaign.madeOfEach([ITEMS, id], campaign.allRows('board_item'), (item) =>
    item.board_id === id && item.status === 'active' ? item : null,
  );
  const entities = cardsOn(campaign, id, items);

  // After a rename the same cards are shown, and with them the same notes and links.
  const shownIds = campaign.madeOfEach([IDS_SHOWN, id], entities, (card) => card.id);
  const shown = campaign.madeOf([SHOWN, id], [shownIds], () => new Set(shownIds));
  return {
    board: boards.find((board) => board.id === id) ?? { id, name, storylineId, storyline: null },
    boards,
    items: campaign.madeOfEach(
      [ITEMS_SHOWN, id],
      items,
      (item) => (!item.entity_id || shown.has(item.entity_id) ? toItemView(item) : null),
      [shown],
    ),
    entities,
    relationships: linksBetween(campaign, shown, id, sharedStrings ? null : id),
    acts: campaign.numberedActs(),
  };
}

/** The cards that stand on a board, and those of the places on its maps. */
function cardsOn(campaign: Campaign, boardId: string, items: readonly Item[]) {
  const onItems = campaign.madeOfEach([IDS_ON_BOARD, boardId], items, (item) => item.entity_id);
  const places = campaign.mapPictures(boardId).flatMap(({ regions }) => regions);
  const onMaps = places.map(({ locationId }) => locationId);
  const ids = campaign.madeOf(
    [CARD_IDS, boardId],
    [onItems, ...onMaps],
    () => new Set([...onItems, ...onMaps]),
  );
  const cards = campaign.madeOfEach(
    [CARDS, boardId],
    campaign.cardsInPlay(),
    (card) => (card.status !== 'stashed' && ids.has(card.id) ? card : null),
    [ids],
  );
  return campaign.viewManyCards([CARDS_SHOWN, boardId], cards);
}

/** `linksOn` is the board whose own links are shown beside those that are on every board. */
function linksBetween(
  campaign: Campaign,
  shown: ReadonlySet<string>,
  boardId: string,
  linksOn: string | null,
): readonly RelationshipView[] {
  const secrets = campaign.secretMap();
  const isShown = (link: TableRows['relationship']) =>
    (link.board_id === null || link.board_id === linksOn) &&
    link.status === 'active' &&
    shown.has(link.source_id) &&
    shown.has(link.target_id);
  return campaign.madeOfEach(
    [LINKS_SHOWN, boardId],
    campaign.allRows('relationship'),
    (link) => (isShown(link) ? campaign.toRelationshipView(link, secrets) : null),
    [secrets, shown, linksOn],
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
