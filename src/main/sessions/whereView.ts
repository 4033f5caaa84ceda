import type { Campaign } from '@main/campaign';
import { knownLinks } from '@main/cards/partyKnowledge';
import { toMapView } from '@main/places/maps';
import type { TableRows } from '@main/store/tables';
import { linkWords } from '@shared/board/links';
import { textOf } from '@shared/cards/cards';
import { notesOf } from '@shared/places/places';
import { centroid, type Point } from '@shared/places/polygon';
import { hoursAndMinutes } from '@shared/places/travel/travel';
import type { PersonHere, WhereView } from '@shared/sessions/live';
import type { PrepView } from '@shared/sessions/prep';
import { byName } from '@shared/store/byName';
import { readStatBlock, statLine } from '@shared/store/statBlock';
import { whereTips } from './whereTips';

type Card = TableRows['entity'];

export const whereViewOperations = {
  liveWhere(this: Campaign): WhereView {
    return this.whileUnchanged('where', () => viewWhere(this));
  },

  /** The cards that the party has met, or knows by name. */
  metIds(this: Campaign): Set<string> {
    const ids = this.db
      .prepare<[], string>(
        `SELECT entity_id FROM log_entry
         WHERE kind = 'meeting' AND status = 'active' AND entity_id IS NOT NULL
         UNION SELECT entity_id FROM knowledge
         WHERE field IN ('name', 'met') AND status = 'active'`,
      )
      .pluck()
      .all();
    return new Set(ids);
  },

  setHeading(this: Campaign, locationId: string | null): void {
    const label = locationId
      ? `The party heads to ${this.entityRow(locationId).name}`
      : 'The party heads nowhere in particular';
    this.setSetting('heading_location_id', locationId, label);
  },
};

function viewWhere(campaign: Campaign): WhereView {
  const party = campaign.partyNow();
  const placeId = party?.locationId;
  const place = placeId ? campaign.entityRow(placeId) : null;
  const prep = campaign.prepFor();
  const places = campaign
    .cardsByName()
    .filter(({ type, status }) => type === 'LOCATION' && status !== 'stashed')
    .map(({ id, name }) => ({ id, name }));
  const heading = headingTo(campaign, party, places);
  const where = {
    place: place && {
      locationId: place.id,
      name: place.name,
      notes: notesOf(place.attributes),
      inside: place.parent_id && campaign.nameOf(place.parent_id),
    },
    cameFrom: cameFrom(campaign, placeId ?? null),
    headingTo: heading,
    route: party && routeOf(campaign, party, heading),
    places,
    ...(place ? around(campaign, place, prep) : { people: [], secrets: [], encounters: [] }),
  };
  const tips = whereTips(where, prep);
  const placing = 'Place the party on the map to see who and what is around them.';
  return { ...where, tips: party ? tips : [placing, ...tips] };
}

/** Where a trip under way leads, else where the game master said they are heading. */
function headingTo(
  campaign: Campaign,
  party: Party | null,
  places: WhereView['places'],
): WhereView['headingTo'] {
  const { road } = party ?? {};
  if (road?.toLocationId) {
    const left = Math.max(0, road.arriveMin - campaign.clockMin());
    const travel = `${hoursAndMinutes(left)} to go`;
    return road.toName ? { locationId: road.toLocationId, name: road.toName, travel } : null;
  }
  const heading = places.find(({ id }) => id === campaign.setting('heading_location_id'));
  if (!heading || heading.id === party?.locationId) return null;
  const at = party && placeOn(campaign, party.mapId, heading.id);
  const minutes = at ? campaign.travelEstimate(party.mapId, at).minutes : null;
  const travel = minutes ? `about ${hoursAndMinutes(minutes)}` : null;
  return { locationId: heading.id, name: heading.name, travel };
}

type Party = NonNullable<ReturnType<Campaign['partyNow']>>;

/** The middle of a place on a map. */
function placeOn(campaign: Campaign, mapId: string, placeId: string): Point | null {
  const region = campaign.mapPlaces(mapId).find(({ locationId }) => locationId === placeId);
  return region ? centroid(region.polygon) : null;
}

function routeOf(
  campaign: Campaign,
  { mapId, x, y }: Party,
  heading: WhereView['headingTo'],
): WhereView['route'] {
  const { id, name, url, width, height } = toMapView(campaign.mapRow(mapId));
  const way = campaign.partyWay();
  if (!width || !height || !way) return null;
  const to = heading && placeOn(campaign, mapId, heading.locationId);
  const ahead = way.ahead.length === 0 && to ? [[x, y] as const, to] : way.ahead;
  const ends = [
    { name: way.from, at: way.behind[0] },
    { name: heading?.name, at: ahead.at(-1) },
  ];
  const places = ends.flatMap(({ name, at }) => (name && at ? [{ name, at }] : []));
  const map = { id, name, url, width, height };
  return { map, party: [x, y], behind: way.behind, ahead, places };
}

function cameFrom(campaign: Campaign, placeId: string | null): WhereView['cameFrom'] {
  const stop = lastStopElsewhere(campaign, placeId);
  if (!stop) return null;
  const { location_id: from, at_min: atMin } = stop;
  return { name: from ? campaign.nameOf(from) : 'the road', atMin };
}

/** The party's last stop at another place, on the map where it moved last. */
export function lastStopElsewhere(
  campaign: Campaign,
  placeId: string | null,
): TableRows['party_position'] | undefined {
  const isParty = "entity_id IS NULL AND status = 'active'";
  const inOrder = 'ORDER BY created_at DESC, at_min DESC LIMIT 1';
  const [stop] = campaign.rows(
    'party_position',
    `${isParty} AND (arrived OR at_min <= ?) AND location_id IS NOT ?
     AND map_id = (SELECT map_id FROM party_position WHERE ${isParty} ${inOrder}) ${inOrder}`,
    campaign.clockMin(),
    placeId,
  );
  return stop;
}

/** Who and what is at a place. */
function around(
  campaign: Campaign,
  place: Card,
  prep: PrepView | null,
): Pick<WhereView, 'people' | 'secrets' | 'encounters'> {
  const where = campaign.whereabouts();
  const people = where.occupantsOf(place);
  const here = where.at(place);
  const clues = here.filter(({ type }) => type === 'CLUE');
  return {
    people: peopleHere(campaign, people, prep),
    secrets: [
      ...secretLinks(campaign, new Set([place, ...people].map(({ id }) => id))),
      ...clues.map(({ id, name }) => ({ id, source: 'card' as const, text: name })),
    ],
    encounters: encountersAt(campaign, place.id),
  };
}

/** Those on the prep sheet first, then those the party has met. */
function peopleHere(campaign: Campaign, people: Card[], prep: PrepView | null): PersonHere[] {
  const met = campaign.metIds();
  const npcLines = (prep?.items ?? []).filter(({ kind }) => kind === 'npc');
  const key = new Set(npcLines.map(({ entityId }) => entityId));
  return people
    .map(({ id, name, type, attributes }) => {
      const block = readStatBlock(attributes.statblock);
      const { picture, picture_frame } = attributes;
      return {
        ...{ id, name, type },
        met: met.has(id),
        keyNpc: key.has(id),
        notes: textOf(attributes, 'notes').trim(),
        stat: block ? statLine(block) : '',
        portrait: { attributes: { picture, picture_frame } },
      };
    })
    .sort(
      (a, b) =>
        Number(b.keyNpc) - Number(a.keyNpc) || Number(b.met) - Number(a.met) || byName(a, b),
    );
}

/** The secret links of the cards here that the party doesn't know yet. */
function secretLinks(campaign: Campaign, here: ReadonlySet<string>): WhereView['secrets'] {
  const known = knownLinks(campaign);
  return campaign
    .rows('relationship', "is_secret AND status = 'active' ORDER BY rowid")
    .filter(({ id, source_id, target_id }) => {
      return !known.has(id) && (here.has(source_id) || here.has(target_id));
    })
    .map(({ id, source_id, type, target_id }) => ({
      id,
      source: 'string',
      text: `${campaign.nameOf(source_id)} ${linkWords(type)} ${campaign.nameOf(target_id)}`,
    }));
}

function encountersAt(campaign: Campaign, placeId: string): WhereView['encounters'] {
  const isAt = "target_id = ? AND type = 'LOCATED_AT' AND status = 'active'";
  const ids = new Set(
    campaign.rows('relationship', isAt, placeId).map(({ source_id }) => source_id),
  );
  return campaign
    .encounterCards()
    .filter(({ id }) => ids.has(id))
    .map(({ id }) => campaign.encounterView(id))
    .map(({ id, name, difficulty, runs }) => ({
      ...{ id, name },
      rating: difficulty.rating,
      runs: runs.length,
    }));
}
