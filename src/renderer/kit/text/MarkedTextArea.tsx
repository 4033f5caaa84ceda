import type { Range } from '@shared/notes/phraseFinder';
import {
  type ComponentProps,
  type CSSProperties,
  type MouseEvent,
  useLayoutEffect,
  useRef,
} from 'react';
import { type Mark, MarkLayer } from './MarkLayer';

/** What the game master asked a menu for, by the right button or the menu key. */
export interface Touched<M> {
  field: HTMLTextAreaElement;
  x: number;
  y: number;
  /** The selected words. */
  selected?: Range;
  /** Without a selection: the mark there. */
  mark?: M & Range;
}

interface MarkedTextAreaProps<M extends Mark> {
  control: ComponentProps<'textarea'> & { value: string };
  rows: number;
  /** The marks of one line. Its result is kept until the line or this function changes. */
  marksOf: (line: string) => M[];
  /** What the field says under the pointer, on a mark or elsewhere. */
  tipOf: (mark: M | undefined, all: readonly M[]) => string;
  onOpen: (mark: M & Range) => void;
  onMenu: (touched: Touched<M>) => void;
}

/**
 * The browser sets a whole paragraph anew for each letter. In a very long one that takes too long to
 * be done twice at every key, so its marks follow at the next pause.
 */
const LONG_LINE = 4000;
const PAUSE_MS = 120;

/**
 * A text area that grows with its text and marks words in it. The text stays the browser's own, with
 * its undo and spell check; the marks lie behind it.
 */
export function MarkedTextArea<M extends Mark>({
  control: { value, ...control },
  rows,
  marksOf,
  tipOf,
  onOpen,
  onMenu,
}: MarkedTextAreaProps<M>) {
  const root = useRef<HTMLDivElement>(null);
  const layer = useRef<MarkLayer<M>>(null);
  useLayoutEffect(() => {
    layer.current ??= new MarkLayer(root.current!);
    const draw = () => layer.current!.draw(value, marksOf);
    if (value.split('\n').every((line) => line.length < LONG_LINE)) return draw();
    const timer = setTimeout(draw, PAUSE_MS);
    return () => clearTimeout(timer);
  }, [value, marksOf]);

  /** The selection as it was before the right button moved it to a misspelled word. */
  const selected = useRef<Range>({ from: 0, to: 0 });

  const onMouseDown = ({ currentTarget: field }: MouseEvent<HTMLTextAreaElement>) => {
    selected.current = { from: field.selectionStart, to: field.selectionEnd };
  };

  const onMouseMove = ({
    currentTarget: field,
    clientX,
    clientY,
  }: MouseEvent<HTMLTextAreaElement>) => {
    const mark = layer.current!.at(clientX, clientY);
    field.style.cursor = mark ? 'pointer' : '';
    field.title = tipOf(mark, layer.current!.all());
  };

  const onClick = ({ currentTarget: field, clientX, clientY }: MouseEvent<HTMLTextAreaElement>) => {
    if (field.selectionStart !== field.selectionEnd) return;
    const mark = layer.current!.at(clientX, clientY);
    if (mark) onOpen(mark);
  };

  const onContextMenu = (event: MouseEvent<HTMLTextAreaElement>) => {
    const { currentTarget: field, clientX: x, clientY: y } = event;
    const isByKey = event.button !== 2;
    const { from, to } = isByKey
      ? { from: field.selectionStart, to: field.selectionEnd }
      : selected.current;
    const isSelected = field.value.slice(from, to).trim() !== '';
    const mark = isByKey ? layer.current!.around(from) : layer.current!.at(x, y);
    // Elsewhere the browser's own menu helps with spelling.
    if (!isSelected && !mark) return;
    event.preventDefault();
    onMenu(isSelected ? { field, x, y, selected: { from, to } } : { field, x, y, mark });
  };

  return (
    <div className="area marked" style={{ '--rows': rows } as CSSProperties}>
      <div className="marked-text">
        <div ref={root} className="marks" aria-hidden="true" />
        <textarea
          {...control}
          value={value}
          onMouseDown={onMouseDown}
          onMouseMove={onMouseMove}
          onClick={onClick}
          onContextMenu={onContextMenu}
        />
      </div>
    </div>
  );
}
