import { useAnswer } from '@renderer/store/useAnswer';
import { useWindow } from '@renderer/store/useWindow';
import type { LinkElsewhere } from '@shared/board/links';

const NONE: readonly LinkElsewhere[] = [];

/** A card's links to cards that don't stand on this board: the board itself doesn't know of them. */
export function useLinksElsewhere(entityId: string): readonly LinkElsewhere[] {
  const boardId = useWindow((s) => s.view!.board.id);
  return useAnswer('relationship:elsewhere', { entityId, boardId }) ?? NONE;
}
