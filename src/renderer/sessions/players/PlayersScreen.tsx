import { Icon, IconButton, isDialogOpen } from '@renderer/kit';
import { LAST_PLACE } from '@renderer/store/backStack';
import { screens } from '@renderer/store/screens';
import { query, useWindow } from '@renderer/store/useWindow';
import { SquareArrowOutUpRight } from 'lucide-react';
import { useEffect } from 'react';
import { PlayersPage } from './PlayersPage';

/**
 * The screen to turn towards the players. It has no way on but the one back, so no stray press shows
 * a secret.
 */
export function PlayersScreen() {
  const { screen } = useWindow((s) => s.backStack.at(-1)) ?? LAST_PLACE;
  const label = `Back to ${screens[screen].backLabel} (Esc)`;
  const { goBack } = useWindow.getState();
  useEffect(() => {
    const leave = (event: KeyboardEvent) => {
      if (event.key === 'Escape' && !event.defaultPrevented && !isDialogOpen()) void goBack();
    };
    document.addEventListener('keydown', leave);
    return () => document.removeEventListener('keydown', leave);
  }, [goBack]);
  return (
    <div className="desk-screen players-screen" data-screen="players">
      <nav className="rail" aria-label="Screens">
        <button
          type="button"
          className="rail-btn rail-back"
          title={label}
          aria-label={label}
          onClick={() => void goBack()}
        >
          <Icon icon="rail-back" size={22} />
        </button>
      </nav>
      <PlayersPage>
        <IconButton
          look="bar"
          icon={SquareArrowOutUpRight}
          label="Open in a window of its own (drag it to the screen the players see)"
          onClick={async () => {
            if ((await query('players:popout')) !== undefined) await goBack();
          }}
        />
      </PlayersPage>
    </div>
  );
}
