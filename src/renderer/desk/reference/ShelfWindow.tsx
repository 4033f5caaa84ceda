import { findRules } from '@shared/reference/ruleSearch';
import type { ReactNode } from 'react';
import { EntryRows } from './EntryRows';
import type { Entry, Shelf } from './entries';
import { ListFailure } from './ListFailure';
import { SeekField } from './SeekField';
import { type Lookup, withOpen } from './useLookup';
import { useListed, useShelf } from './useShelf';

const MOST_SHOWN = 200;

interface ShelfWindowProps {
  shelf: Shelf;
  lookup: Lookup;
  /** The window around it has the field. */
  isInside: boolean;
  /** What it lists. */
  name: string;
  label: string;
  placeholder: string;
  /** Until the list is there. */
  waiting: string;
  filters: ReactNode;
  isFiltered: boolean;
  passes: (entry: Entry) => boolean;
  /** How many there are, above the list. */
  count: (shown: readonly Entry[], all: readonly Entry[]) => string;
  heading?: (entry: Entry, before: Entry | undefined) => ReactNode;
}

/** A list of the rules in a window: its search, its filters, and one entry open. */
export function ShelfWindow({
  shelf,
  lookup,
  isInside,
  name,
  label,
  placeholder,
  waiting,
  filters,
  isFiltered,
  passes,
  count,
  heading,
}: ShelfWindowProps) {
  const { list, failure } = useShelf(shelf);
  // What stands in other books only is for whoever looks for it: it would bury what can be read here.
  const isAsked = lookup.isSearching || isFiltered;
  const hits = list && lookup.isSearching && findRules(list, lookup.search);
  // Under headings each stays in its place.
  const found = hits ? withOpen(heading ? hits.all : hits.bestFirst, list, lookup) : list;
  const passing =
    found?.filter((entry) => passes(entry) && (isAsked || entry.kind !== 'ref')) ?? [];
  const shown = passing.slice(0, MOST_SHOWN);
  useListed(lookup, shown);
  const openKey = lookup.openKey(shown);
  return (
    <>
      {!isInside && <SeekField label={label} placeholder={placeholder} lookup={lookup} />}
      {filters}
      <ListFailure shelf={shelf} failure={failure} />
      {!list && !failure && <p className="hint count-line">{waiting}</p>}
      {list && (
        <>
          <p className="hint count-line" role="status">
            {count(passing, list)}
          </p>
          <EntryRows
            label={name}
            entries={shown}
            openKey={openKey}
            wantedAt={lookup.wantedAt}
            onOpen={lookup.open}
            heading={heading}
          />
          {passing.length > MOST_SHOWN && (
            <p className="hint count-line">Showing 200; type more to narrow the list.</p>
          )}
        </>
      )}
    </>
  );
}
