import type { ScreenKey } from '@renderer/store/screens';
import { useWindow } from '@renderer/store/useWindow';
import { movedTo } from '@renderer/store/whereabouts';
import type { WindowWhereabouts } from '@shared/shell/placeRequests';

/** Goes to what another window points at. */
export function showAsked({ screen, ...pointedAt }: WindowWhereabouts): Promise<void> {
  useWindow.setState((state) => movedTo(pointedAt, state));
  return useWindow.getState().goTo(screen as ScreenKey);
}
