import type { MapScreenView } from '@shared/places/mapScreen';
import { useEffect, useRef } from 'react';
import { measureAgain, useTravels } from './travels';

/**
 * A planned move is measured anew once the map has another scale, or whoever sets out stands elsewhere:
 * the clock may have moved a party on its way.
 */
export function useNewEstimate({ map, party, groups }: MapScreenView): void {
  const groupId = useTravels((s) => s.move?.group?.id);
  const mover = groupId ? groups.find(({ id }) => id === groupId) : party;
  const way = [map.id, groupId, map.widthKm, mover?.x, mover?.y].join();
  const measured = useRef(way);
  useEffect(() => {
    if (measured.current === way) return;
    measured.current = way;
    void measureAgain(map.id);
  }, [way, map.id]);
}
