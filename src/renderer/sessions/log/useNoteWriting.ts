import { askToCopy } from '@renderer/kit/asks/askToCopy';
import { waitForStored } from '@renderer/store/unsavedTexts';
import { act } from '@renderer/store/useWindow';
import { type RefObject, useCallback, useEffect, useRef, useState } from 'react';

/** Where in a log something is written: a line itself, or a new note after it, at the top or the end. */
export type WritingPlace = `edit ${string}` | `after ${string}` | 'top' | 'end';

export interface Writing {
  at: WritingPlace;
  /** What it begins with. */
  text: string;
  /** What the log holds there; nothing for a new note. */
  stored: string;
  /** Each time an editor opens it is another one. */
  turn: number;
}

let turns = 0;

/** What is being written in a log. One place at a time: who opens another has left the one before. */
export function useNoteWriting(sessionId: string, list: RefObject<HTMLElement | null>) {
  const [writing, setWriting] = useState<Writing | null>(null);
  const latest = useRef<Writing | null>(null);
  latest.current = writing;
  useEffect(
    () => () => {
      latest.current = null;
    },
    [],
  );

  const write = useCallback(
    (at: WritingPlace, text = '', stored = text) => setWriting({ at, text, stored, turn: ++turns }),
    [],
  );

  /** Stores what was written. After a failure it is written on, or handed over where that can't be. */
  const keep = useCallback(
    async (left: Writing, markup?: string) => {
      const isStillOpen = () => latest.current === left;
      if (markup && markup !== left.stored) {
        const answer = store(sessionId, left.at, markup);
        waitForStored(answer);
        if ((await answer) === undefined) {
          const [, lineId] = left.at.split(' ');
          const itsLine = `[data-line="${lineId}"], [data-edits="${left.at}"]`;
          const isGone = lineId && !list.current?.querySelector(itsLine);
          if (!isStillOpen()) askToCopy(markup);
          // What was written at a line that is undone meanwhile goes to the end.
          else if (isGone) write('end', markup, '');
          else write(left.at, markup, left.stored);
          return;
        }
      }
      if (isStillOpen()) setWriting(null);
    },
    [sessionId, list, write],
  );
  return { writing, write, keep };
}

function store(sessionId: string, at: WritingPlace, text: string): Promise<unknown> {
  const [place, id] = at.split(' ') as [string, string | undefined];
  if (place === 'edit') return act('log:update', { id: id!, patch: { text } });
  return act('log:note', { sessionId, after: id ?? (place === 'top' ? 'top' : null), text });
}
