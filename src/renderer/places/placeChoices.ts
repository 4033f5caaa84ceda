import { BIOMES, PLACE_KIND_LABELS, PLACE_KINDS } from '@shared/places/places';
import { upperFirst } from '@shared/shell/upperFirst';

const NOT_SET = { value: '', label: 'Not set' };

/** What sort of place it can be, for a select. */
export const KIND_CHOICES = [
  NOT_SET,
  ...PLACE_KINDS.map((value) => ({ value, label: PLACE_KIND_LABELS[value] })),
];
export const LAND_CHOICES = [
  NOT_SET,
  ...BIOMES.map((value) => ({ value, label: upperFirst(value) })),
];
