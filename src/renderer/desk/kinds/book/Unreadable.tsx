import { Button, useOnce } from '@renderer/kit';
import { readBook } from '@renderer/rulebooks/handbook/books';
import type { BookListing } from '@shared/rulebooks/handbookRequests';

/** Why a search finds nothing in this book. Its pages can be leafed through all the same. */
export function Unreadable({ book: { id, unreadable } }: { book: BookListing }) {
  const [tryAgain, isReading] = useOnce(() => readBook(id));
  if (!unreadable) return null;
  return (
    <p className="problem count-line" role="status">
      {unreadable.replace(/\.?$/, '.')} A search finds nothing in this book.{' '}
      <Button look="link" disabled={isReading} onClick={() => void tryAgain()}>
        Try again
      </Button>
    </p>
  );
}
