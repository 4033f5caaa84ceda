import { act, say, useWindow } from '@renderer/store/useWindow';
import type { EntityView } from '@shared/cards/cards';

/** Makes a card of the campaign's own from an entry of the rules. */
export async function addCopy(key: string, name: string): Promise<EntityView | undefined> {
  const { info } = useWindow.getState();
  if (!info) return;
  const card = await act('srd:addCopy', { key, boardId: info.globalBoardId });
  if (card) say(`Added ${name} to this campaign (a local copy you can edit)`);
  return card;
}

/** So many copies, each a step of its own; answers how many there are now. */
export async function addCopies(key: string, count: number, name: string): Promise<number> {
  let added = 0;
  for (let copy = 0; copy < count; copy++) if (await addCopy(key, name)) added++;
  return added;
}
