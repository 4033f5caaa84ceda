import { askName, type MenuItem } from '@renderer/kit';
import { takeAway } from '@renderer/store/takeAway';
import { act, useWindow } from '@renderer/store/useWindow';
import { editStoryline } from '../menus/storylineMenu';

/** The menu of a small board that has no view bar: which board it shows, and its storyline. */
export function storylinesMenu(): MenuItem[] {
  const { view } = useWindow.getState();
  const { id: shownId, storylineId, storyline } = view!.board;
  return [
    ...view!.boards.map((board) => ({
      label: board.storylineId ? board.name : 'Main board',
      checked: board.id === shownId,
      onClick: () => void showHere(board.id),
    })),
    'separator',
    { label: 'New storyline…', onClick: askNewStoryline },
    {
      label: 'Edit this storyline…',
      hidden: !storyline,
      onClick: () => editStoryline(storylineId!, storyline!),
    },
    {
      label: 'Move this storyline to History',
      danger: true,
      hidden: !storylineId,
      onClick: () =>
        void takeAway('storyline:setRemoved', { storylineId: storylineId!, removed: true }),
    },
  ];
}

/** Shows another board where this one is, without going to the board's own screen. */
async function showHere(boardId: string): Promise<void> {
  useWindow.setState({ boardId, selection: null });
  await useWindow.getState().refresh();
}

function askNewStoryline(): void {
  const create = async (title: string) => {
    const board = await act('storyline:create', { title });
    if (board) await showHere(board.id);
    return board;
  };
  askName({
    title: 'New storyline',
    label: 'Storyline title',
    value: '',
    maxLength: 200,
    onDone: create,
  });
}
