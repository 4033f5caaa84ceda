import { act, useWindow } from './useWindow';

/** Opens an encounter's fight: the one that is still running, else a new one. */
export async function runEncounter({ id }: { id: string }): Promise<void> {
  const { openCombat } = useWindow.getState();
  const fight = await act('combat:start', { encounterId: id });
  if (fight) await openCombat(fight);
}
