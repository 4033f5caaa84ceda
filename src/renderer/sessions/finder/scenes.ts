import type { MenuItem } from '@renderer/kit';
import { useAnswer } from '@renderer/store/useAnswer';
import { act, say } from '@renderer/store/useWindow';
import { playDateText } from '@shared/calendar/playDate';
import type { PrepLineView, PrepView, SceneListEntry } from '@shared/sessions/prep';

/** The scenes of all sheets; `undefined` until they are here. */
export const useScenes = (): readonly SceneListEntry[] | undefined => useAnswer('scene:list');

export function playedLabel({ done, played }: Pick<SceneListEntry, 'done' | 'played'>): string {
  if (played) return `Played in Session ${played.number} · ${playDateText(played.startedAt)}`;
  return done ? 'Played, not in a log' : '';
}

/** Takes a scene onto a sheet: a played one as a copy, an open one as it is. */
export async function takeScene(
  { id, name, done, prepNumber }: SceneListEntry,
  { id: prepId, number }: Pick<PrepView, 'id' | 'number'>,
): Promise<void> {
  if (done) {
    if (await act('scene:copy', { id, prepId })) say(`Added a copy of “${name}”.`);
    return;
  }
  const moved = await act('scene:move', { id, prepId });
  if (moved === undefined) return;
  say(`Moved “${name}” from Session Prep ${prepNumber} to Session Prep ${number}.`);
}

/** Puts a scene out of the lists, or back. */
export const archiveItem = ({ id, archived }: Pick<PrepLineView, 'id' | 'archived'>): MenuItem => ({
  label: archived ? 'Bring back' : 'Archive',
  hint: archived ? 'Shows it in scene lists again' : 'Hidden from lists, still found by search',
  onClick: () => void act('scene:archive', { id, archived: !archived }),
});
