import { useOnNew } from '@renderer/kit/useOnNew';
import { bestRule, type Sought } from '@shared/reference/ruleSearch';
import { useEffect, useMemo, useRef, useState } from 'react';
import { z } from 'zod';

/** What a window was asked to show: a name to search for, and which entry of that name. */
export const Find = z.object({ q: z.string(), at: z.number(), key: z.string().optional() });
export type Find = z.infer<typeof Find>;

interface Listed extends Sought {
  key: string;
}

/** How long typing pauses before the best match opens. */
const PAUSE_MS = 120;

const asTyped = (words: string) => words;

/**
 * What a reference window looks for, and which entry lies open. While nobody has chosen one, that is the
 * best match: a rule is read without a click. `nearest` gives the words to go by where nothing has those
 * that were typed.
 */
export function useLookup(find: Find | null, onFind?: () => void, nearest = asTyped) {
  const [typed, setTyped] = useState(find?.q ?? '');
  const [asked, setAsked] = useState(typed);
  const search = useMemo(() => nearest(asked), [nearest, asked]);
  const [chosen, setChosen] = useState<{ asked: string; key: string | null } | null>(null);
  const listed = useRef<readonly Listed[]>([]);
  const [wantedAt, setWantedAt] = useState(0);

  useEffect(() => {
    const settle = () => {
      setAsked(typed);
      // Whoever comes back to these words later begins with the best match again.
      setChosen((chosen) => (chosen?.asked === typed ? chosen : null));
    };
    const timer = setTimeout(settle, typed ? PAUSE_MS : 0);
    return () => clearTimeout(timer);
  }, [typed]);

  const show = (words: string, key?: string) => {
    setTyped(words);
    setAsked(words);
    setChosen(key === undefined ? null : { asked: words, key });
  };
  useOnNew(find?.at, () => {
    if (!find) return;
    show(find.q, find.key);
    setWantedAt(find.at);
    onFind?.();
  });

  const chosenKey = chosen?.asked === asked ? chosen.key : undefined;
  /** `shown`: where more can be opened than was found. */
  const openKey = (entries: readonly Listed[], shown = entries): string | null => {
    if (chosenKey === null) return null;
    if (chosenKey && shown.some(({ key }) => key === chosenKey)) return chosenKey;
    return (search.trim() && bestRule(entries, search)?.key) || null;
  };
  return {
    typed,
    type: setTyped,
    /** The words as they are after a pause in typing. */
    asked,
    /** Those that are looked for. */
    search,
    isSearching: search.trim() !== '',
    /** Searches for these words, and opens that entry of the answer, or the best. */
    show,
    openKey,
    /** The one that was opened by hand; null when it was closed. */
    chosenKey,
    open: (key: string | null) => setChosen({ asked, key }),
    /** When an entry was last asked for by its name, from elsewhere: it takes the focus. */
    wantedAt,
    /** What is shown of it, for ↓ and ↑. */
    listed,
    /** Opens the next one, or the one before. */
    step(by: 1 | -1) {
      const entries = listed.current;
      const open = openKey(entries);
      const at = entries.findIndex(({ key }) => key === open);
      const next = entries[at < 0 ? 0 : at + by];
      if (next) setChosen({ asked, key: next.key });
    },
  };
}

/** What was found, with what was opened there: an edit can take the words out of it. */
export function withOpen<Entry extends Listed>(
  found: readonly Entry[],
  all: readonly Entry[],
  { chosenKey }: Pick<Lookup, 'chosenKey'>,
): readonly Entry[] {
  if (!chosenKey || found.some(({ key }) => key === chosenKey)) return found;
  const open = all.find(({ key }) => key === chosenKey);
  return open ? [open, ...found] : found;
}

export type Lookup = ReturnType<typeof useLookup>;

export interface LookupProps {
  find: Find | null;
  /** Of the window around it, which has the field for it. */
  shared?: Lookup;
}
