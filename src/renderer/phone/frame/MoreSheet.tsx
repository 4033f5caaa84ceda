import { Icon, Layer } from '@renderer/kit';
import { logMenuItems } from '@renderer/sessions/record/logMenuItems';
import { setFullWeb } from '@renderer/store/phoneLayout';
import { isBuilt, type ScreenKey, screens } from '@renderer/store/screens';
import { useWindow } from '@renderer/store/useWindow';
import { Redo2, Undo2 } from 'lucide-react';
import { useEffect } from 'react';
import { openHelp } from '../../shell/help/openHelp';
import { SetupMenu } from '../../shell/setup/SetupMenu';
import { closeMore, useMore } from './more';

/** The nearer to the thumb, the more often they are needed in play. */
const OTHERS: ScreenKey[] = [
  'calendar',
  'timeline',
  'library',
  'prep',
  'encounters',
  'board',
  'import',
  'generators',
];

const keepActions = (actions: HTMLElement | null): void => useMore.setState({ actions });

/** Stays in the page once it was opened: a dialog that was opened from it goes on without it. */
export function MoreSheet() {
  const isOpen = useMore((s) => s.isOpen);
  const opener = useMore((s) => s.opener);
  return (
    opener && (
      <Layer onClose={closeMore} opener={opener} hidden={!isOpen}>
        <More />
      </Layer>
    )
  );
}

/** What is seldom needed first, the screens where the thumb rests. */
function More() {
  const undo = useWindow((s) => s.info?.undo);
  useWindow((s) => s.info?.recording); // names the steps of the log
  useEffect(() => {
    // What was pressed has its own place on the screen; only what opens a menu is still needed.
    const afterPress = ({ target }: Event) => {
      const pressed = (target as Element).closest('.menu-row, .phone-actions button');
      if (pressed && pressed.ariaHasPopup !== 'menu') closeMore();
    };
    // First of all: what was pressed can be gone with its screen by the time others hear of it.
    document.addEventListener('click', afterPress, true);
    return () => document.removeEventListener('click', afterPress, true);
  }, []);
  const step = (label: string, run: () => void, title?: string) => (
    <button key={label} type="button" title={title} onClick={run}>
      {label}
    </button>
  );
  return (
    <aside className="phone-sheet phone-more" aria-label="More">
      <div ref={keepActions} className="phone-actions" />
      <div className="phone-more-steps">
        {step('Full web version', () => setFullWeb(true))}
        {step('Help', () => {
          closeMore();
          openHelp();
        })}
        <SetupMenu />
        <button
          type="button"
          disabled={!undo?.undoLabel}
          title={undo?.undoLabel ?? 'Nothing to undo'}
          onClick={() => void useWindow.getState().undo()}
        >
          <Icon icon={Undo2} />
          <span>{undo?.undoLabel ?? 'Undo'}</span>
        </button>
        {logMenuItems().map(
          (item) =>
            typeof item === 'object' &&
            step(
              item.label.replace(' session', ''),
              () => {
                closeMore();
                item.onClick?.();
              },
              item.hint,
            ),
        )}
        {undo?.redoLabel && (
          <button
            type="button"
            title={undo.redoLabel}
            onClick={() => void useWindow.getState().redo()}
          >
            <Icon icon={Redo2} />
            <span>{undo.redoLabel}</span>
          </button>
        )}
      </div>
      <nav className="phone-screens" aria-label="Other screens">
        {OTHERS.filter(isBuilt).map((key) => (
          <button
            key={key}
            type="button"
            className="rail-btn"
            onClick={() => {
              closeMore();
              void useWindow.getState().goTo(key);
            }}
          >
            <Icon icon={screens[key].rail!.icon} size={30} />
            {screens[key].rail!.label ?? screens[key].title}
          </button>
        ))}
      </nav>
    </aside>
  );
}
