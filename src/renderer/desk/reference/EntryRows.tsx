import { arriveAt } from '@renderer/kit/focus';
import { Fragment, type ReactNode, useEffect, useLayoutEffect, useRef } from 'react';
import { bringIntoView } from './bringIntoView';
import { EntryBody } from './EntryBody';
import { EntryLine } from './EntryLine';
import type { Entry } from './entries';

interface EntryRowsProps {
  label: string;
  entries: readonly Entry[];
  openKey: string | null;
  wantedAt: number;
  onOpen: (key: string | null) => void;
  /** Stands before an entry that begins a new part of the list. */
  heading?: (entry: Entry, before: Entry | undefined) => ReactNode;
  /** Where each of them stands, if that isn't clear. */
  placeOf?: (entry: Entry) => ReactNode;
}

/** Entries by name. One at a time lies open, to read. */
export function EntryRows({ label, entries, heading, ...rows }: EntryRowsProps) {
  return (
    <ul className="ref-list" aria-label={label}>
      {entries.map((entry, at) => (
        <Fragment key={entry.key}>
          {heading?.(entry, entries[at - 1])}
          <EntryRow entry={entry} {...rows} />
        </Fragment>
      ))}
    </ul>
  );
}

function EntryRow({
  entry,
  openKey,
  wantedAt,
  onOpen,
  placeOf,
}: { entry: Entry } & Omit<EntryRowsProps, 'label' | 'entries' | 'heading'>) {
  const isOpen = entry.key === openKey;
  const row = useRef<HTMLLIElement>(null);
  const name = useRef<HTMLButtonElement>(null);
  useLayoutEffect(() => {
    if (isOpen) bringIntoView(row.current!);
  }, [isOpen]);
  // biome-ignore lint/correctness/useExhaustiveDependencies: once for each time it is asked for
  useEffect(() => {
    if (isOpen) arriveAt(name.current!);
  }, [isOpen, wantedAt]);
  return (
    <li ref={row} className={isOpen ? 'read-slip lit-page' : undefined}>
      <h3>
        <button
          ref={name}
          type="button"
          className="ref-row"
          aria-expanded={isOpen}
          onClick={() => onOpen(isOpen ? null : entry.key)}
        >
          <b>{entry.name}</b>
          <EntryLine entry={entry} />
        </button>
      </h3>
      {isOpen && (
        <>
          {placeOf?.(entry)}
          <EntryBody entry={entry} onEdit={() => onOpen(entry.key)} />
        </>
      )}
    </li>
  );
}
