import { useAnswer } from '@renderer/store/useAnswer';
import type { SearchAnswer } from '@shared/cards/librarySearch';
import type { SrdSearchAnswer } from '@shared/rulebooks/srd';
import { useEffect, useRef, useState } from 'react';
import { bookSearch, campaignSearch, type Filters, srdSearch } from './filters';

/** How long the game master pauses before a search goes out. */
const PAUSE_MS = 150;

/** An answer, with what was searched for. */
export interface Found<Answer> {
  filters: Filters;
  /** The rule book that was searched; null for the rules themselves. */
  bookId: string | null;
  answer: Answer;
}

/**
 * What the campaign holds, and the rules or the book that lies open; what was found last stays until
 * the next answer is there.
 */
export function useLibrarySearch(
  filters: Filters,
  bookId: string | null,
): {
  own?: Found<SearchAnswer>;
  open?: Found<SrdSearchAnswer>;
} {
  const settled = useSettled(filters);
  return {
    own: useLastFound(settled, null, useAnswer('library:search', campaignSearch(settled))),
    open: useLastFound(
      settled,
      bookId,
      useAnswer('srd:search', bookId ? bookSearch(settled, bookId) : srdSearch(settled)),
    ),
  };
}

function useSettled(filters: Filters): Filters {
  const [settled, setSettled] = useState(filters);
  useEffect(() => {
    const timer = setTimeout(() => setSettled(filters), PAUSE_MS);
    return () => clearTimeout(timer);
  }, [filters]);
  return settled;
}

function useLastFound<Answer>(
  filters: Filters,
  bookId: string | null,
  answer: Answer | undefined,
): Found<Answer> | undefined {
  const last = useRef<Found<Answer>>(undefined);
  if (answer !== undefined) last.current = { filters, bookId, answer };
  return last.current;
}
