import { ContextMenu } from '@renderer/kit';
import { LAST_PLACE } from '@renderer/store/backStack';
import { screenPlace } from '@renderer/store/screenPlace';
import { isBuilt, SCREEN_KEYS, type ScreenKey, screens } from '@renderer/store/screens';
import { query, useWindow } from '@renderer/store/useWindow';
import { POPPED_TITLES, type PoppedScreen } from '@shared/shell/windowKinds';
import { Fragment, useState } from 'react';
import { SetupMenu } from '../setup/SetupMenu';
import { JobsButton } from './JobsButton';
import { RailButton } from './RailButton';

const hasButton = (key: ScreenKey): boolean => isBuilt(key) && screens[key].rail !== undefined;

/** The table; the evening; the world; what stands in books. */
const BEGINS_GROUP: ScreenKey[] = ['prep', 'board', 'library'];

/** The main window's way from screen to screen. */
export function Rail() {
  const current = useWindow((s) => screens[s.screen].litOnRail ?? s.screen);
  const popped = useWindow((s) => s.popped);
  return (
    <nav className="rail" aria-label="Screens">
      <BackButton />
      {SCREEN_KEYS.filter(hasButton).map((key) => (
        <Fragment key={key}>
          {BEGINS_GROUP.includes(key) && <hr />}
          <ScreenButton screen={key} isCurrent={key === current} isPopped={popped.includes(key)} />
        </Fragment>
      ))}
      <JobsButton />
      <SetupMenu />
    </nav>
  );
}

/** The rail of a window that was opened for one screen. */
export function PopOutRail() {
  return (
    <nav className="rail" aria-label="Window">
      <BackButton />
      <JobsButton />
      <RailButton
        icon="rail-close"
        label="Close"
        title="Close window"
        className="rail-foot"
        onClick={() => window.close()}
      />
    </nav>
  );
}

function BackButton() {
  const { screen } = useWindow((s) => s.backStack.at(-1)) ?? LAST_PLACE;
  const label = `Back to ${screens[screen].backLabel} (Alt+←)`;
  return (
    <RailButton
      icon="rail-back"
      className="rail-back"
      title={label}
      aria-label={label}
      disabled={!isBuilt(screen)}
      onClick={() => void useWindow.getState().goBack()}
    />
  );
}

interface ScreenButtonProps {
  screen: ScreenKey;
  isCurrent: boolean;
  isPopped: boolean;
}

function ScreenButton({ screen, isCurrent, isPopped }: ScreenButtonProps) {
  const [menu, setMenu] = useState<{ x: number; y: number } | null>(null);
  const { rail, title, start } = screens[screen];
  const isFighting = useWindow((s) => screen === 'encounters' && !!s.info?.fightId);
  const sign = isPopped ? 'is-popped' : isFighting ? 'is-running' : '';
  const words = isPopped ? `${title} is open in another window` : undefined;
  return (
    <>
      <RailButton
        icon={rail!.icon}
        label={rail!.label}
        className={sign}
        title={words ?? (isFighting ? 'A fight is under way' : undefined)}
        aria-current={isCurrent ? 'page' : undefined}
        onClick={() => void screenPlace(screen, {}).goTo(isCurrent ? start : undefined)}
        onContextMenu={(event) => {
          event.preventDefault();
          if (canPopOut(screen)) setMenu({ x: event.clientX, y: event.clientY });
        }}
      />
      {menu && canPopOut(screen) && (
        <ContextMenu
          {...menu}
          onClose={() => setMenu(null)}
          items={[
            {
              label: isPopped ? 'Show its window' : 'Open in a window of its own',
              onClick: () => void query('window:popScreen', { screen }),
            },
          ]}
        />
      )}
    </>
  );
}

const canPopOut = (screen: ScreenKey): screen is PoppedScreen => screen in POPPED_TITLES;
