import { useWindow } from '@renderer/store/useWindow';

/** Opens a link of the board in the window that edits it as a whole. */
export function editLink(relationshipId: string): void {
  const { openLink, view } = useWindow.getState();
  openLink({ relationshipId, boardId: view!.board.id });
}
