import { Icon, isTypingTarget } from '@renderer/kit';
import { TypeAhead } from '@renderer/kit/typeAhead';
import { isPictureExtension } from '@shared/pictures/pictureFiles';
import type { FileEntry } from '@shared/shell/fileDialog';
import { File, Folder } from 'lucide-react';
import { type KeyboardEvent, type MouseEvent, useEffect, useId, useRef, useState } from 'react';
import type { Order } from './useFolder';

interface FileListProps {
  folder: string;
  /** What is said when there is nothing to choose. */
  empty: string;
  entries: FileEntry[];
  chosen: FileEntry[];
  several: boolean;
  autoFocus: boolean;
  order: Order;
  onOrder: (order: Order) => void;
  onChoose: (chosen: FileEntry[]) => void;
  /** A double click, or Enter. */
  onOpen: (entry: FileEntry) => void;
  onGoUp: () => void;
}

const PAGE = 12;

/** The files and folders of one folder, for mouse and keyboard. */
export function FileList({
  folder,
  empty,
  entries,
  chosen,
  several,
  autoFocus,
  order,
  onOrder,
  onChoose,
  onOpen,
  onGoUp,
}: FileListProps) {
  const id = useId();
  const list = useRef<HTMLDivElement>(null);
  const typeAhead = useRef(new TypeAhead());
  /** Where a choice of several began. */
  const [anchor, setAnchor] = useState(0);
  const last = chosen.at(-1);
  const at = last ? entries.findIndex(({ path }) => path === last.path) : -1;

  useEffect(() => {
    if (autoFocus) list.current!.focus();
  }, [autoFocus]);
  // biome-ignore lint/correctness/useExhaustiveDependencies: another folder is shown from its top
  useEffect(() => {
    list.current!.scrollTop = 0;
    typeAhead.current = new TypeAhead(); // the next letters begin a name in here
    // The row or button that led here may be gone, and the next keys are for what is shown now.
    if (!isTypingTarget(document.activeElement)) list.current!.focus();
  }, [folder]);
  useEffect(() => {
    list.current!.querySelector(`[data-at="${at}"]`)?.scrollIntoView({ block: 'nearest' });
  }, [at]);

  const choose = (to: number, isRange = false) => {
    const entry = entries[to];
    if (!entry) return;
    if (several && isRange) {
      const files = entries.slice(Math.min(anchor, to), Math.max(anchor, to) + 1);
      onChoose([...files.filter((file) => file !== entry && !file.isFolder), entry]);
    } else {
      setAnchor(to);
      onChoose([entry]);
    }
  };

  const press = (event: MouseEvent, to: number) => {
    const entry = entries[to]!;
    list.current!.focus(); // the pressed row took it, and would keep its ring
    if (several && (event.ctrlKey || event.metaKey)) {
      const others = chosen.filter(({ path, isFolder }) => path !== entry.path && !isFolder);
      const isAdded = !chosen.some(({ path }) => path === entry.path);
      setAnchor(to);
      onChoose(isAdded ? [...others, entry] : others);
    } else {
      choose(to, event.shiftKey);
    }
  };

  const onKeyDown = (event: KeyboardEvent) => {
    const { key, shiftKey, ctrlKey, metaKey, altKey } = event;
    const end = entries.length - 1;
    const steps: Record<string, number> = {
      ArrowDown: Math.min(at + 1, end),
      ArrowUp: Math.max(at - 1, 0),
      PageDown: Math.min(at + PAGE, end),
      PageUp: Math.max(at - PAGE, 0),
      Home: 0,
      End: end,
    };
    if (key === 'Backspace' || (altKey && key === 'ArrowUp')) onGoUp();
    else if (key === 'Enter' && last && chosen.length === 1) onOpen(last);
    else if (key === 'Enter') list.current!.closest('form')!.requestSubmit();
    else if (key in steps) choose(steps[key]!, shiftKey);
    else if (several && (ctrlKey || metaKey) && key === 'a') {
      onChoose(entries.filter(({ isFolder }) => !isFolder));
    } else if (typeAhead.current.takes(event)) {
      const names = entries.map(({ name }) => name);
      choose(typeAhead.current.press(key, names, at));
    } else return;
    event.preventDefault();
  };

  const head = (by: Order, text: string) => (
    <button type="button" aria-pressed={order === by} onClick={() => onOrder(by)}>
      {text}
    </button>
  );

  return (
    <div className="file-pane">
      <div className="file-head">
        {head('name', 'Name')}
        {head('changed', 'Changed')}
      </div>
      <div
        ref={list}
        className={entries.some(isPicture) ? 'file-list has-pictures' : 'file-list'}
        role="listbox"
        aria-label={`Files in ${folder}`}
        aria-multiselectable={several}
        aria-activedescendant={at >= 0 ? `${id}-${at}` : undefined}
        tabIndex={0}
        onKeyDown={onKeyDown}
      >
        {entries.length === 0 && folder && <p className="muted file-none">{empty}</p>}
        {entries.map((entry, i) => (
          // biome-ignore lint/a11y/useKeyWithClickEvents: the list takes the keys
          <div
            key={entry.path}
            id={`${id}-${i}`}
            data-at={i}
            className="file-row"
            role="option"
            tabIndex={-1}
            aria-selected={chosen.some(({ path }) => path === entry.path)}
            onClick={(event) => press(event, i)}
            onDoubleClick={() => onOpen(entry)}
          >
            {isPicture(entry) ? (
              <img src={pictureToChoose(entry, true)} alt="" loading="lazy" />
            ) : (
              <Icon icon={entry.isFolder ? Folder : File} />
            )}
            <span className="file-name">{entry.name}</span>
            <time dateTime={entry.changedAt}>{dateText(entry.changedAt)}</time>
          </div>
        ))}
      </div>
    </div>
  );
}

export const isPicture = ({ name }: FileEntry) =>
  isPictureExtension(name.slice(name.lastIndexOf('.')));

/** The address of a picture that could be chosen, of its size in a row or beside the list. */
export const pictureToChoose = ({ path }: FileEntry, inRow = false): string =>
  `file-picture?path=${encodeURIComponent(path)}${inRow ? '&row' : ''}`;

const day = new Intl.DateTimeFormat('en-GB', { dateStyle: 'medium' });
const dateText = (time: string) => day.format(new Date(time));
