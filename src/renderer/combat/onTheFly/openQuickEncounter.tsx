import { openDialog } from '@renderer/kit';
import { lazy, Suspense } from 'react';

/** It brings a hundred puzzles and more along. */
const QuickEncounterDialog = lazy(async () => ({
  default: (await import('./QuickEncounterDialog')).QuickEncounterDialog,
}));

/** A fight, a puzzle or something strange, over whatever screen the game master is on. */
export const openQuickEncounter = (): void =>
  openDialog((onClose) => <QuickEncounter onClose={onClose} />);

const QuickEncounter = ({ onClose }: { onClose: () => void }) => (
  <Suspense fallback={null}>
    <QuickEncounterDialog onClose={onClose} />
  </Suspense>
);
