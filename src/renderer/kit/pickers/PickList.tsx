import {
  type CSSProperties,
  type KeyboardEvent,
  memo,
  type SyntheticEvent,
  useId,
  useLayoutEffect,
  useMemo,
  useRef,
  useState,
} from 'react';
import { type PickGroup, type PickItem, pickRows } from './pickRows';

/** The height of a line and the greatest of the list, as in the styles. Only lines in sight are drawn. */
const LINE_PX = 28;
const LIST_PX = 280;
const LINES_AROUND = 6;
const PAGE_LINES = 8;

interface PickListProps {
  /** The name of the search field. */
  label: string;
  placeholder?: string;
  groups: readonly PickGroup[];
  /** The value that is chosen now: it is marked, and the list opens at it. */
  chosen?: string;
  onPick: (value: string) => void;
  /** Said when nothing has the searched name. */
  none?: string;
  /**
   * Whether Enter takes the first of several matches, or only a single one. "searched": only once
   * something is typed.
   */
  takesFirst?: boolean | 'searched';
  /** Enter where nothing has the searched name. */
  onNone?: () => void;
  /** Tab, in a list that then closes: with the line that was searched for or moved to. */
  onTab?: (value: string | undefined, isBack: boolean) => void;
  /** What the search begins with. */
  searched?: string;
  /** Told what is searched for, for a list that remembers it. */
  onSearch?: (text: string) => void;
}

/** A search field over a list in groups. Typing searches, the arrow keys choose, Enter picks. */
export function PickList({
  label,
  placeholder = 'Search…',
  groups,
  chosen,
  onPick,
  none = 'Nothing by that name.',
  takesFirst = false,
  onNone,
  onTab,
  searched: first = '',
  onSearch,
}: PickListProps) {
  const id = useId();
  const [searched, setSearched] = useState(first);
  const rows = useMemo(() => pickRows(groups, searched), [groups, searched]);
  const items = useMemo(() => rows.flatMap((row) => ('item' in row ? [row.item] : [])), [rows]);
  const lines = useMemo(() => pickRows(groups, '').length, [groups]);
  const list = useRef<HTMLDivElement>(null);
  const [scrolled, setScrolled] = useState(0);

  // The line that Enter takes: the one the arrow keys moved to, else what suggests itself.
  const [moved, setMoved] = useState<{ searched: string; value: string } | null>(null);
  const suggested = searched
    ? takesFirst || items.length === 1
      ? items[0]?.value
      : undefined
    : (chosen ?? (takesFirst === true ? items[0]?.value : undefined));
  const active = moved?.searched === searched ? moved.value : suggested;
  const activeAt = rows.findIndex((row) => 'item' in row && row.item.value === active);

  const show = (value: string, place: 'near' | 'middle') => {
    const at = rows.findIndex((row) => 'item' in row && row.item.value === value);
    const { clientHeight, scrollTop } = list.current!;
    const top = at * LINE_PX;
    if (place === 'middle') list.current!.scrollTop = top - clientHeight / 2;
    else if (top < scrollTop + LINE_PX) list.current!.scrollTop = top - LINE_PX;
    else if (top + LINE_PX > scrollTop + clientHeight)
      list.current!.scrollTop = top + LINE_PX - clientHeight;
  };

  // biome-ignore lint/correctness/useExhaustiveDependencies: only as the list opens
  useLayoutEffect(() => {
    if (!chosen) return;
    show(chosen, 'middle');
    setScrolled(list.current!.scrollTop);
  }, []);

  // biome-ignore lint/correctness/useExhaustiveDependencies: the arrow keys show their own line
  useLayoutEffect(() => {
    if (searched && suggested !== undefined) show(suggested, 'near');
  }, [searched]);

  const onKeyDown = (event: KeyboardEvent) => {
    const at = items.findIndex((item) => item.value === active);
    const next = items[nextByKey(event.key, at, items.length) ?? -1];
    if (next) {
      setMoved({ searched, value: next.value });
      show(next.value, 'near');
    } else if (event.key === 'Enter') {
      if (active !== undefined) onPick(active);
      else if (items.length === 0 && searched.trim()) onNone?.();
    } else if (event.key === 'Tab' && onTab) {
      onTab(searched || moved ? active : undefined, event.shiftKey);
    } else return;
    event.preventDefault();
  };

  const from = Math.max(0, Math.floor(scrolled / LINE_PX) - LINES_AROUND);
  const to = Math.ceil((scrolled + LIST_PX) / LINE_PX) + LINES_AROUND;

  /** The choice under the pointer, if it is one. */
  const pointedAt = ({ target }: SyntheticEvent): string | undefined =>
    (target as Element).closest<HTMLElement>('.pick-line')?.dataset.value;

  return (
    <div className="pick">
      <input
        className="input"
        type="text"
        role="combobox"
        aria-label={label}
        aria-expanded
        aria-controls={`${id}-list`}
        aria-activedescendant={activeAt < 0 ? undefined : `${id}-${activeAt}`}
        autoFocus
        autoComplete="off"
        spellCheck={false}
        placeholder={placeholder}
        value={searched}
        onChange={(event) => {
          setSearched(event.target.value);
          onSearch?.(event.target.value);
          list.current!.scrollTop = 0;
        }}
        onKeyDown={onKeyDown}
      />
      {/* biome-ignore lint/a11y/useKeyWithClickEvents: the keys are the search field's */}
      <div
        ref={list}
        id={`${id}-list`}
        className="pick-list"
        style={{ '--lines': lines } as CSSProperties}
        role="listbox"
        aria-label={label}
        tabIndex={-1}
        onScroll={(event) => setScrolled(event.currentTarget.scrollTop)}
        // The focus stays in the search field, so that typing goes on.
        onMouseDown={(event) => event.preventDefault()}
        onPointerMove={(event) => {
          const value = pointedAt(event);
          if (value !== undefined && value !== active) setMoved({ searched, value });
        }}
        onClick={(event) => {
          const value = pointedAt(event);
          if (value !== undefined) onPick(value);
        }}
      >
        <div style={{ height: rows.length * LINE_PX }}>
          <div style={{ transform: `translateY(${from * LINE_PX}px)` }}>
            {rows.slice(from, to).map((row, at) =>
              'title' in row ? (
                <div key={`group ${row.title}`} className="pick-group" role="presentation">
                  {row.title}
                </div>
              ) : (
                <PickLine
                  key={row.item.value}
                  id={`${id}-${from + at}`}
                  item={row.item}
                  isActive={row.item.value === active}
                  isChosen={row.item.value === chosen}
                />
              ),
            )}
          </div>
        </div>
      </div>
      {rows.length === 0 && (
        <p className="pick-none" role="status">
          {none}
        </p>
      )}
    </div>
  );
}

interface PickLineProps {
  id: string;
  item: PickItem;
  isActive: boolean;
  isChosen: boolean;
}

const PickLine = memo(function PickLine({ id, item, isActive, isChosen }: PickLineProps) {
  return (
    <button
      type="button"
      id={id}
      className={isActive ? 'pick-line over' : 'pick-line'}
      role="option"
      aria-selected={isChosen}
      data-value={item.value}
      tabIndex={-1}
    >
      <span>{item.label}</span>
      {item.hint && <span className="hint">{item.hint}</span>}
    </button>
  );
});

/** Home and End stay with the text of the search field. */
function nextByKey(key: string, at: number, count: number): number | undefined {
  if (count === 0) return undefined;
  if (key === 'ArrowDown') return (at + 1) % count;
  if (key === 'ArrowUp') return (at <= 0 ? count : at) - 1;
  if (key === 'PageDown') return Math.min(at + PAGE_LINES, count - 1);
  if (key === 'PageUp') return Math.max(at - PAGE_LINES, 0);
  return undefined;
}
