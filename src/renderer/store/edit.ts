import { inTurn } from '@shared/basics/inTurn';
import { useWindow, type WindowState } from './useWindow';

/**
 * Changes a thing from its newest value. Edits of one thing wait for each other, so two quick clicks
 * add up; one built from what was on the screen would undo the other.
 *
 *   edit(`card:${id}`, ({ view, act }) => {
 *     const { tags } = findById(view!.entities, id)!;
 *     return act('entity:update', { id, patch: { tags: [...tags, 'harbour'] } });
 *   });
 */
export function edit<T>(thing: string, change: (newest: WindowState) => Promise<T>): Promise<T> {
  return inTurn(thing, () => change(useWindow.getState()));
}
