import { useAnswer } from '@renderer/store/useAnswer';
import type { SearchAnswer } from '@shared/cards/librarySearch';
import type { SrdSearchAnswer } from '@shared/rulebooks/srd';
import { useEffect, useRef, useState } from 'react';
import { campaignSearch, type Filters, srdSearch } from './filters';

/** How long the game master pauses before a search goes out. */
const PAUSE_MS = 150;

/** An answer, with what was searched for. */
export interface Found<Answer> {
  filters: Filters;
  answer: Answer;
}

/** What the campaign and the rules hold; what was found last stays until the next answer is there. */
export function useLibrarySearch(filters: Filters): {
  own?: Found<SearchAnswer>;
  srd?: Found<SrdSearchAnswer>;
} {
  const search = useSettled(filters);
  return {
    own: useLastFound(search, useAnswer('library:search', campaignSearch(search))),
    srd: useLastFound(search, useAnswer('srd:search', srdSearch(search))),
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
  answer: Answer | undefined,
): Found<Answer> | undefined {
  const last = useRef<Found<Answer>>(undefined);
  if (answer !== undefined) last.current = { filters, answer };
  return last.current;
}
