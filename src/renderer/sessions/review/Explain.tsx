import { Button, useOnce } from '@renderer/kit';
import { useState } from 'react';

/** What was written and not saved yet, by item: who comes back to the review goes on there. */
const unsaved = new Map<string, string>();
export const isBeingExplained = (itemKey: string): boolean => unsaved.has(itemKey);

interface ExplainProps {
  itemKey: string;
  note: string;
  onSave: (note: string) => Promise<unknown>;
  onClose: () => void;
}

/** What really happened, in the game master's words. */
export function Explain({ itemKey, note, onSave, onClose }: ExplainProps) {
  const [typed, setTyped] = useState(unsaved.get(itemKey) ?? note);
  const type = (text: string) => {
    setTyped(text);
    unsaved.set(itemKey, text);
  };
  const [save, isBusy] = useOnce(async () => {
    if ((await onSave(typed)) === undefined) return;
    unsaved.delete(itemKey);
    onClose();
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
        onChange={({ target }) => type(target.value)}
        onKeyDown={({ key }) => key === 'Escape' && onClose()}
      />
      <Button look="main" submit disabled={!typed.trim() || isBusy}>
        Save
      </Button>
    </form>
  );
}
