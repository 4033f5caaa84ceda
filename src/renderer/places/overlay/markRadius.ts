import type { PlaceKind, RegionView } from '@shared/places/places';

const RADII: Partial<Record<PlaceKind, number>> = { city: 9, town: 7 };
const SMALL = 5.5;

/** Half the width of a place's mark, in screen pixels. */
export const markRadius = ({ kind }: Pick<RegionView, 'kind'>): number =>
  (kind && RADII[kind]) ?? SMALL;
