import { groupBy } from '@shared/basics/groupBy';
import { typeLabelOf } from '@shared/cards/typeLooks';
import { labelName } from '@shared/places/mapLabels';
import type { RegionView } from '@shared/places/places';

type Occupied = Pick<RegionView, 'occupants' | 'occupantTypes'>;

const NAMED = 2;

/** What can be said of who is at a place, in full and shorter: "Agnes Roe · Tobin Ashe", "2 NPCs". */
export function occupantsTexts({ occupants, occupantTypes }: Occupied): string[] {
  if (occupants.length === 0) return [];
  const counts = [...groupBy(occupantTypes, (type) => type)]
    .map(([type, same]) => `${same.length} ${typeLabelOf(type, same.length)}`)
    .join(' · ');
  return occupants.length <= NAMED ? [occupants.map(labelName).join(' · '), counts] : [counts];
}

/** "Forge, Inn +1" */
export function buildingsTexts({ buildings }: Pick<RegionView, 'buildings'>): string[] {
  if (buildings.length === 0) return [];
  const others = buildings.length - NAMED;
  return [buildings.slice(0, NAMED).map(labelName).join(', ') + (others > 0 ? ` +${others}` : '')];
}
