import { randomUUID } from 'node:crypto';
import type { Campaign } from '@main/campaign';
import type { TableRows } from '@main/store/tables';
import type { Writer } from '@main/store/writer';
import { byName } from '@shared/basics/byName';
import { findById } from '@shared/basics/findById';
import type { RowStatus } from '@shared/basics/schemas';
import type { Attributes } from '@shared/cards/cards';
import { placeLook, type RegionView } from '@shared/places/places';
import type { Polygon } from '@shared/places/polygon';
import type { NewRegion, PlaceShapeInput, RegionPatch } from '@shared/places/requests';
import { placeKey, Whereabouts } from '@shared/places/whereabouts';
import { type EntityType, shownType } from '@shared/store/cardTypes';

const WHEREABOUTS = Symbol('whereabouts');

type RegionRow = TableRows['region_shape'];
type Card = TableRows['entity'];

/** A region that is added with a new location card of its name. */
type NewPlace = PlaceShapeInput & { description?: string; source?: string };

export const regionOperations = {
  /** A map's regions with the bare names of their places, for finding them under a point. */
  mapPlaces(
    this: Campaign,
    mapId: string,
  ): { id: string; locationId: string; name: string; polygon: Polygon }[] {
    return this.db
      .prepare<[string], { id: string; locationId: string; name: string; polygon: string }>(
        `SELECT region_shape.id, location_id AS locationId, name, polygon
         FROM region_shape JOIN entity ON entity.id = location_id AND entity.status != 'defunct'
         WHERE map_id = ? AND region_shape.status = 'active'
         ORDER BY region_shape.rowid`,
      )
      .all(mapId)
      .map((region) => ({ ...region, polygon: JSON.parse(region.polygon) }));
  },

  /** Who and what is where, of all cards and links. */
  whereabouts(this: Campaign): Whereabouts<Card> {
    return this.whileSame<Whereabouts<Card>>(['entity', 'relationship'], WHEREABOUTS, (last) =>
      (last ?? new Whereabouts()).follow(this.cardsInPlay(), this.liveLinks()),
    );
  },

  /** A map's regions with what and who is in them. */
  regionViews(this: Campaign, mapId: string): RegionView[] {
    const where = this.whereabouts();
    const cards = this.cardsInPlay();
    return this.allRows('region_shape').flatMap((region) => {
      const place = findById(cards, region.location_id);
      if (region.map_id !== mapId || region.status !== 'active' || !place) return [];
      const fights = where.encountersAt(place).filter(({ status }) => status === 'active');
      const people = this.peopleAt(place).map(({ name, card }) => ({
        name,
        type: card?.type ?? ('NPC' as const),
      }));
      const occupants = [
        ...people,
        ...fights.map((card) => ({ name: card.name, type: shownType(card) })),
      ].sort(byName);
      return [toRegionView(region, place, where.buildingsIn(place).sort(byName), occupants)];
    });
  },

  /** Draws a place on a map: a location card that is there, or a new one. */
  createRegion(this: Campaign, input: NewRegion): string {
    const { mapId, polygon, locationId, parentLocationId } = input;
    const newName = input.newName?.trim();
    this.mapRow(mapId);
    checkOutline(polygon);
    if (!locationId && !newName) throw new Error('Choose a location or give the new one a name');
    if (locationId) checkInPlay(this, locationId);
    checkParent(this, locationId, parentLocationId);
    const name = newName || this.entityRow(locationId!).name;
    return this.log.run(`Drew region ${name}`, (write) => {
      const placeId = locationId ?? insertPlace(this, write, name, {});
      write.update('entity', placeId, { parent_id: parentLocationId });
      return insertShape(write, mapId, placeId, polygon);
    });
  },

  /** The places that have a card, by `placeKey`: whether they are on this map already. */
  knownPlaces(this: Campaign, mapId: string): Record<string, boolean> {
    const drawn = new Set(this.mapPlaces(mapId).map(({ locationId }) => locationId));
    const known = [...cardsByPlace(this)].map(([key, { id }]) => [key, drawn.has(id)]);
    return Object.fromEntries(known);
  },

  /** Adds many regions as one step, each with a new card; answers their ids. */
  addRegions(this: Campaign, mapId: string, regions: NewPlace[], label: string): string[] {
    this.mapRow(mapId);
    return this.log.run(label, (write) => insertRegions(this, write, mapId, regions, new Map()));
  },

  /**
   * Adds what was found on a map as one step; answers the regions' ids. A place that has its card already
   * gets its region, and one that is on the map already its new outline. All others get a new card.
   */
  addFoundRegions(this: Campaign, mapId: string, regions: NewPlace[], label: string): string[] {
    this.mapRow(mapId);
    const known = cardsByPlace(this);
    return this.log.run(label, (write) => insertRegions(this, write, mapId, regions, known));
  },

  updateRegion(this: Campaign, id: string, patch: RegionPatch): void {
    const { polygon, locationId, parentLocationId } = patch;
    const region = this.regionRow(id);
    if (polygon) checkOutline(polygon);
    if (locationId) checkInPlay(this, locationId);
    const placeId = locationId ?? region.location_id;
    checkParent(this, placeId, parentLocationId);
    this.log.run(`Edited region ${this.entityRow(placeId).name}`, (write) => {
      write.update('region_shape', id, { polygon, location_id: locationId });
      write.update('entity', placeId, { parent_id: parentLocationId });
      if (locationId && locationId !== region.location_id)
        handOver(this, write, region, locationId);
    });
  },

  setRegionStatus(this: Campaign, id: string, status: RowStatus): void {
    const place = this.nameOf(this.regionRow(id).location_id);
    const label =
      status === 'defunct' ? `Moved region ${place} to History` : `Restored region ${place}`;
    this.log.run(label, (write) => {
      write.update('region_shape', id, { status });
    });
  },
};

/**
 * The region has become another place: whoever stands in it, went there or heads there is at that one. Of
 * its land, kind and surroundings the new card keeps what it says itself.
 */
function handOver(
  campaign: Campaign,
  write: Writer,
  { map_id, location_id: oldId }: RegionRow,
  location_id: string,
): void {
  const card = write.get('entity', location_id)!;
  const { attributes, parent_id } = campaign.entityRow(oldId);
  const { place_kind = '', biome = '' } = attributes;
  const isAround = parent_id && !card.parent_id && !liesIn(campaign, parent_id, location_id);
  write.update('entity', location_id, {
    attributes: filledUp(card, { place_kind, biome }),
    parent_id: isAround ? parent_id : undefined,
  });
  for (const table of ['party_position', 'travel_leg'] as const) {
    for (const { id } of campaign.rows(table, 'map_id = ? AND location_id = ?', map_id, oldId)) {
      write.update(table, id, { location_id });
    }
  }
  if (campaign.setting('heading_location_id') === oldId) campaign.setHeading(location_id);
}

function checkOutline(polygon: Polygon): void {
  if (polygon.length < 3) throw new Error('A region needs at least three points');
}

/** The region of a card in History would show nowhere. */
function checkInPlay(campaign: Campaign, placeId: string): void {
  const { name, status } = campaign.entityRow(placeId);
  if (status === 'defunct') throw new Error(`${name} is in History: revive it first`);
}

/** However many places are between, none lies in itself. */
function checkParent(campaign: Campaign, placeId?: string, parentId?: string | null): void {
  if (placeId && parentId && liesIn(campaign, parentId, placeId)) {
    throw new Error('A region cannot be inside itself');
  }
}

function insertPlace(
  campaign: Campaign,
  write: Writer,
  name: string,
  attributes: Attributes,
): string {
  const boardId = campaign.globalBoard().id;
  const position = campaign.freeGlobalSpot();
  return campaign.insertEntity(write, { boardId, type: 'LOCATION', name, position, attributes });
}

function insertShape(write: Writer, map_id: string, location_id: string, polygon: Polygon): string {
  const id = randomUUID();
  write.insert('region_shape', { id, map_id, location_id, polygon });
  return id;
}

function fieldsOf({ kind, biome, summary, description, source }: NewPlace): Attributes {
  return {
    place_kind: kind,
    ...(biome && { biome }),
    ...(summary && { summary }),
    ...(description && { description }),
    ...(source && { imported: { ai: source, basis: 'inferred' } }),
  };
}

function toRegionView(
  region: RegionRow,
  place: Card,
  buildings: Card[],
  occupants: { name: string; type: EntityType }[],
): RegionView {
  const { colour } = place.attributes;
  return {
    id: region.id,
    locationId: place.id,
    name: place.name,
    polygon: region.polygon,
    parentLocationId: place.parent_id,
    colour: typeof colour === 'string' ? colour : null,
    ...placeLook(place.attributes),
    buildings: buildings.map(({ name }) => name),
    occupants: occupants.map(({ name }) => name),
    occupantTypes: occupants.map(({ type }) => type),
  };
}

function insertRegions(
  campaign: Campaign,
  write: Writer,
  mapId: string,
  regions: NewPlace[],
  /** The cards that such places have, by `placeKey`. */
  known: Map<string, Card>,
): string[] {
  const drawn = new Map(campaign.mapPlaces(mapId).map(({ id, locationId }) => [locationId, id]));
  const placeIds: string[] = [];
  return regions.map((region) => {
    const { name, polygon, parent } = region;
    if (polygon.length < 3) throw new Error(`Region ${name} needs at least three points`);
    const key = placeKey(name);
    const card = known.get(key);
    // The second of two found places of one name is another place.
    known.delete(key);
    if (card) fillPlace(write, card, region);
    const placeId =
      card?.id ?? insertPlace(campaign, write, name.trim() || 'Unnamed place', fieldsOf(region));
    // Regions that lie inside another come after it in the list.
    const parentId = parent === null ? undefined : placeIds[parent];
    if (parentId && !card?.parent_id && !liesIn(campaign, parentId, placeId)) {
      write.update('entity', placeId, { parent_id: parentId });
    }
    placeIds.push(placeId);
    const shapeId = drawn.get(placeId);
    if (!shapeId) return insertShape(write, mapId, placeId, polygon);
    write.update('region_shape', shapeId, { polygon });
    return shapeId;
  });
}

/** The first card of each name. */
function cardsByPlace(campaign: Campaign): Map<string, Card> {
  const places = campaign.cardsInPlay().filter(({ type }) => type === 'LOCATION');
  return new Map(places.toReversed().map((card) => [placeKey(card.name), card]));
}

function fillPlace(write: Writer, card: Card, region: NewPlace): void {
  const { imported: _, ...found } = fieldsOf(region);
  write.update('entity', card.id, { attributes: filledUp(card, found) });
}

/** What the game master wrote stays. */
function filledUp({ attributes }: Card, found: Attributes): Attributes {
  const filled = Object.fromEntries(Object.entries(attributes).filter(([, value]) => value));
  return { ...attributes, ...found, ...filled };
}

/** However many places are between; it also lies in itself. */
function liesIn(campaign: Campaign, placeId: string, inId: string): boolean {
  // An old campaign may hold a ring of places, which is walked once.
  const seen = new Set<string>();
  for (let at: string | null = placeId; at && !seen.has(at); ) {
    if (at === inId) return true;
    seen.add(at);
    at = campaign.entityRow(at).parent_id;
  }
  return false;
}
