import { useWindow } from '@renderer/store/useWindow';
import { useEffect } from 'react';
import { PlayersPage } from './PlayersPage';

/**
 * A window to put on the screen that the players see. It never enters the campaign as other windows
 * do: all it is sent is the page it shows.
 */
export function PlayersWindow() {
  // Keys that would tell more rest here.
  useEffect(() => useWindow.setState({ mode: 'players' }), []);
  useEffect(() => window.corvane.onChanged(() => void useWindow.getState().refresh()), []);
  return (
    <div className="desk-screen players-screen" data-screen="players">
      <PlayersPage />
    </div>
  );
}
