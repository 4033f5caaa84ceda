import { Found } from '@renderer/rulebooks/handbook/Found';
import { useAnswerOrFailure, useLastAnswer } from '@renderer/store/useAnswer';
import type { JobView } from '@shared/jobs/job';
import type { BookListing } from '@shared/rulebooks/handbookRequests';

interface HitSlipsProps {
  book: BookListing;
  words: string;
  /** The one that is shown. */
  page: number;
  /** While it runs there may be more to find. */
  reading: JobView | undefined;
  onOpen: (page: number) => void;
}

/** What was found in the open book, as slips that lie over its page. */
export function HitSlips({ book, words, page, reading, onOpen }: HitSlipsProps) {
  const { answer } = useAnswerOrFailure('books:search', { q: words, docId: book.id });
  const hits = useLastAnswer(answer);
  if (!book.isRead) {
    return (
      <p className="hint count-line" role="status">
        {reading
          ? `Reading this book first. ${reading.text}`
          : 'This book has not been read yet, so nothing can be found in it.'}
      </p>
    );
  }
  if (!hits) return null;
  if (hits.length === 0) {
    return (
      <p className="hint count-line" role="status">
        Not found in this book.
      </p>
    );
  }
  return (
    <ul className="slips" aria-label="Found in this book">
      {hits.map((hit) => (
        <li key={hit.page}>
          <button
            type="button"
            className="slip"
            aria-current={hit.page === page ? 'page' : undefined}
            onClick={() => onOpen(hit.page)}
          >
            <b>
              <span>{hit.heading || `Page ${hit.page}`}</span>
              <i>p. {hit.page}</i>
            </b>
            {hit.text && (
              <small>
                <Found text={hit.text} words={words} short />
              </small>
            )}
          </button>
        </li>
      ))}
    </ul>
  );
}
