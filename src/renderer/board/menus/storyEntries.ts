import type { MenuEntry } from '@renderer/kit';
import { useWindow } from '@renderer/store/useWindow';
import type { BoardSummary } from '@shared/board/boards';
import { romanNumeral } from '@shared/board/storylineLooks';
import type { NumberedAct } from '@shared/board/storylines';
import type { EntityView } from '@shared/cards/cards';

type StorylineBoard = BoardSummary & { storylineId: string };

const storylineBoards = (): StorylineBoard[] =>
  useWindow
    .getState()
    .view!.boards.filter((board): board is StorylineBoard => board.storylineId !== null);

/** "Acts": ticked where all of the cards take part. `change` puts them in, or takes them out. */
export function actsEntry(
  cards: readonly EntityView[],
  change: (act: NumberedAct, on: boolean) => void,
): MenuEntry {
  const { acts } = useWindow.getState().view!;
  const actEntry = (act: NumberedAct): MenuEntry => {
    const checked = cards.every((card) => isInAct(card, act.id));
    return {
      label: `${romanNumeral(act.number)}. ${act.title}`,
      checked,
      onClick: () => change(act, !checked),
    };
  };
  const storylines = storylineBoards().map(({ name, storylineId }) => {
    const items = acts.filter((act) => act.storylineId === storylineId).map(actEntry);
    return { label: name, items, disabled: items.length === 0 };
  });
  return { label: 'Acts', items: storylines, disabled: acts.length === 0 };
}

export const isInAct = ({ acts }: EntityView, id: string): boolean =>
  acts.some(({ actId }) => actId === id);

/** "Storylines": ticked where all of the cards belong. `change` adds them, or takes them off. */
export function storylinesEntry(
  cards: readonly EntityView[],
  change: (board: StorylineBoard, on: boolean) => void,
): MenuEntry {
  const items = storylineBoards().map((board) => {
    const checked = cards.every(({ storylineIds }) => storylineIds.includes(board.storylineId));
    return { label: board.name, checked, onClick: () => change(board, !checked) };
  });
  return { label: 'Storylines', items, disabled: items.length === 0 };
}
