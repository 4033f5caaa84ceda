import type { Campaign } from '@main/campaign';
import type { NewCard } from '@main/cards/cards';
import type { EntityView } from '@shared/cards/cards';

/** Adds a card; a test gives only what it is about. */
export function addCard(campaign: Campaign, card: Partial<NewCard> = {}): EntityView {
  return campaign.createEntity({
    boardId: campaign.globalBoard().id,
    type: 'NPC',
    name: 'Mira',
    position: campaign.freeGlobalSpot(),
    ...card,
  } as NewCard);
}

/** Links two cards; answers the link's id. */
export function link(campaign: Campaign, source: EntityView, target: EntityView, type = 'KNOWS') {
  const ends = { sourceId: source.id, targetId: target.id };
  return campaign.createRelationship({ ...ends, type, isSecret: false }).id;
}

/** Where a card stands on a board, the global one unless another is named. */
export function itemOf(campaign: Campaign, card: EntityView, boardId = campaign.globalBoard().id) {
  const [item] = campaign.cardItems(boardId, card.id);
  if (!item) throw new Error(`${card.name} doesn't stand on that board`);
  return item;
}
