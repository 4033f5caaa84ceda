import { Icon, ScreenFrame } from '@renderer/kit';
import type { ScreenKey } from '@renderer/store/screens';
import { screens } from '@renderer/store/screens';
import { query } from '@renderer/store/useWindow';
import { upperFirst } from '@shared/basics/upperFirst';

/** Stands where a screen would be while that screen is open in a window of its own. */
export function PoppedOutNote({ screen }: { screen: ScreenKey }) {
  const { rail, backLabel } = screens[screen];
  const name = backLabel.replace(/^the /, '');
  return (
    <ScreenFrame>
      <button
        type="button"
        className="popped-out"
        title="Bring that window forward. Close it to return the screen here."
        onClick={() => void query('window:focusScreen', { screen })}
      >
        {rail && <Icon icon={rail.icon} size={34} />}
        {upperFirst(name)} is open in another window
      </button>
    </ScreenFrame>
  );
}
