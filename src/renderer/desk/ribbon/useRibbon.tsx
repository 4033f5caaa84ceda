import { Button, Icon, useMenu } from '@renderer/kit';
import { useBoxSize } from '@renderer/kit/useBoxSize';
import { ChevronUp, Eye, EyeOff, Pin } from 'lucide-react';
import { useEffect, useRef, useState } from 'react';
import type { DeskState } from '../arrangement/deskState';
import { withShown } from '../arrangement/deskWindow';
import { useDesk, useDeskStore } from '../surface/useDesk';
import { LookTools } from './LookTools';
import { WindowTools } from './WindowTools';

type Tab = DeskState['ribbon']['tab'];
const TABS: { value: Tab; label: string }[] = [
  { value: 'windows', label: 'View' },
  { value: 'look', label: 'Options' },
];

/**
 * How long the pointer rests before the tools unfold by themselves, and is away before they fold. Pressed
 * open, they fold so long after a press elsewhere: a second one still finds what the first one found.
 */
const OPEN_MS = 450;
const CLOSE_MS = 300;

/**
 * The tools of the desk: two words in the bar above it, which unfold a row of tools below. `buttons`
 * go into that bar, `row` stands at the top of the desk, and what lies there moves down by `pushPx`.
 */
export function useRibbon() {
  const desk = useDeskStore();
  const { tab, autoHide, locked } = useDesk((s) => s.state.ribbon);
  const [isPointed, setPointed] = useState(false);
  const [isClicked, setClicked] = useState(false);
  const timer = useRef(0);
  const tabs = useRef<HTMLDivElement>(null);
  const isOpen = locked || isClicked || (autoHide && isPointed);
  const { box, h } = useBoxSize();
  useEffect(() => () => clearTimeout(timer.current), []);
  useEffect(() => {
    if (!isClicked) return;
    let isElsewhere = false;
    let folding = 0;
    const onPress = ({ target }: PointerEvent) => {
      clearTimeout(folding);
      isElsewhere = !(target as Element).closest('.desk-tools, .layer');
    };
    const onRelease = () => {
      if (isElsewhere) folding = window.setTimeout(() => setClicked(false), CLOSE_MS);
    };
    document.addEventListener('pointerdown', onPress, true);
    document.addEventListener('pointerup', onRelease, true);
    return () => {
      clearTimeout(folding);
      document.removeEventListener('pointerdown', onPress, true);
      document.removeEventListener('pointerup', onRelease, true);
    };
  }, [isClicked]);

  const set = (ribbon: Partial<DeskState['ribbon']>) => {
    const { state, change } = desk.getState();
    change({ ribbon: { ...state.ribbon, ...ribbon } });
  };
  const leave = () => {
    clearTimeout(timer.current);
    timer.current = window.setTimeout(() => {
      const hasMenuOpen = document.querySelector('.desk-tools [aria-expanded="true"]');
      if (hasMenuOpen) leave();
      else setPointed(false);
    }, CLOSE_MS);
  };
  const pointing = {
    onPointerEnter: () => {
      clearTimeout(timer.current);
      if (autoHide) timer.current = window.setTimeout(() => setPointed(true), OPEN_MS);
    },
    onPointerLeave: leave,
  };

  const buttons = (
    <div className="desk-tools" {...pointing}>
      <div ref={tabs} role="tablist" aria-label="Desk tools">
        {TABS.map(({ value, label }) => (
          <button
            key={value}
            type="button"
            role="tab"
            className="bar-btn"
            title={label}
            aria-selected={isOpen && value === tab}
            onClick={() => {
              if (isClicked && value === tab) setClicked(false);
              else setClicked(true);
              set({ tab: value });
            }}
          >
            {label}
          </button>
        ))}
      </div>
      <HiddenWindows />
    </div>
  );
  const tools = isOpen && (
    <section className="desk-tools desk-ribbon on-table" aria-label="Desk tools" {...pointing}>
      {tab === 'windows' ? <WindowTools /> : <LookTools />}
      <div className="ribbon-keys">
        <Button
          look="bar"
          className="icon"
          aria-label="Auto-hide"
          title="Auto-hide: the tools fold away while you use the desk; rest the pointer on View or Options to show them"
          pressed={autoHide}
          onClick={() => {
            set({ autoHide: !autoHide, locked: false });
            setClicked(false);
          }}
        >
          <Icon icon={Eye} />
        </Button>
        <Button
          look="bar"
          className="icon"
          aria-label="Pin the tools open"
          title="Pin the tools open"
          pressed={locked}
          onClick={() => {
            set({ locked: !locked, autoHide: false });
            setClicked(locked);
          }}
        >
          <Icon icon={Pin} />
        </Button>
        <Button
          look="bar"
          className="icon"
          aria-label="Fold the tools away"
          title="Fold away"
          onClick={() => {
            if (locked) set({ locked: false });
            setClicked(false);
            setPointed(false);
            tabs.current!.querySelector('button')!.focus(); // the way back to them
          }}
        >
          <Icon icon={ChevronUp} />
        </Button>
      </div>
    </section>
  );
  const row = (
    <div ref={box} className="desk-ribbon-place" data-pinned={locked || undefined}>
      {tools}
    </div>
  );
  return { buttons, row, pushPx: isClicked && !locked ? h : 0 };
}

/** How many windows are hidden, and the way to get one back. */
function HiddenWindows() {
  const desk = useDeskStore();
  const { wins } = useDesk((s) => s.state);
  const { kinds } = desk.getState();
  // Of several windows of a kind, a hidden one is not missed while another is there.
  const isMissed = ({ hidden, kind }: (typeof wins)[number]) =>
    hidden && !(kinds[kind].isMulti && wins.some((other) => other.kind === kind && !other.hidden));
  const hidden = wins.filter(isMissed);
  const { button, menu } = useMenu('Hidden windows', () =>
    hidden.map(({ id, kind }) => ({
      label: kinds[kind].title,
      onClick: () => desk.getState().change({ wins: withShown(desk.getState().state.wins, [id]) }),
    })),
  );
  if (hidden.length === 0) return null;
  return (
    <>
      <Button
        look="bar"
        aria-label={`Hidden windows (${hidden.length})`}
        title={`Hidden windows (${hidden.length}): click to show one again`}
        icon={EyeOff}
        {...button}
      >
        {hidden.length}
      </Button>
      {menu}
    </>
  );
}
