import { BookButton } from '@renderer/rulebooks/BookCover';
import { openBookPage, useBookList } from '@renderer/rulebooks/handbook/books';
import { countOf } from '@renderer/rulebooks/import/kinds';
import { AddRuleBookButton } from '@renderer/rulebooks/import/openRuleBookImport';
import { useAnswer } from '@renderer/store/useAnswer';
import { withCommas } from '@shared/basics/withCommas';
import type { HomebrewPackSummary } from '@shared/rulebooks/bookRequests';
import { SRD_SOURCE, THE_RULES } from '@shared/rulebooks/srd';
import { areFiltersSet, countSearch, type Filters } from './filters';

interface ShelfProps {
  books: readonly HomebrewPackSummary[];
  filters: Filters;
  /** The book that lies open; null for the rules themselves. */
  openId: string | null;
  onOpen: (id: string | null) => void;
}

const EVERYTHING = { query: '' };

/** The rules and the game master's own books, closed. While one searches, each says how much it has. */
export function Shelf({ books, filters, openId, onOpen }: ShelfProps) {
  const counts = useAnswer('homebrew:found', countSearch(filters));
  const isSearching = filters.query.trim() !== '' || areFiltersSet(filters);
  const rules = useAnswer('homebrew:found', EVERYTHING)?.[SRD_SOURCE];
  const foundIn = (id: string) => {
    const { monsters = 0, items = 0 } = counts?.[id] ?? {};
    return isSearching && monsters + items > 0 && <em>{withCommas(monsters + items)} found</em>;
  };
  const toRead = useBookList() ?? [];
  const inHistory = books.filter(({ status }) => status === 'defunct');
  const active = books.filter(({ status }) => status === 'active');
  return (
    <section className="shelf" aria-label="Rule books">
      <header className="yours-head">
        <h2 className="section">Rule books</h2>
        <span className="grow" />
        <AddRuleBookButton look="bar" />
      </header>
      <ul className="books">
        <li>
          <BookButton name={THE_RULES} aria-current={openId === null} onClick={() => onOpen(null)}>
            <i>{rules && contentsOf(rules).join('\n')}</i>
            {foundIn(SRD_SOURCE)}
          </BookButton>
        </li>
        {[...active, ...inHistory].map((book) => (
          <li key={book.id}>
            <BookButton
              name={book.name}
              at={1 + books.indexOf(book)}
              aria-current={openId === book.id}
              data-gone={book.status === 'defunct' || undefined}
              onClick={() => onOpen(book.id)}
            >
              <i>
                {book.status === 'defunct' ? 'in History' : contentsOf(book).slice(0, 2).join('\n')}
              </i>
              {foundIn(book.id)}
            </BookButton>
          </li>
        ))}
        {toRead.map(({ id, title, kind, pages }, at) => (
          <li key={id}>
            <BookButton
              name={title}
              at={1 + books.length + at}
              title="Opens in the Handbook, on the desk"
              onClick={() => void openBookPage(id, 1)}
            >
              <i>{`${countOf(pages, kind === 'pdf' ? 'page' : 'part')}\nto read`}</i>
            </BookButton>
          </li>
        ))}
      </ul>
    </section>
  );
}

/** "46 creatures", "12 spells" */
export function contentsOf(book: Partial<HomebrewPackSummary>): string[] {
  const { monsters = 0, items = 0, spells = 0, rules = 0, cards = 0 } = book;
  const counts = { creature: monsters, item: items, spell: spells, rule: rules, card: cards };
  const told = Object.entries(counts).flatMap(([word, count]) =>
    count > 0 ? [countOf(count, word)] : [],
  );
  return told.length > 0 ? told : ['nothing in it'];
}
