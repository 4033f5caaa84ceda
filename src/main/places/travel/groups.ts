import { randomUUID } from 'node:crypto';
import type { Campaign } from '@main/campaign';
import type { TableRows } from '@main/store/tables';
import type { Writer } from '@main/store/writer';
import type { Position } from '@shared/basics/schemas';
import type { GroupPatch } from '@shared/places/travel/requests';
import { type TravelGroupView, tripMinutes } from '@shared/places/travel/travel';
import { NEWEST_FIRST, placeName, placeUnder, stampFor } from './moves';
import { insertTrip } from './party';

type Leg = TableRows['travel_leg'];
type Group = TableRows['travel_group'];

export const groupOperations = {
  /** The last move of a group. It is there at once, whatever the clock says. */
  groupAt(this: Campaign, groupId: string): Leg | null {
    const isItsLeg = `group_id = ? AND status = 'active' ${NEWEST_FIRST} LIMIT 1`;
    return this.rows('travel_leg', isItsLeg, groupId)[0] ?? null;
  },

  /** The other groups on a map, the oldest first. */
  travelGroups(this: Campaign, mapId: string): TravelGroupView[] {
    return this.rows('travel_group', "map_id = ? AND status = 'active' ORDER BY created_at", mapId)
      .map(({ id, name, colour }) => ({ id, name, colour, at: this.groupAt(id) }))
      .flatMap(({ at, ...group }) => {
        if (!at) return [];
        const locationName = placeName(this, at.location_id);
        return [{ ...group, x: at.x, y: at.y, locationName }];
      });
  },

  addGroup(
    this: Campaign,
    { mapId, name, ...at }: Position & { mapId: string; name: string },
  ): string {
    this.mapRow(mapId);
    const id = randomUUID();
    this.log.run(`Added the token ${name} to the map`, (write) => {
      const created_at = stampFor(this, 'travel_group');
      write.insert('travel_group', { id, map_id: mapId, name, created_at });
      insertLeg(this, write, { group_id: id, map_id: mapId, ...at });
    });
    return id;
  },

  updateGroup(this: Campaign, id: string, { name, colour, removed }: GroupPatch): void {
    const group = groupRow(this, id);
    const status = removed === undefined ? undefined : removed ? 'defunct' : 'active';
    this.log.run(changeLabel(group.name, { name, colour, removed }), (write) => {
      write.update('travel_group', id, { name, colour, status });
    });
  },

  /** The clock stays, and the session log says nothing: both follow the party only. */
  moveGroup(this: Campaign, id: string, to: Position, minutes: number): void {
    const { name, map_id, status } = groupRow(this, id);
    if (status !== 'active') throw new Error('That token is gone');
    const place = placeUnder(this, map_id, [to.x, to.y]);
    this.log.run(`${name} travelled to ${place?.name ?? 'a new spot'}`, (write) => {
      const token = { group_id: id, map_id };
      const trip_id = insertTrip(this, write, token, place);
      insertLeg(this, write, { ...token, trip_id, ...to, minutes: tripMinutes(minutes) });
    });
  },
};

function groupRow(campaign: Campaign, id: string): Group {
  const group = campaign.row('travel_group', id);
  if (!group) throw new Error('That token is gone');
  return group;
}

/** One label for a change of several things: that of the first. */
function changeLabel(was: string, { name, colour, removed }: GroupPatch): string {
  if (name) return `Renamed the token ${was} to ${name}`;
  if (colour) return `Changed ${was}’s line colour`;
  return removed ? `Moved the token ${was} to History` : `Brought back the token ${was}`;
}

function insertLeg(
  campaign: Campaign,
  write: Writer,
  leg: Partial<Leg> & Pick<Leg, 'group_id' | 'map_id' | 'x' | 'y'>,
): void {
  const place = placeUnder(campaign, leg.map_id, [leg.x, leg.y]);
  write.insert('travel_leg', {
    id: randomUUID(),
    location_id: place?.locationId ?? null,
    at_min: campaign.clockMin(),
    created_at: stampFor(campaign, 'travel_leg'),
    ...leg,
  });
}
