import { tippedWords } from '@renderer/reference/termFinder';
import { useRulesList } from '@renderer/store/rulesLists';
import { useWindow } from '@renderer/store/useWindow';
import { type Matcher, makeMatcher } from '@shared/notes/matcher';
import type { RulesTerm } from '@shared/reference/rulesTerms';
import { TERM_CHIPS } from '@shared/reference/texts/terms';
import type { CardBrief, WordLinksView } from '@shared/sessions/wordLinks';
import { createContext, useMemo } from 'react';

/** What the words of a note lead to. */
export interface NoteWords {
  matcher: Matcher;
  cards: ReadonlyMap<string, CardBrief>;
  /** By the end of their target: "term:Prone". */
  terms: ReadonlyMap<string, RulesTerm>;
}

/** Card names link, and so do conditions, senses and spells. */
export function useNoteWords(): NoteWords {
  const links = useWindow((s) => s.wordLinks);
  const { list: tipped } = useRulesList(tippedWords);
  return useMemo(() => makeNoteWords(links, tipped ?? []), [links, tipped]);
}

function makeNoteWords(links: WordLinksView | null, tipped: readonly RulesTerm[]): NoteWords {
  const { cards = [], own = [], off = [], rules } = links ?? {};
  // What else the rules explain are everyday words in a story.
  const terms = tipped.filter(({ kind, title }) => kind === 'spell' || TERM_CHIPS.has(title));
  return {
    matcher: makeMatcher(cards, own, off, terms, rules),
    cards: new Map(cards.map((card) => [card.id, card])),
    terms: new Map(terms.map((term) => [term.text, term])),
  };
}

/** What a note's page lets its parts do. */
export interface NotePageTools {
  noteId: string;
  /** The card that the note is about. */
  about: CardBrief | undefined;
  words: NoteWords;
  /** Shows a card, or a rule, beside the page. */
  peek: (target: string) => void;
}

export const NotePageContext = createContext<NotePageTools | null>(null);
