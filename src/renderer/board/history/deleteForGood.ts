import { askConfirm } from '@renderer/kit';
import { useBoard } from '@renderer/store/useBoard';
import { isForgettable, type RemovedThing } from './removedThings';

/** Deletes things in History once the game master is sure. What belongs to the calendar stays there. */
export async function deleteForGood(chosen: readonly RemovedThing[]): Promise<void> {
  const { act, say } = useBoard.getState();
  const things = chosen.filter(isForgettable);
  const count = things.length;
  if (count === 0) return say('Calendar events and moons stay in History');
  const [leaves, it] = count === 1 ? ['It leaves', 'it'] : ['They leave', 'them'];
  const isSure = await askConfirm(
    count === 1 ? 'Delete permanently?' : `Delete ${count} items permanently?`,
    `${leaves} History and the campaign, with everything that belongs to ${it} (cards, links, abilities). The Change log can still bring ${it} back.`,
    'Delete for good',
    true,
  );
  if (!isSure) return;
  const items = things.map(({ kind, id }) => ({ kind, id }));
  const deleted = await act('history:forget', { items });
  if (deleted !== undefined) say(deletedWords(deleted));
}

function deletedWords(count: number): string {
  if (count === 0) return 'Nothing was deleted: it came back from History meanwhile';
  return count === 1 ? 'Deleted permanently' : `Deleted ${count} items permanently`;
}
