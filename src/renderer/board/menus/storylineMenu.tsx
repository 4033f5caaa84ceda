import { type MenuItem, openDialog } from '@renderer/kit';
import { StorylineDialog } from '@renderer/shell/settings/StorylineDialog';
import { useBoard } from '@renderer/shell/useBoard';
import type { StorylineSummary } from '@shared/board/boards';

export const editStoryline = (storylineId: string, detail: StorylineSummary): void =>
  openDialog((onClose) => (
    <StorylineDialog open storylineId={storylineId} detail={detail} onClose={onClose} />
  ));

/** The menu of a storyline's button in the view bar. */
export function storylineMenu(boardId: string): MenuItem[] {
  const { view, act, showBoard } = useBoard.getState();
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
      label: 'Delete storyline (to History)',
      danger: true,
      onClick: () => void act('storyline:setRemoved', { storylineId, removed: true }),
    },
  ];
}
