import { Button, Icon, useOnce } from '@renderer/kit';
import { changeLine, logNewLine, useNewLine } from '@renderer/sessions/live/newLine';
import { startSession } from '@renderer/sessions/record/startSession';
import { say } from '@renderer/store/useWindow';
import type { LiveView } from '@shared/sessions/live';
import { PenLine } from 'lucide-react';
import type { FormEvent } from 'react';

/** What just happened, in a few words, for the session log. */
export function NoteDown({ live: { session, nextNumber } }: { live: LiveView }) {
  const { text } = useNewLine();
  const [start, isStarting] = useOnce(() => startSession());
  if (!session) {
    return (
      <div className="phone-note-down">
        <Button look="main" disabled={isStarting} onClick={() => void start()}>
          Start session {nextNumber}
        </Button>
      </div>
    );
  }
  const log = (event: FormEvent) => {
    event.preventDefault();
    // The list of what was logged is further down.
    if (text.trim()) void logNewLine().then((isLogged) => isLogged && say('Logged'));
  };
  return (
    <form className="phone-note-down" data-nothing-lost onSubmit={log}>
      <Icon icon={PenLine} size={19} />
      <input
        className="input"
        aria-label="What just happened"
        placeholder="What just happened?"
        maxLength={5000}
        autoComplete="off"
        enterKeyHint="done"
        value={text}
        onChange={({ target }) => changeLine({ text: target.value })}
      />
      {text.trim() && (
        <Button look="main" submit>
          Log it
        </Button>
      )}
    </form>
  );
}
