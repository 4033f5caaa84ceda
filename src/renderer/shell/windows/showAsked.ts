import type { ScreenKey } from '@renderer/store/screens';
import { useBoard } from '@renderer/store/useBoard';
import { movedTo } from '@renderer/store/whereabouts';
import type { WindowWhereabouts } from '@shared/shell/placeRequests';

/** Goes to what another window points at. */
export function showAsked({ screen, ...pointedAt }: WindowWhereabouts): void {
  useBoard.setState((state) => movedTo(pointedAt, state));
  void useBoard.getState().goTo(screen as ScreenKey);
}
