import { Found } from '@renderer/rulebooks/handbook/Found';
import { useAnswerOrFailure, useLastAnswer } from '@renderer/store/useAnswer';
import { useWindow } from '@renderer/store/useWindow';
import type { NoteHit } from '@shared/notes/libraryRequests';
import { type KeyboardEvent, useEffect, useState } from 'react';
import { FindField } from './FindField';
import { isSame } from './openNotes';
import { UnreadNotes } from './UnreadNotes';
import { openNote, useOpenNotes } from './useOpenNotes';

const PAUSE_MS = 80;

interface FindNotesProps {
  query: string;
  onChange: (query: string) => void;
}

export function FindNotes(props: FindNotesProps) {
  const goToHits = (event: KeyboardEvent) => {
    const isInto = event.key === 'ArrowDown' || event.key === 'Enter';
    const first = isInto && document.querySelector<HTMLElement>('.note-hits button');
    if (!first) return;
    event.preventDefault();
    if (event.key === 'Enter') first.click();
    else first.focus();
  };
  return <FindField {...props} label="Search all notes" onKeyDown={goToHits} />;
}

/** Where these words stand, in anything that was ever written. */
export function NoteHits({ query }: { query: string }) {
  const q = useSettled(query);
  const { answer, failure } = useAnswerOrFailure('notes:search', { q });
  const found = useLastAnswer(answer);
  const { shown } = useOpenNotes();
  const [opened, setOpened] = useState<NoteHit | null>(null);
  if (failure) return <p className="error">{failure}</p>;
  if (!found) return <p className="hint">Reading your notes…</p>;
  const { hits, unread } = found;
  return (
    <>
      {hits.length === 0 && <p className="hint">Nothing found.</p>}
      <ul className="note-hits">
        {hits.map((hit, at) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: one line can say the same as another
          <li key={at}>
            <button
              type="button"
              aria-current={
                (hit === opened &&
                  hit.kind !== 'log' &&
                  isSame(shown, { kind: hit.kind, id: hit.id })) ||
                undefined
              }
              onClick={() => {
                setOpened(hit);
                if (hit.kind === 'log') void useWindow.getState().openReview(hit.id);
                else openNote({ kind: hit.kind, id: hit.id }, { heading: hit.heading });
              }}
              onKeyDown={moveFocus}
            >
              <b>{hit.title}</b>
              {hit.headingText && ` › ${hit.headingText}`}
              {hit.text && hit.text !== hit.headingText && (
                <span>
                  <Found text={hit.text} words={q} />
                </span>
              )}
            </button>
          </li>
        ))}
      </ul>
      <UnreadNotes notes={unread} />
    </>
  );
}

function moveFocus(event: KeyboardEvent<HTMLElement>): void {
  const { key, currentTarget } = event;
  if (key !== 'ArrowDown' && key !== 'ArrowUp') return;
  event.preventDefault();
  const row = currentTarget.parentElement!;
  const next = key === 'ArrowDown' ? row.nextElementSibling : row.previousElementSibling;
  const field = document.querySelector<HTMLElement>('.find-notes input');
  (next?.querySelector('button') ?? (key === 'ArrowUp' ? field : null))?.focus();
}

/** A query once nobody has typed for a moment. */
function useSettled(query: string): string {
  const [settled, settle] = useState(query.trim());
  useEffect(() => {
    const timer = setTimeout(() => settle(query.trim()), PAUSE_MS);
    return () => clearTimeout(timer);
  }, [query]);
  return settled;
}
