import { Button, CheckBox, glide, type MenuItem, useMenu } from '@renderer/kit';
import type { DeskState } from '../arrangement/deskState';
import { kindShown, newDeskWindow, toggleWindowKind, withShown } from '../arrangement/deskWindow';
import { windowsOn, withPages } from '../arrangement/pages';
import { tidyWindows } from '../geometry/tidy';
import type { DeskKindKey } from '../kinds/deskKind';
import { type DeskStore, useDesk, useDeskStore } from '../surface/useDesk';
import { LayoutMenu } from './LayoutMenu';
import { ToolGroup } from './ToolGroup';

const SWITCHES = {
  move: 'Move and resize',
  snap: 'Snap to grid and windows',
  swipe: 'Swipe pages',
  grid: 'Show grid',
} as const;

/** What adds, arranges and brings back windows. */
export function WindowTools() {
  const desk = useDeskStore();
  const state = useDesk((s) => s.state);
  const { change } = desk.getState();
  const add = useMenu('Add window', () => addMenu(desk));
  const toggle = (key: keyof typeof SWITCHES) => (on: boolean) =>
    change(key === 'swipe' ? { ...withPages(state, on), page: 0 } : { [key]: on });
  const tidyUp = () => {
    change({ wins: tidied(state) });
    // They fit the desk's first screen, and may have been looked for further down.
    for (const page of document.querySelectorAll('.desk-scroll')) {
      page.scrollTo({ top: 0, behavior: glide() });
    }
  };
  return (
    <>
      <ToolGroup name="Add">
        <Button look="bar" {...add.button}>
          Add window ▾
        </Button>
        {add.menu}
        <Button look="bar" onClick={tidyUp}>
          Tidy up
        </Button>
      </ToolGroup>
      <ToolGroup name="Arrange">
        {(Object.keys(SWITCHES) as (keyof typeof SWITCHES)[]).map((key) => (
          <CheckBox key={key} checked={state[key]} onChange={toggle(key)}>
            {SWITCHES[key]}
          </CheckBox>
        ))}
        {state.move && state.swipe && (
          <span className="hint for-fingers">
            A finger on a title bar turns the page. To move windows, turn off Swipe pages.
          </span>
        )}
      </ToolGroup>
      <ToolGroup name="Windows">
        <Button look="bar" onClick={() => change({ wins: withShown(state.wins) })}>
          Show all hidden windows
        </Button>
        <Button look="bar" onClick={() => void desk.getState().bringBack()}>
          Bring pop-out windows back
        </Button>
      </ToolGroup>
      <LayoutMenu />
    </>
  );
}

/** The two that are most at home on a desk come first. */
const FIRST: DeskKindKey[] = ['map', 'notes'];

function addMenu(desk: DeskStore): MenuItem[] {
  const { kinds, state, change } = desk.getState();
  const keys = Object.keys(kinds) as DeskKindKey[];
  const entry = (key: DeskKindKey) => ({
    label: kinds[key].title,
    checked: kindShown(state.wins, key),
    onClick: () => change({ wins: toggleWindowKind(state.wins, key, kinds, windowsOn(state)) }),
  });
  const another = (key: DeskKindKey) => ({
    label: `Another ${kinds[key].title} window`,
    hidden: !kinds[key].isMulti,
    onClick: () =>
      change({ wins: [...state.wins, newDeskWindow(windowsOn(state), key, kinds[key])] }),
  });
  return [
    ...FIRST.map(entry),
    ...FIRST.map(another),
    'separator',
    ...keys.filter((key) => !FIRST.includes(key)).map(entry),
  ];
}

/** Only what is seen: other pages may be arranged for something. */
function tidied(state: DeskState): DeskState['wins'] {
  const tidy = new Map(tidyWindows(windowsOn(state)).map((window) => [window.id, window]));
  return state.wins.map((window) => tidy.get(window.id) ?? window);
}
