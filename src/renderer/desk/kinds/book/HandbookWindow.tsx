import { Button, Empty, useOnce } from '@renderer/kit';
import { useBookList, useBooksRead } from '@renderer/rulebooks/handbook/books';
import { PdfPageView } from '@renderer/rulebooks/handbook/PdfPageView';
import { TextPageView } from '@renderer/rulebooks/handbook/TextPageView';
import { runJob } from '@renderer/store/jobs';
import { say, useWindow } from '@renderer/store/useWindow';
import { useState } from 'react';
import type { OpenPage } from './BookBody';
import { FindInBook } from './FindInBook';
import { HitSlips } from './HitSlips';
import { PageTurner } from './PageTurner';
import { ReadBookActions } from './ReadBookActions';
import { Unreadable } from './Unreadable';

interface HandbookWindowProps extends OpenPage {
  update: (open: OpenPage) => void;
}

/** The game master's own books as they were printed, open where they were left. */
export function HandbookWindow({ bookId, page, update }: HandbookWindowProps) {
  const books = useBookList();
  const book = books?.find(({ id }) => id === bookId) ?? books?.[0];
  const reading = useBooksRead(books, book?.id);
  const [words, setWords] = useState('');
  const [add, isAdding] = useOnce(async () => {
    const kept = await runJob('books:importDialog');
    if (!kept) return;
    await useWindow.getState().refresh();
    if (kept.refused.length > 0) say(kept.refused.join('\n'), true);
    if (kept.ids[0]) update({ bookId: kept.ids[0], page: 1 });
  });

  if (!books) return null;
  if (!book) {
    return (
      <Empty
        emblem="rail-library"
        title="No books here yet"
        actions={
          <Button look="main" disabled={isAdding} onClick={() => void add()}>
            Import a rule book…
          </Button>
        }
      >
        Import your own Player’s Handbook, or any rule book or homebrew (PDF, Word or text). The
        book is copied into this campaign and shows here page by page, and Rules searches it.
      </Empty>
    );
  }

  const last = Math.max(book.pages, 1);
  // Another book than the one left open, which is gone, begins at its beginning.
  const shown = book.id === bookId ? Math.min(Math.max(page, 1), last) : 1;
  const goTo = (page: number) =>
    update({ bookId: book.id, page: Math.min(Math.max(page, 1), last) });
  return (
    <>
      <ReadBookActions book={book} />
      <div className="book-bar">
        {books.length > 1 && (
          <select
            className="select"
            aria-label="Rule book"
            title={book.title}
            value={book.id}
            onChange={(event) => {
              setWords('');
              update({ bookId: event.target.value, page: 1 });
            }}
          >
            {books.map(({ id, title }) => (
              <option key={id} value={id}>
                {title}
              </option>
            ))}
          </select>
        )}
        <PageTurner
          key={book.id}
          unit={book.kind === 'pdf' ? 'Page' : 'Part'}
          page={shown}
          pages={book.pages}
          goTo={goTo}
        />
        <FindInBook key={`find ${book.id}`} onFind={setWords} />
        <Button title="Add another rule book" disabled={isAdding} onClick={() => void add()}>
          Import…
        </Button>
      </div>
      <Unreadable key={`read ${book.id}`} book={book} />
      {words && !book.unreadable && (
        <HitSlips
          book={book}
          words={words}
          page={shown}
          reading={reading}
          onOpen={(page) => {
            goTo(page);
            setWords('');
          }}
        />
      )}
      {book.kind === 'pdf' ? (
        <PdfPageView url={book.url} page={shown} />
      ) : (
        <TextPageView id={book.id} part={shown} />
      )}
    </>
  );
}
