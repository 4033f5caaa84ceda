import { act, say } from '@renderer/store/useWindow';
import { counted } from '@shared/basics/counted';
import type { Generated } from '@shared/combat/generatorRequests';

/** Makes cards of somebody or a house that was made up; answers whether that worked. */
export async function keepMade(made: Generated, stash: boolean): Promise<boolean> {
  const ids = await act('generate:keep', { made, stash });
  if (!ids) return false;
  say(
    stash
      ? 'Saved for later: find it in the Library.'
      : `Put on the board: ${counted(ids.length, 'card')}.`,
  );
  return true;
}
