import { Icon, IconButton } from '@renderer/kit';
import { LONGEST_BOOK_QUERY } from '@shared/rulebooks/handbookRequests';
import { Search, X } from 'lucide-react';
import { useEffect, useRef, useState } from 'react';

/** From so many letters on, a pause in typing is enough. */
const FEWEST_LETTERS = 3;
const PAUSE_MS = 300;

/** The field that searches the open book. Enter does so at once, Esc empties it. */
export function FindInBook({ onFind }: { onFind: (words: string) => void }) {
  const [typed, setTyped] = useState('');
  const field = useRef<HTMLInputElement>(null);
  const pause = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => () => clearTimeout(pause.current), []);

  const type = (text: string) => {
    setTyped(text);
    clearTimeout(pause.current);
    const words = text.trim();
    if (!words) onFind('');
    else if (words.length >= FEWEST_LETTERS) {
      pause.current = setTimeout(() => onFind(words), PAUSE_MS);
    }
  };
  const empty = () => {
    type('');
    field.current!.focus();
  };
  return (
    <form
      className="book-find"
      onSubmit={(event) => {
        event.preventDefault();
        clearTimeout(pause.current);
        onFind(typed.trim());
      }}
    >
      <Icon icon={Search} />
      <input
        ref={field}
        className="input"
        type="search"
        aria-label="Find in this book"
        placeholder="Find in this book"
        maxLength={LONGEST_BOOK_QUERY}
        autoComplete="off"
        spellCheck={false}
        value={typed}
        onChange={(event) => type(event.target.value)}
        onKeyDown={(event) => {
          if (event.key !== 'Escape' || !typed) return;
          event.preventDefault();
          event.stopPropagation();
          empty();
        }}
      />
      {typed && <IconButton icon={X} label="Empty the search" onClick={empty} />}
    </form>
  );
}
