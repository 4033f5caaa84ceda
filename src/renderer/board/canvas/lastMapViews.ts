import type { MapScreenView } from '@shared/places/mapScreen';

/**
 * What lay on the maps of the board that was shown last. Who comes back to it sees the places on their
 * map at once, not as cards beside it first.
 */
export const lastMapViews: { views: ReadonlyMap<string, MapScreenView> } = { views: new Map() };
