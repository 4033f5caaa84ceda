import type { MapPart } from './mapPart';

const files = import.meta.glob<MapPart>('./parts/*.part.tsx', { eager: true, import: 'part' });

/** Every part of the map sheet, in its order. */
export const mapParts = Object.entries(files)
  .map(([file, part]) => ({ key: file, ...part }))
  .sort((a, b) => a.order - b.order);
