import { Button, useOnce } from '@renderer/kit';
import { useState } from 'react';

interface ExplainProps {
  note: string;
  onSave: (note: string) => Promise<unknown>;
  onClose: () => void;
}

/** What really happened, in the game master's words. */
export function Explain({ note, onSave, onClose }: ExplainProps) {
  const [typed, setTyped] = useState(note);
  const [save, isBusy] = useOnce(async () => {
    if ((await onSave(typed)) !== undefined) onClose();
  });
  return (
    <form
      className="explain"
      onSubmit={(event) => {
        event.preventDefault();
        void save();
      }}
    >
      <input
        className="input"
        aria-label="Explanation"
        placeholder="What really happened"
        maxLength={5_000}
        autoFocus
        value={typed}
        onChange={({ target }) => setTyped(target.value)}
      />
      <Button look="main" submit disabled={!typed.trim() || isBusy}>
        Save
      </Button>
    </form>
  );
}
