import {
  type KeyboardEvent,
  type MouseEvent,
  useEffect,
  useLayoutEffect,
  useRef,
  useState,
} from 'react';
import { stepByKey } from '../focus';
import { Layer } from '../layers/Layer';
import { placeBeside } from '../layers/place';
import { usePlaced } from '../layers/usePlaced';
import { TypeAhead } from '../typeAhead';
import { type MenuEntry, type MenuItem, visibleRows } from './MenuItem';

/** How long the pointer rests on a row before its submenu opens or another one's closes. */
const SUBMENU_MS = 140;

/** The paper around the rows, as in the styles: a submenu's first row stands beside its own. */
const PAPER_EDGE_PX = 5;

/** Where the keyboard begins in a submenu: nowhere while the pointer only passes over its row. */
const KEYS_BEGIN = {
  pointed: null,
  clicked: '[role="menu"]',
  byKey: '[role^="menuitem"]',
} as const;
type Opening = keyof typeof KEYS_BEGIN;

interface MenuRowsProps {
  items: MenuItem[];
  /** Called after a pick, and by Tab: the whole menu goes. */
  onClose: () => void;
  label?: string;
  /** Called by the left arrow key in a submenu. */
  onBack?: () => void;
}

/** The rows of a menu, with their keys: arrows, Home, End, Enter and the first letters of a label. */
export function MenuRows({ items, onClose, label, onBack }: MenuRowsProps) {
  const rows = visibleRows(items);
  const menu = useRef<HTMLDivElement>(null);
  const [typeAhead] = useState(() => new TypeAhead());
  const [hint, setHint] = useState<string>();
  const [submenu, setSubmenu] = useState<{ at: number; opening: Opening } | null>(null);
  const timer = useRef(0);
  const isPointing = useRef(false);
  useEffect(() => () => clearTimeout(timer.current), []);

  const rowElements = () => [
    ...menu.current!.querySelectorAll<HTMLElement>(':scope > [role^="menuitem"]'),
  ];

  const openSubmenu = (at: number, opening: Opening) => {
    clearTimeout(timer.current);
    setSubmenu({ at, opening });
  };

  const point = (at: number, entry: MenuEntry) => {
    clearTimeout(timer.current);
    if (submenu?.at === at) return;
    const next = entry.items && !entry.disabled ? { at, opening: 'pointed' as const } : null;
    if (next || submenu) timer.current = window.setTimeout(() => setSubmenu(next), SUBMENU_MS);
  };

  const pick = (entry: MenuEntry) => {
    onClose();
    entry.onClick?.();
  };

  const onKeyDown = (event: KeyboardEvent) => {
    isPointing.current = false;
    const elements = rowElements();
    const at = elements.indexOf(document.activeElement as HTMLElement);
    const isSideways = event.key === 'ArrowLeft' || event.key === 'ArrowRight';
    const next = isSideways ? undefined : stepByKey(event, at, elements.length);
    if (next !== undefined) elements[next]?.focus();
    else if (event.key === 'ArrowRight' && elements[at]?.ariaHasPopup) elements[at].click();
    else if (event.key === 'ArrowLeft' && onBack) onBack();
    else if (event.key === 'Tab') onClose();
    else if (event.key !== ' ' && typeAhead.takes(event)) {
      const labels = elements.map((row) => row.dataset.label!);
      elements[typeAhead.press(event.key, labels, at)]?.focus();
    } else return;
    event.preventDefault();
  };

  return (
    <div
      ref={menu}
      className="menu-rows"
      role="menu"
      aria-label={label}
      tabIndex={-1}
      onKeyDown={onKeyDown}
      onPointerMoveCapture={() => {
        isPointing.current = true;
      }}
    >
      {rows.map((item, at) =>
        item === 'separator' ? (
          // biome-ignore lint/suspicious/noArrayIndexKey: a rule is nothing but its place
          <hr key={`rule ${at}`} className="menu-sep" />
        ) : (
          <MenuRow
            // biome-ignore lint/suspicious/noArrayIndexKey: two rows may have the same label
            key={at}
            entry={item}
            submenu={submenu?.at === at ? submenu.opening : null}
            onFocus={(row) => {
              const isByKey = !isPointing.current && row.matches(':focus-visible');
              setHint(isByKey ? item.hint : undefined);
            }}
            onPoint={() => point(at, item)}
            onPick={(opening) => (item.items ? openSubmenu(at, opening) : pick(item))}
            onBack={() => setSubmenu(null)}
            onClose={onClose}
          />
        ),
      )}
      {/* Who walks by keys sees no tooltips. Under a pointer it would move the rows away. */}
      {hint && <p className="menu-hint hint">{hint}</p>}
    </div>
  );
}

interface MenuRowProps {
  entry: MenuEntry;
  submenu: Opening | null;
  onFocus: (row: HTMLElement) => void;
  onPoint: () => void;
  onPick: (opening: Opening) => void;
  onBack: () => void;
  onClose: () => void;
}

function MenuRow({ entry, submenu, onFocus, onPoint, onPick, onBack, onClose }: MenuRowProps) {
  const row = useRef<HTMLButtonElement>(null);
  const isTickable = entry.checked !== undefined;
  const onContextMenu = (event: MouseEvent) => {
    if (!entry.onContextMenu) return;
    event.preventDefault();
    onClose();
    entry.onContextMenu();
  };
  return (
    <>
      {/* biome-ignore lint/a11y/useAriaPropsSupportedByRole: only rows that tick have aria-checked */}
      <button
        ref={row}
        type="button"
        className={entry.danger ? 'menu-row danger-row' : 'menu-row'}
        role={isTickable ? 'menuitemcheckbox' : 'menuitem'}
        aria-checked={entry.checked}
        aria-disabled={entry.disabled}
        aria-haspopup={entry.items && 'menu'}
        aria-expanded={entry.items && submenu !== null}
        aria-description={entry.hint}
        title={entry.hint}
        data-label={entry.label}
        tabIndex={-1}
        onFocus={(event) => onFocus(event.currentTarget)}
        onPointerMove={() => {
          const hasKeys = document.activeElement === row.current || submenu === 'clicked';
          if (!hasKeys) row.current!.focus({ preventScroll: true });
          onPoint();
        }}
        // A click made by a key counts no presses.
        onClick={(event) => !entry.disabled && onPick(event.detail === 0 ? 'byKey' : 'clicked')}
        onContextMenu={onContextMenu}
      >
        <i aria-hidden="true">{entry.icon ?? (entry.checked && '✓')}</i>
        {entry.label}
        {entry.items ? <b aria-hidden="true">▸</b> : <b>{entry.mark}</b>}
      </button>
      {submenu && (
        <Layer onClose={onBack} opener={row.current}>
          <Submenu
            entry={entry}
            beside={row.current!}
            opening={submenu}
            onBack={onBack}
            onClose={onClose}
          />
        </Layer>
      )}
    </>
  );
}

interface SubmenuProps {
  entry: MenuEntry;
  beside: HTMLElement;
  opening: Opening;
  onBack: () => void;
  onClose: () => void;
}

function Submenu({ entry, beside, opening, onBack, onClose }: SubmenuProps) {
  const menu = usePlaced(() => {
    const { left, top, right, bottom } = beside.getBoundingClientRect();
    return { left, top: top - PAPER_EDGE_PX, right, bottom };
  }, placeBeside);
  useLayoutEffect(() => {
    const start = KEYS_BEGIN[opening];
    if (start) menu.current!.querySelector<HTMLElement>(start)?.focus();
  }, [opening, menu]);
  return (
    <div ref={menu} className="ctx-menu">
      <MenuRows items={entry.items!} label={entry.label} onBack={onBack} onClose={onClose} />
    </div>
  );
}
