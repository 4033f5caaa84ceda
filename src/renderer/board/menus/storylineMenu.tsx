import { type MenuItem, openDialog } from '@renderer/kit';
import { takeAway } from '@renderer/store/takeAway';
import { useWindow } from '@renderer/store/useWindow';
import type { StorylineSummary } from '@shared/board/boards';
import { StorylineDialog } from '../story/StorylineDialog';

export const editStoryline = (storylineId: string, detail: StorylineSummary): void =>
  openDialog((onClose) => (
    <StorylineDialog open storylineId={storylineId} detail={detail} onClose={onClose} />
  ));

/** The menu of a storyline's button in the view bar. */
export function storylineMenu(boardId: string): MenuItem[] {
  const { view, showBoard } = useWindow.getState();
  const { storylineId, storyline } = view!.boards.find(({ id }) => id === boardId)!;
  if (!storylineId || !storyline) return [];
  return [
    {
      label: 'Edit storyline…',
      onClick: () => {
        void showBoard(boardId);
        editStoryline(storylineId, storyline);
      },
    },
    {
      label: 'Move to History',
      danger: true,
      onClick: () => void takeAway('storyline:setRemoved', { storylineId, removed: true }),
    },
  ];
}
