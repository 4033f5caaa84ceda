import type { Campaign } from '@main/campaign';
import { locationGuide } from '@main/places/locationGuide';
import { toRef } from '@main/store/cardsInPlay';
import type { TableRows } from '@main/store/tables';
import { byName } from '@shared/basics/byName';
import { findById } from '@shared/basics/findById';
import { type CardRef, type EntityView, textOf } from '@shared/cards/cards';
import type { SheetConnection, SheetView } from '@shared/cards/sheet';
import { placePct } from '@shared/places/prices';
import { placeKey } from '@shared/places/whereabouts';
import { KNOWLEDGE_FIELDS } from '@shared/store/cardTypes';

const SHEET = Symbol('sheet');

export const sheetOperations = {
  sheet(this: Campaign, entityId: string): SheetView {
    return this.whileUnchanged([SHEET, entityId], () => viewSheet(this, entityId));
  },
};

function viewSheet(campaign: Campaign, entityId: string): SheetView {
  const entity = campaign.entityView(entityId);
  const known = campaign.knownOfCards().get(entityId);
  return {
    entity,
    abilities: campaign.abilitiesOf(entityId),
    connections: connectionsOf(campaign, entityId),
    partyKnows: Object.fromEntries(
      KNOWLEDGE_FIELDS.map((field) => [field, known?.has(field) ?? false]),
    ) as SheetView['partyKnows'],
    secrets: campaign.secretViews(),
    carried: carriedBy(campaign, entityId),
    ...placeExtras(campaign, entity),
  };
}

/** A card's links to cards that aren't in History, by the other card's name. */
function connectionsOf(campaign: Campaign, entityId: string): SheetConnection[] {
  const cards = campaign.cardRefs();
  const secrets = campaign.secretMap();
  const known = campaign.knownLinks();
  const isOfCard = "(source_id = ? OR target_id = ?) AND status = 'active' ORDER BY rowid";
  return campaign
    .rows('relationship', isOfCard, entityId, entityId)
    .flatMap((link) => {
      const outgoing = link.source_id === entityId;
      const other = findById(cards, outgoing ? link.target_id : link.source_id);
      if (!other) return [];
      const relationship = campaign.toRelationshipView(link, secrets);
      return [{ relationship, other, outgoing, partyKnows: known.has(link.id) }];
    })
    .sort((a, b) => byName(a.other, b.other));
}

function carriedBy(campaign: Campaign, entityId: string): CardRef[] {
  return campaign
    .cardsByName()
    .filter(({ type, attributes }) => type === 'ITEM' && attributes.carried_by === entityId)
    .filter(({ status }) => status !== 'stashed')
    .map(toRef);
}

/** In percent: of the place that a building is linked to or names as its location. */
function priceScaleAround(campaign: Campaign, building: EntityView): number {
  const isPlaceLink =
    "source_id = ? AND type = 'LOCATED_AT' AND status = 'active' ORDER BY rowid LIMIT 1";
  const [link] = campaign.rows('relationship', isPlaceLink, building.id);
  const named = placeKey(textOf(building.attributes, 'location'));
  const isPlace = ({ id, type, name }: TableRows['entity']) =>
    type === 'LOCATION' && (id === link?.target_id || placeKey(name) === named);
  return placePct(campaign.cardsInPlay().find(isPlace)?.attributes ?? {});
}

/** A location's guide; a building's prices. */
function placeExtras(
  campaign: Campaign,
  card: EntityView,
): Pick<SheetView, 'here' | 'guide' | 'placePriceScale' | 'goneCards' | 'peopleInHistory'> {
  if (card.type !== 'BUILDING' && card.type !== 'LOCATION') return {};
  const place = campaign.entityRow(card.id);
  const people = campaign.peopleAt(place);
  const here = {
    people: people.map(({ id, name, card, house, patron }) => ({
      id,
      name,
      cardId: card?.id ?? null,
      role: patron?.role || textOf(card?.attributes ?? {}, 'occupation').trim(),
      houseId: house?.id ?? null,
      isWritten: patron !== null,
    })),
    things: campaign.thingsAt(place).map(toRef),
  };
  if (card.type === 'BUILDING') {
    return {
      here,
      placePriceScale: priceScaleAround(campaign, card),
      goneCards: campaign.goneCardsOf(card.attributes),
      peopleInHistory: campaign.peopleInHistory(card.attributes),
    };
  }

  const found = [...campaign.knownOfCards()].filter(
    ([, fields]) => fields.has('name') || fields.has('met'),
  );
  const maps = campaign.maps();
  const regions = campaign
    .allRows('region_shape')
    .filter(({ status, map_id }) => status === 'active' && findById(maps, map_id));
  const guide = locationGuide(card, {
    cards: campaign.cardsInPlay(),
    where: campaign.whereabouts(),
    people,
    isAway: (patron) => campaign.isAway(patron),
    known: new Set(found.map(([cardId]) => cardId)),
    mapped: new Set(regions.map(({ location_id }) => location_id)),
    campaignPct: campaign.info().priceScale,
  });
  const stop = campaign.partyNow();
  // On the road they only pass through.
  const placeId = stop?.road ? null : campaign.partyPlaceId();
  const isThere = ({ id }: { id: string }) => id === placeId;
  const isHere = [card, ...guide.places].some(isThere);
  // Most sights have no region of their own: they lie where the place around them does.
  const named = placeKey(textOf(card.attributes, 'location'));
  const around = campaign
    .cardsInPlay()
    .find(({ id, type, name }) =>
      card.parentId ? id === card.parentId : type === 'LOCATION' && placeKey(name) === named,
    );
  const region = [card.id, around?.id]
    .map((id) => regions.find(({ location_id }) => location_id === id))
    .find(Boolean);
  return {
    here,
    guide: {
      ...guide,
      party: { here: isHere, sinceMin: isHere && stop ? stop.atMin : null },
      onMap: region
        ? {
            map: findById(maps, region.map_id)!,
            polygon: region.polygon,
            placeId: region.location_id,
          }
        : null,
    },
  };
}
