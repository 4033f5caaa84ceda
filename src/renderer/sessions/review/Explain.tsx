import { Button, useOnce } from '@renderer/kit';
import { useUnsaved } from '../unsaved';

interface ExplainProps {
  itemKey: string;
  note: string;
  onSave: (note: string) => Promise<unknown>;
  onClose: () => void;
}

/** What really happened, in the game master's words. */
export function Explain({ itemKey, note, onSave, onClose }: ExplainProps) {
  const { typed, type, forget } = useUnsaved(itemKey, note);
  const [save, isBusy] = useOnce(async () => {
    if ((await onSave(typed)) === undefined) return;
    forget();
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
