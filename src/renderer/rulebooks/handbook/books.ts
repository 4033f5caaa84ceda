import { runJob, useJob } from '@renderer/store/jobs';
import { openOnDesk } from '@renderer/store/lookUp';
import { useAnswerOrFailure } from '@renderer/store/useAnswer';
import { useWindow } from '@renderer/store/useWindow';
import type { BookListing } from '@shared/rulebooks/handbookRequests';
import { useEffect } from 'react';

/** The game master's own books; `undefined` until the core has answered. */
export function useBookList(): readonly BookListing[] | undefined {
  const { answer, failure } = useAnswerOrFailure('books:list');
  return answer ?? (failure ? NONE : undefined);
}
const NONE: readonly BookListing[] = [];

/** Shows a page of a book on the desk, and goes there for it. */
export async function openBookPage(bookId: string, page: number): Promise<void> {
  await openOnDesk('book', { bookId, page });
}

/** Its words are found then, or it is said why not. */
export async function readBook(id: string): Promise<void> {
  await runJob('books:read', { id });
  await useWindow.getState().refresh();
}

/** The first page is drawn before the books' words are read. */
const AFTER_MS = 1500;

/**
 * Has the books read that a search can't find anything in yet, one after the other; what can't be read is
 * passed over. The one with `firstId` is the next. Answers the job that reads one now.
 */
export function useBooksRead(books: readonly BookListing[] = NONE, firstId?: string) {
  const unread = books.filter(({ isRead, unreadable }) => !isRead && !unreadable);
  const next = (unread.find(({ id }) => id === firstId) ?? unread[0])?.id;
  useEffect(() => {
    if (!next) return;
    const timer = setTimeout(() => void readBook(next), AFTER_MS);
    return () => clearTimeout(timer);
  }, [next]);
  const job = useJob('books:read');
  return job?.state === 'running' ? job : undefined;
}
