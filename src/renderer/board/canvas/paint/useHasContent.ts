import { useCallback, useSyncExternalStore } from 'react';
import { useCanvasStore } from '../useCanvas';

/** Whether a card is near enough to the view to carry its content. */
export function useHasContent(id: string): boolean {
  const { near } = useCanvasStore().getState();
  return useSyncExternalStore(
    useCallback((onChange) => near.listen(id, onChange), [near, id]),
    () => near.ids.has(id),
  );
}
