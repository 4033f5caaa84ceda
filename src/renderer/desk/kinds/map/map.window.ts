import { MapLayers } from '@renderer/places/overlay/mapLayers';
import { query } from '@renderer/store/useWindow';
import { z } from 'zod';
import { deskKind } from '../deskKind';
import { MapWindow } from './MapWindow';

export const kind = deskKind({
  title: 'Map',
  size: 'large',
  fields: {
    /** Null until it is chosen: then it is the map, and without one the board. */
    view: z.enum(['map', 'board', 'timeline']).nullable().default(null),
    mapShow: MapLayers.default(MapLayers.parse({})),
    travel: z.boolean().default(false),
  },
  Body: MapWindow,
  popOut: ({ view }) => query('window:popScreen', { screen: view ?? 'map' }),
});
