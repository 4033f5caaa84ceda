import type { MenuItem } from '@renderer/kit';
import { z } from 'zod';

const shown = z.boolean().default(true);

/** What a map window shows over the picture. */
export const MapLayers = z.object({
  regions: shown,
  buildings: shown,
  markers: shown,
  names: shown,
  occupants: shown,
  ruler: shown,
  route: shown,
  tokens: shown,
});
export type MapLayers = z.infer<typeof MapLayers>;

const LABELS: Record<keyof MapLayers, string> = {
  regions: 'Regions (shaded areas)',
  buildings: 'Buildings',
  markers: 'Place markers',
  names: 'Region names',
  occupants: 'Who is there',
  ruler: 'Scale ruler',
  route: 'Travel route',
  tokens: 'Party and other tokens',
};

export function mapLayersMenu(layers: MapLayers, set: (layers: MapLayers) => void): MenuItem[] {
  const rows = Object.entries(LABELS).map(([key, label]) => {
    const isOn = layers[key as keyof MapLayers];
    return { label, checked: isOn, onClick: () => set({ ...layers, [key]: !isOn }) };
  });
  return [
    ...rows,
    'separator',
    { label: 'Show everything', onClick: () => set(MapLayers.parse({})) },
  ];
}
