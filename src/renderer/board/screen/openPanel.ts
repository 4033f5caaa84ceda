import { type BoardState, useBoard } from '@renderer/store/useBoard';
import { create } from 'zustand';

/** Folded or not holds for all boards of this window, until it closes. */
export const useFolded = create(() => ({ isFolded: window.innerWidth <= 1050 }));

/** Shows a panel beside the board, also where the side is folded away. */
export function openPanel(panel: BoardState['panel']): void {
  useBoard.getState().setPanel(panel);
  useFolded.setState({ isFolded: false });
}
