import { hexGrid, squareGrid } from '@shared/places/gridLines';
import type { MapInfo } from '@shared/places/maps';
import { useMemo } from 'react';
import { useMapScale } from '../view/useCamera';

/** The lines of a map's grid, while they are shown. */
export function GridLines({ map }: { map: MapInfo }) {
  const { gridCols, gridShown, gridHex, width, height } = map;
  const scale = useMapScale();
  const path = useMemo(() => {
    if (!gridCols || !gridShown || !width || !height) return null;
    return (gridHex ? hexGrid : squareGrid)(gridCols, width, height);
  }, [gridCols, gridShown, gridHex, width, height]);
  if (!path) return null;
  const thickness = Math.max(1 / scale, (width! / gridCols!) * 0.012);
  return <path className="map-grid" d={path} strokeWidth={thickness} />;
}
