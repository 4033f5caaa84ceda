import { askConfirm } from '@renderer/kit';
import { TRASH } from '@renderer/store/system';
import { act, say } from '@renderer/store/useWindow';
import { counted } from '@shared/basics/counted';
import { isForgettable, type RemovedThing } from './removedThings';

/** Deletes things in History once the game master is sure. What belongs to the calendar stays there. */
export async function deleteForGood(chosen: readonly RemovedThing[]): Promise<void> {
  const things = chosen.filter(isForgettable);
  const count = things.length;
  if (count === 0) return say('Calendar events, moons, tokens and rule books stay in History');
  const items = things.flatMap(({ kind, id }) => (kind === 'noteDoc' ? [] : [{ kind, id }]));
  const noteDocs = things.flatMap(({ kind, id }) => (kind === 'noteDoc' ? [id] : []));
  const isSure = await askConfirm(
    count === 1 ? 'Delete permanently?' : `Delete ${count} items permanently?`,
    [...aboutItems(items.length), ...aboutNotes(noteDocs.length)].join(' '),
    'Delete for good',
    true,
  );
  if (!isSure) return;
  const deleted = await act('history:forget', { items, noteDocs });
  if (deleted !== undefined) say(deletedWords(deleted));
}

function aboutItems(count: number): string[] {
  if (count === 0) return [];
  const [leaves, it] = count === 1 ? ['It leaves', 'it'] : ['They leave', 'them'];
  return [
    `${leaves} History and the campaign, with everything that belongs to ${it} (cards, links, abilities). The Change log can still bring ${it} back.`,
  ];
}

/** No undo brings files back, but the trash of the computer does. */
function aboutNotes(count: number): string[] {
  if (count === 0) return [];
  const [goes, their] = count === 1 ? ['goes', 'its'] : ['go', 'their'];
  return [
    `${counted(count, 'notes file')} ${goes} to ${TRASH}, with all ${their} earlier versions.`,
  ];
}

function deletedWords(count: number): string {
  if (count === 0) return 'Nothing was deleted: it came back from History meanwhile';
  return count === 1 ? 'Deleted permanently' : `Deleted ${count} items permanently`;
}
