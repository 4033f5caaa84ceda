import { EntryBody } from '@renderer/desk/reference/EntryBody';
import { EntryLine } from '@renderer/desk/reference/EntryLine';
import type { Entry, Shelf } from '@renderer/desk/reference/entries';
import type { Lookup } from '@renderer/desk/reference/useLookup';
import { useListed } from '@renderer/desk/reference/useShelf';
import { Button } from '@renderer/kit';
import { BookHits } from '@renderer/rulebooks/handbook/BookHits';
import { useLayoutEffect, useRef } from 'react';
import { REFERENCE_TABS, type Results, TAB_LABELS } from './referenceTabs';

/** Names shown of each tab. */
const MOST_NAMES = 5;

interface Hit {
  shelf: Shelf;
  entry: Entry;
}

/** The names that are shown, as ↓ and ↑ go through them. */
export const firstHits = (results: Results): Hit[] =>
  REFERENCE_TABS.flatMap((shelf) =>
    results[shelf].slice(0, MOST_NAMES).map((entry) => ({ shelf, entry })),
  );

interface AllFoundProps {
  results: Results;
  lookup: Lookup;
  onTab: (tab: Shelf) => void;
  /** Opens an entry in its tab. */
  onOpen: (tab: Shelf, key: string) => void;
}

/** What all tabs have of the words: the best match open to read, then the names. */
export function AllFound({ results, lookup, onTab, onOpen }: AllFoundProps) {
  const { asked, search } = lookup;
  const entries = firstHits(results).map(({ entry }) => entry);
  useListed(lookup, entries);
  const top = useRef<HTMLDivElement>(null);
  // biome-ignore lint/correctness/useExhaustiveDependencies: another answer is read from its top
  useLayoutEffect(() => {
    top.current?.parentElement?.scrollTo(0, 0);
  }, [search]);
  const openKey = lookup.openKey(entries);
  const open = entries.find(({ key }) => key === openKey);
  if (entries.length === 0) {
    return (
      <BookHits search={asked}>
        <p className="hint count-line" role="status">
          Nothing found for “{asked.trim()}”. Try another word, or fewer letters.
        </p>
      </BookHits>
    );
  }
  return (
    <div ref={top}>
      {search !== asked && (
        <p className="hint count-line" role="status">
          Nothing has all of “{asked.trim()}”. This is for “{search}”.
        </p>
      )}
      {open && (
        <article key={open.key} className="read-slip lit-page" aria-label={open.name}>
          <h3 className="ref-row">
            <b>{open.name}</b>
            <EntryLine entry={open} />
          </h3>
          <EntryBody entry={open} onEdit={() => lookup.open(open.key)} />
        </article>
      )}
      {REFERENCE_TABS.filter((tab) => results[tab].length > 0).map((tab) => {
        const found = results[tab];
        const showAll = () => onTab(tab);
        return (
          <section key={tab} className="ref-hits">
            <h3>
              <Button look="link" onClick={showAll}>
                {TAB_LABELS[tab]}
              </Button>{' '}
              <span>
                {found.length} {found.length === 1 ? 'result' : 'results'}
              </span>
            </h3>
            <p>
              {found.slice(0, MOST_NAMES).map(({ key, name }) => (
                <button
                  key={key}
                  type="button"
                  aria-current={key === openKey || undefined}
                  onClick={() => onOpen(tab, key)}
                >
                  {name}
                </button>
              ))}
              {found.length > MOST_NAMES && (
                <Button look="link" onClick={showAll}>
                  All {found.length} in {TAB_LABELS[tab]} ›
                </Button>
              )}
            </p>
          </section>
        );
      })}
      <BookHits search={asked} />
    </div>
  );
}
