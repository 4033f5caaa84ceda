import { lastBoard } from '@renderer/store/lastBoard';
import type { ScreenKey } from '@renderer/store/screens';
import { query, useWindow } from '@renderer/store/useWindow';
import { whatMoved, whereaboutsOf } from '@renderer/store/whereabouts';
import { type ReactNode, useEffect } from 'react';
import { loadScreen, ShownScreen } from './ShownScreen';
import { showAsked } from './showAsked';

interface PopOutWindowProps {
  screen: ScreenKey;
  /** The part of the screen that is shown, where that is not all of it. */
  children?: ReactNode;
}

/** A window of its own for one screen. Sheets open in the main window, so this one stays as it is. */
export function PopOutWindow({ screen, children }: PopOutWindowProps) {
  const isPart = children !== undefined;
  const isAsked = useWindow((s) => s.windowScreen !== null);
  const isOpen = useWindow((s) => s.info !== null);
  const isLoaded = useWindow((s) => s.isReady);
  const shown = useWindow((s) => s.screen);

  useEffect(() => {
    void enter(screen);
    return window.corvane.onChanged(() => {
      const { info, refresh } = useWindow.getState();
      void (info ? refresh() : enter(screen)); // the next campaign may be open
    });
  }, [screen]);
  useEffect(() => {
    if (!isPart) return window.corvane.onShow(showAsked);
    if (isOpen) return showElsewhere();
  }, [isPart, isOpen]);

  if (!isAsked) return null;
  if (!isOpen) return <p className="no-campaign">Open a campaign in Corvane first.</p>;
  return isLoaded && (children ?? <ShownScreen screen={shown} />);
}

async function enter(screen: ScreenKey): Promise<void> {
  const { refresh } = useWindow.getState();
  const [info] = await Promise.all([query('campaign:info'), loadScreen(screen)]);
  useWindow.setState({
    windowScreen: screen,
    screen,
    info: info ?? null,
    boardId: info ? lastBoard(info.globalBoardId) : null,
  });
  await refresh();
}

/** A part of a screen has no room for another one: the main window shows what is gone to from here. */
function showElsewhere(): () => void {
  const home = whereaboutsOf(useWindow.getState());
  return useWindow.subscribe((state) => {
    if (!state.info || state.screen === home.screen) return;
    useWindow.setState(home);
    void state.query('window:show', whatMoved(home, whereaboutsOf(state)));
  });
}
