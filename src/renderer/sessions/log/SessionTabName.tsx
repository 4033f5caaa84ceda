import { act } from '@renderer/store/useWindow';
import { type KeyboardEvent, useState } from 'react';
import { useLogViewChoice, useSessionLog } from './logViewChoice';

const useShownSession = (windowId: string) =>
  useSessionLog(useLogViewChoice(windowId).sessionId)?.session;

const unnamed = (number: number): string => `Session ${number} notes`;

/** What the log is called that a Session Notes window shows. */
export function useSessionName(windowId: string): string {
  const session = useShownSession(windowId);
  return session ? session.title || unnamed(session.number) : 'Session notes';
}

/** The name of the log that a Session Notes window shows. A double click renames it. */
export function SessionTabName({ windowId }: { windowId: string }) {
  const session = useShownSession(windowId);
  const name = useSessionName(windowId);
  const [typed, setTyped] = useState<string | null>(null);
  if (!session) return name;

  const { id, number, title } = session;
  const finish = async () => {
    if (typed === null) return;
    const next = typed.trim() === unnamed(number) ? '' : typed.trim();
    const stored = next === title || (await act('session:update', { id, patch: { title: next } }));
    // After a failure the name is still there to try again.
    if (stored !== undefined) setTyped(null);
  };
  const onKeyDown = (event: KeyboardEvent<HTMLInputElement>) => {
    event.stopPropagation();
    if (event.key === 'Enter') event.currentTarget.blur();
    if (event.key === 'Escape') {
      event.preventDefault();
      setTyped(null);
    }
  };
  if (typed === null) {
    const rename = () => setTyped(name);
    return (
      // biome-ignore lint/a11y/useSemanticElements: the window is also moved by its name
      <span
        className="own-case"
        role="button"
        tabIndex={0}
        title="Double-click to rename"
        onDoubleClick={rename}
        onKeyDown={({ key }) => key === 'Enter' && rename()}
      >
        {name}
      </span>
    );
  }
  return (
    <input
      className="input session-name"
      aria-label="Session name"
      maxLength={200}
      autoFocus
      value={typed}
      onFocus={(event) => event.currentTarget.select()}
      onChange={(event) => setTyped(event.target.value)}
      onBlur={() => void finish()}
      onKeyDown={onKeyDown}
    />
  );
}
