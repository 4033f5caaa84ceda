import type { Campaign } from '@main/campaign';
import { toRef } from '@main/store/cardsInPlay';
import type { TableRows } from '@main/store/tables';
import { notesOf } from '@shared/places/places';
import type { PersonOnMap, RegionDetail } from '@shared/places/regionDetail';
import { isEncounterCard } from '@shared/store/cardTypes';

type Card = TableRows['entity'];

const PEOPLE = ['NPC', 'MONSTER', 'PC', 'FACTION'];
const PLOT = ['QUEST', 'CLUE', 'ITEM', 'HANDOUT', 'SCENE'];
const LINKS_HERE = ['TIED_TO_QUEST', 'IN_ENCOUNTER'];

/** All that is at a place, the stashed left out. */
export function cardsAt(campaign: Campaign, locationId: string): Card[] {
  const location = campaign.entityRow(locationId);
  const there = new Set([
    ...campaign.thingsAt(location),
    ...campaign.whereabouts().linkedTo(location, LINKS_HERE),
    ...campaign.peopleAt(location).map(({ card }) => card),
  ]);
  return campaign
    .cardsInPlay()
    .filter((card) => card.status !== 'stashed' && card.id !== locationId && there.has(card));
}

/** Those at a place who stand in a building's sheet only. */
export const withoutCard = (campaign: Campaign, locationId: string): PersonOnMap[] =>
  campaign
    .peopleAt(campaign.entityRow(locationId))
    .filter(({ card }) => !card)
    .map(({ id, name, house }) => ({ id, cardId: house!.id, type: 'NPC', name, status: 'active' }));

export const isSomebody = ({ type }: Card): boolean => PEOPLE.includes(type);
export const isPlotPoint = (card: Card): boolean =>
  PLOT.includes(card.type) && !isEncounterCard(card);

function withPortrait(card: Card): PersonOnMap {
  const { picture, picture_frame } = card.attributes;
  return { ...toRef(card), cardId: card.id, portrait: { attributes: { picture, picture_frame } } };
}

export const regionDetailOperations = {
  regionDetail(this: Campaign, regionId: string): RegionDetail {
    const { map_id: mapId } = this.regionRow(regionId);
    const { regions, party, pcs } = this.mapScreen(mapId);
    const region = regions.find(({ id }) => id === regionId);
    if (!region) throw new Error('That region is in History');
    const location = this.entityView(region.locationId);
    const here = cardsAt(this, location.id);
    const onTheirOwn = pcs
      .filter(({ split }) => split?.locationId === location.id)
      .map(
        ({ entityId: id, name }) =>
          ({ id, cardId: id, type: 'PC', name, status: 'active' }) as const,
      );
    const ownIds = new Set(onTheirOwn.map(({ id }) => id));
    return {
      region,
      location,
      partyHere: party?.locationId === location.id,
      hereNow: [
        ...here.filter((card) => isSomebody(card) && !ownIds.has(card.id)).map(withPortrait),
        ...withoutCard(this, location.id),
        ...onTheirOwn,
      ],
      encounters: this.whereabouts().encountersAt(location).map(toRef),
      plotPoints: here.filter(isPlotPoint).map(toRef),
      notes: notesOf(location.attributes),
      subRegions: this.cardsInPlay()
        .filter(
          ({ type, parent_id, status }) =>
            type === 'LOCATION' && parent_id === location.id && status !== 'stashed',
        )
        .map(({ id, name }) => ({ locationId: id, name })),
      otherMaps: this.rows(
        'map',
        `status = 'active' AND id != ? AND id IN
          (SELECT map_id FROM region_shape WHERE location_id = ? AND status = 'active')`,
        mapId,
        location.id,
      ).map(({ id, name }) => ({ id, name })),
    };
  },
};
