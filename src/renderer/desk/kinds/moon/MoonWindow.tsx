import { MoonLookDialog } from '@renderer/calendar/moons/MoonLookDialog';
import { MoonsDialog } from '@renderer/calendar/moons/MoonsDialog';
import { fitRows } from '@renderer/calendar/sky/fitRows';
import { skyState } from '@renderer/calendar/skyState';
import { Button, ContextMenu, openDialog, WindowTools } from '@renderer/kit';
import { useBoxSize } from '@renderer/kit/useBoxSize';
import { useWindow } from '@renderer/store/useWindow';
import { useState } from 'react';
import { MoonTile, type MoonTileProps } from './MoonTile';
import { moonText, ONLY_MOON } from './moonText';

const MOST_SHOWN = 3;
/** The heights of the phase, and of what comes next. */
const ROWS = [20, 18];

/** The moons of tonight, and when they are full. */
export function MoonWindow() {
  const calendar = useWindow((s) => s.calendar);
  const minutes = useWindow((s) => s.info?.clockMin ?? 0);
  const [menu, setMenu] = useState<{ x: number; y: number; name: string }>();
  const moons = calendar ? skyState(calendar, minutes).moons.slice(0, MOST_SHOWN) : [];
  const shown = moons.map(({ moon, state, look }) => ({
    name: moon.name,
    text: moonText(calendar!.def, moon, minutes),
    phase: state.phase,
    look,
    colour: moon.colour,
    onMenu: (x: number, y: number) => setMenu({ x, y, name: moon.name }),
  }));
  return (
    <>
      <WindowTools>
        <Button look="bar" title="Moon dates and cycles" onClick={setMoons}>
          Set
        </Button>
      </WindowTools>
      {shown.length > 1 ? (
        <SeveralMoons moons={shown} />
      ) : (
        calendar && <OneMoon moon={shown[0] ?? { name: 'The moon', text: ONLY_MOON, phase: 0.5 }} />
      )}
      {menu && (
        <ContextMenu
          x={menu.x}
          y={menu.y}
          items={[{ label: `${menu.name}’s look…`, onClick: () => changeLook(menu.name) }]}
          onClose={() => setMenu(undefined)}
        />
      )}
    </>
  );
}

type ShownMoon = Omit<MoonTileProps, 'w' | 'h' | 'rows'>;

function OneMoon({ moon }: { moon: ShownMoon }) {
  const { box, w, h } = useBoxSize();
  const { show, tile } = fitRows(h, ROWS);
  return (
    <div ref={box} className="sky-window is-moons">
      <MoonTile {...moon} w={w} h={tile} rows={show} />
    </div>
  );
}

/** They stand side by side; below them each has a row, so that none goes without its name. */
function SeveralMoons({ moons }: { moons: readonly ShownMoon[] }) {
  const { box, w, h } = useBoxSize();
  return (
    <div className="sky-window">
      <div ref={box} className="moon-skies is-moons">
        {moons.map((moon, at) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: two moons may have one name
          <MoonTile key={at} {...moon} w={Math.floor(w / moons.length)} h={h} rows={0} />
        ))}
      </div>
      <ul className="moons-told">
        {moons.map(({ name, text }, at) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: as above
          <li key={at} title={[text.full, text.next].filter(Boolean).join(' · ')}>
            <b>{name}</b> {text.phase}
          </li>
        ))}
      </ul>
    </div>
  );
}

const setMoons = () => openDialog((onClose) => <MoonsDialog open onClose={onClose} />);

const changeLook = (moonName: string) =>
  openDialog((onClose) => <MoonLookDialog moonName={moonName} onClose={onClose} />);
