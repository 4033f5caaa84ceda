import { storeBeforeLeaving, waitForStored } from '@renderer/store/unsavedTexts';
import { type KeyboardEvent, useEffect, useId, useRef, useState } from 'react';
import { askToCopy } from '../asks/askToCopy';
import { waitsForButton } from '../layers/waiting';
import { keepField } from './typedFields';
import { leaveField, type TextControl } from './typeOn';

interface DraftOptions {
  /** The stored text. */
  value: string;
  /**
   * Stores a new text. When it gives a promise, the field waits for it: `undefined` means that the
   * request failed, and the typed text stays in the field.
   */
  onCommit: (text: string) => unknown;
  /** What a typed text is stored as; `null` puts the stored text back. */
  accept?: (text: string) => string | null;
}

/** For a field that must not be empty. */
export const filled = (text: string): string | null => text || null;

/**
 * A text that is typed here and stored when the field is left by any way, even when its screen goes
 * away. While it is typed in, changes of the stored text from elsewhere wait.
 */
export function useDraft({ value, onCommit, accept }: DraftOptions) {
  const [typed, setTyped] = useState<string | null>(null);
  // Set while the stored text has not caught up with what was committed.
  const [sentOver, setSentOver] = useState<string | null>(null);
  /** How many texts the core has not answered for yet. */
  const onTheirWay = useRef(0);
  // A fight shows a change before it is stored: until the answer is there, the text may still come back.
  if (sentOver !== null && sentOver !== value && onTheirWay.current === 0) {
    setSentOver(null);
    setTyped(null);
  }

  const isGone = useRef(false);
  const latest = useRef({ typed, value, onCommit, accept, sentOver });
  latest.current = { typed, value, onCommit, accept, sentOver };

  const commit = () => {
    const { typed, value, onCommit, accept, sentOver } = latest.current;
    if (typed === null || sentOver !== null) return;
    const text = accept ? accept(typed.trim()) : typed.trim();
    // What is stored still changes while an earlier text is on its way.
    if (text === null || (text === value && onTheirWay.current === 0)) {
      setTyped(null);
      return;
    }
    latest.current.sentOver = value;
    setSentOver(value);
    setTyped(text); // what will be stored, without a wait
    const stored = onCommit(text);
    if (!(stored instanceof Promise)) return;
    waitForStored(stored);
    onTheirWay.current++;
    void stored.then((answer) => {
      onTheirWay.current--;
      setSentOver(null);
      if (answer !== undefined) setTyped((now) => (now === text ? null : now));
      else if (isGone.current) askToCopy(text);
    });
  };

  const commitRef = useRef(commit);
  commitRef.current = commit;
  useEffect(() => {
    isGone.current = false;
    return () => {
      isGone.current = true;
      commitRef.current();
    };
  }, []);
  const isTyped = typed !== null;
  useEffect(() => {
    if (isTyped) return storeBeforeLeaving(() => commitRef.current());
  }, [isTyped]);

  const id = useId();
  const field = useRef<TextControl>(null);
  const written = typed !== value ? typed : null;
  useEffect(() => {
    const isKept = written !== null && field.current && !waitsForButton(field.current);
    keepField(id, isKept ? { field: field.current!, text: written, stored: value } : null);
  }, [id, written, value]);
  useEffect(() => () => keepField(id, null), [id]);

  const revert = () => {
    latest.current.typed = null;
    setTyped(null);
  };

  return {
    text: typed ?? value,
    isChanged: written !== null,
    type: (text: string) => {
      field.current = document.activeElement as TextControl;
      setSentOver(null);
      setTyped(text);
    },
    commit,
    revert,
    /** For a field of one line: Enter stores the text, Esc takes back what was typed. */
    leaveByKey: (event: KeyboardEvent<HTMLInputElement>) => {
      if (event.key === 'Escape') {
        revert();
        event.currentTarget.blur();
      } else if (event.key === 'Enter') leaveField(event.currentTarget);
      else return;
      event.preventDefault();
    },
  };
}
