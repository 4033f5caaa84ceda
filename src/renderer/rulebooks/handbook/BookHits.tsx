import { useAnswerOrFailure, useLastAnswer } from '@renderer/store/useAnswer';
import { counted } from '@shared/basics/counted';
import { listed } from '@shared/basics/listed';
import { LONGEST_BOOK_QUERY, MOST_BOOK_HITS } from '@shared/rulebooks/handbookRequests';
import { type ReactNode, useEffect, useState } from 'react';
import { openBookPage, useBookList, useBooksRead } from './books';
import { Found } from './Found';

const FEWEST_LETTERS = 3;
const PAUSE_MS = 300;

interface BookHitsProps {
  search: string;
  /** Stands there when no book has the words either. */
  children?: ReactNode;
}

/** Where the game master's own books have what is searched for in the rules. */
export function BookHits({ search, children }: BookHitsProps) {
  const books = useBookList();
  const words = useAfterPause(search.trim().slice(0, LONGEST_BOOK_QUERY));
  if (!books?.length || words.length < FEWEST_LETTERS) return children;
  return <Hits words={words}>{children}</Hits>;
}

function Hits({ words, children }: { words: string; children: ReactNode }) {
  const books = useBookList();
  const reading = useBooksRead(books);
  const notRead = books?.filter(({ unreadable }) => unreadable).map(({ title }) => title) ?? [];
  const hits = useLastAnswer(useAnswerOrFailure('books:search', { q: words }).answer) ?? [];
  const title = (
    <>
      <h3>
        In your rule books{' '}
        <span className="hint">
          {hits.length === MOST_BOOK_HITS ? 'the first ' : ''}
          {counted(hits.length, 'page')}
          {reading && ' so far: still reading'}
        </span>
      </h3>
      {notRead.length > 0 && (
        <p className="hint">Not searched: {listed(notRead)}. The Handbook says why.</p>
      )}
    </>
  );
  if (hits.length === 0) {
    return (
      <>
        {children}
        {(reading || notRead.length > 0) && <section className="found-in">{title}</section>}
      </>
    );
  }
  return (
    <section className="found-in" aria-label="In your rule books">
      {title}
      <ul>
        {hits.map(({ docId, title, page, heading, text }) => (
          <li key={`${docId} ${page}`}>
            <button
              type="button"
              className="book-hit"
              title="Open this page in the Handbook window"
              onClick={() => void openBookPage(docId, page)}
            >
              <b>
                {heading || title}
                <i>
                  {title} · p. {page}
                </i>
              </b>
              {text && (
                <small>
                  <Found text={text} words={words} />
                </small>
              )}
            </button>
          </li>
        ))}
      </ul>
    </section>
  );
}

function useAfterPause(value: string): string {
  const [settled, setSettled] = useState(value);
  useEffect(() => {
    const timer = setTimeout(() => setSettled(value), PAUSE_MS);
    return () => clearTimeout(timer);
  }, [value]);
  // An emptied field has no hits from that moment on.
  return value.length < FEWEST_LETTERS ? value : settled;
}
