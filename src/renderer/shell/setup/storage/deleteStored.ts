import { askConfirm } from '@renderer/kit';
import { TRASH } from '@renderer/store/system';
import { act, say, useWindow } from '@renderer/store/useWindow';
import type { StoragePlace } from '@shared/store/storageRequests';

/** What is listed: `key` is its path in that place. */
export interface Listed {
  key: string;
  name: string;
  bytes?: number;
}

const NOUNS: Record<StoragePlace, string> = {
  assets: 'files',
  backups: 'backups',
  exports: 'exports',
};

/** Moves things to the trash once the game master is sure. */
export async function deleteStored(
  place: StoragePlace,
  things: readonly Listed[],
  warning = '',
): Promise<void> {
  const what = things.length === 1 ? things[0]!.name : `${things.length} ${NOUNS[place]}`;
  const [goes, it] = things.length === 1 ? ['It goes', 'it'] : ['They go', 'them'];
  const isSure = await askConfirm(
    `Delete ${what}?`,
    `${warning} ${goes} to ${TRASH}, where you can take ${it} back.`.trim(),
    'Delete',
    true,
  );
  if (!isSure) return;
  const { refresh } = useWindow.getState();
  const paths = things.map(({ key }) => key);
  const count = await act('storage:trash', { place, paths });
  if (count) say(`Deleted: ${what} ${count === 1 ? 'is' : 'are'} in ${TRASH}`);
  else await refresh(); // some may have gone
}
