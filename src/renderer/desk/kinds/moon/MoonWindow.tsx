import { MoonLookDialog } from '@renderer/calendar/moons/MoonLookDialog';
import { MoonsDialog } from '@renderer/calendar/moons/MoonsDialog';
import { fitRows } from '@renderer/calendar/sky/fitRows';
import { useBoxSize } from '@renderer/calendar/sky/useBoxSize';
import { skyState } from '@renderer/calendar/skyState';
import { Button, ContextMenu, openDialog, WindowTools } from '@renderer/kit';
import { useBoard } from '@renderer/store/useBoard';
import { useState } from 'react';
import { MoonTile } from './MoonTile';
import { moonText, ONLY_MOON } from './moonText';

const MOST_SHOWN = 3;
/** The heights of the phase, and of what comes next. */
const ROWS = [20, 18];

/** The moons of tonight, and when they are full. */
export function MoonWindow() {
  const calendar = useBoard((s) => s.calendar);
  const minutes = useBoard((s) => s.info?.clockMin ?? 0);
  const { box, w, h } = useBoxSize();
  const [menu, setMenu] = useState<{ x: number; y: number; name: string }>();
  const moons = calendar ? skyState(calendar, minutes).moons.slice(0, MOST_SHOWN) : [];
  const { show, tile } = fitRows(h, ROWS);
  const place = { w: Math.floor(w / Math.max(1, moons.length)), h: tile, rows: show };
  return (
    <div ref={box} className="sky-window is-moons">
      <WindowTools>
        <Button look="bar" title="Moon dates and cycles" onClick={setMoons}>
          Set
        </Button>
      </WindowTools>
      {calendar && moons.length === 0 && (
        <MoonTile name="The moon" text={ONLY_MOON} phase={0.5} {...place} />
      )}
      {moons.map(({ moon, state, look }, at) => (
        <MoonTile
          // biome-ignore lint/suspicious/noArrayIndexKey: two moons may have one name
          key={at}
          name={moon.name}
          text={moonText(calendar!.def, moon, minutes)}
          phase={state.phase}
          look={look}
          colour={moon.colour}
          isNamed={moons.length > 1}
          onMenu={(x, y) => setMenu({ x, y, name: moon.name })}
          {...place}
        />
      ))}
      {menu && (
        <ContextMenu
          x={menu.x}
          y={menu.y}
          items={[{ label: `${menu.name}’s look…`, onClick: () => changeLook(menu.name) }]}
          onClose={() => setMenu(undefined)}
        />
      )}
    </div>
  );
}

const setMoons = () => openDialog((onClose) => <MoonsDialog open onClose={onClose} />);

const changeLook = (moonName: string) =>
  openDialog((onClose) => <MoonLookDialog moonName={moonName} onClose={onClose} />);
