import { openDialog } from '@renderer/kit';
import type { MapFor } from '@shared/places/mapFor';
import { lazy, Suspense } from 'react';

const BattleMapDialog = lazy(async () => ({
  default: (await import('./BattleMapDialog')).BattleMapDialog,
}));

/** Opens the drawing of a battle map; with a map that waits, at that map. */
export const openBattleMap = (whom: MapFor): void =>
  openDialog((onClose) => (
    <Suspense fallback={null}>
      <BattleMapDialog whom={whom} onClose={onClose} />
    </Suspense>
  ));
