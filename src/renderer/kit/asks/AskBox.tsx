import { create } from 'zustand';
import { Button } from '../buttons/Button';
import { Dialog, DialogFoot } from '../layers/Dialog';

interface Ask {
  title: string;
  text: string;
  /** The label of the confirming button. */
  ok: string;
  danger: boolean;
  done: (answer: boolean) => void;
}

export const useAskBox = create<{ ask: Ask | null }>(() => ({ ask: null }));

/** Puts a yes/no question to the game master; true only for the confirming button. */
export function askConfirm(
  title: string,
  text: string,
  okLabel: string,
  danger = false,
): Promise<boolean> {
  answer(false); // an older question that nobody can see any more
  return new Promise((done) => {
    useAskBox.setState({ ask: { title, text, ok: okLabel, danger, done } });
  });
}

function answer(isYes: boolean): void {
  const { ask } = useAskBox.getState();
  useAskBox.setState({ ask: null });
  ask?.done(isYes);
}

/** Draws the question that is being asked; mounted once in every window. */
export function AskBoxHost() {
  const ask = useAskBox((s) => s.ask);
  if (!ask) return null;
  return (
    <Dialog open title={ask.title} kind="ask-box" onClose={() => answer(false)}>
      <p>{ask.text}</p>
      <DialogFoot>
        <Button autoFocus={ask.danger} onClick={() => answer(false)}>
          Cancel
        </Button>
        <Button
          look={ask.danger ? 'danger' : 'main'}
          autoFocus={!ask.danger}
          onClick={() => answer(true)}
        >
          {ask.ok}
        </Button>
      </DialogFoot>
    </Dialog>
  );
}
