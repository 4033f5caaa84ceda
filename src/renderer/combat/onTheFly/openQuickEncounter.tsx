import { openDialog } from '@renderer/kit';
import { late } from '@renderer/kit/late';

/** It brings a hundred puzzles and more along. */
const QuickEncounterDialog = late(
  async () => (await import('./QuickEncounterDialog')).QuickEncounterDialog,
);

/** A fight, a puzzle or something strange, over whatever screen the game master is on. */
export const openQuickEncounter = (): void =>
  openDialog((onClose) => <QuickEncounterDialog onClose={onClose} />);
