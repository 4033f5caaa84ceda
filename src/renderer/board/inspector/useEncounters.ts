import { keepIfEqual } from '@renderer/shell/keepIfEqual';
import { useBoard } from '@renderer/shell/useBoard';
import type { EncounterView } from '@shared/combat/encounters';
import { useEffect, useState } from 'react';

/** The campaign's encounters. */
export function useEncounters(): readonly EncounterView[] {
  const rev = useBoard((s) => s.rev);
  const [encounters, setEncounters] = useState<readonly EncounterView[]>([]);
  // biome-ignore lint/correctness/useExhaustiveDependencies: asked anew after every change
  useEffect(() => {
    let isNewest = true;
    void useBoard
      .getState()
      .query('encounters:view')
      .then((answer) => {
        if (isNewest) setEncounters((before) => keepIfEqual(before, answer?.encounters ?? []));
      });
    return () => {
      isNewest = false;
    };
  }, [rev]);
  return encounters;
}

/** Whether a card fights in an encounter, or is its place. */
export const takesPart = (cardId: string, { locationId, creatures, pcs }: EncounterView): boolean =>
  locationId === cardId ||
  creatures.some(({ entityId }) => entityId === cardId) ||
  pcs.some((pc) => pc.in && pc.id === cardId);
