import { type BoardState, useBoard } from './useBoard';

const lastEdits = new Map<string, Promise<unknown>>();

/**
 * Changes a thing from its newest value. Edits of one thing wait for each other, so two quick clicks
 * add up; one built from what was on the screen would undo the other.
 *
 *   edit(`card:${id}`, ({ view, act }) => {
 *     const { tags } = findById(view!.entities, id)!;
 *     return act('entity:update', { id, patch: { tags: [...tags, 'harbour'] } });
 *   });
 */
export async function edit<T>(
  thing: string,
  change: (newest: BoardState) => Promise<T>,
): Promise<T> {
  const before = lastEdits.get(thing);
  const mine = (async () => {
    await before?.catch(() => {});
    return change(useBoard.getState());
  })();
  lastEdits.set(thing, mine);
  try {
    return await mine;
  } finally {
    if (lastEdits.get(thing) === mine) lastEdits.delete(thing);
  }
}
