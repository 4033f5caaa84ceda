import { Button } from '../buttons/Button';
import { Dialog, DialogFoot } from '../layers/Dialog';
import { ask } from './openDialog';

interface ConfirmDialogProps {
  title: string;
  text: string;
  /** The label of the confirming button. */
  ok: string;
  danger: boolean;
  onAnswer: (isYes: boolean) => void;
}

/** Puts a yes/no question to the game master; true only for the confirming button. */
export const askConfirm = async (
  title: string,
  text: string,
  ok: string,
  danger = false,
): Promise<boolean> =>
  (await ask<boolean>((answer) => (
    <ConfirmDialog title={title} text={text} ok={ok} danger={danger} onAnswer={answer} />
  ))) ?? false;

function ConfirmDialog({ title, text, ok, danger, onAnswer }: ConfirmDialogProps) {
  return (
    <Dialog open title={title} kind="ask-box" onClose={() => onAnswer(false)}>
      <p>{text}</p>
      <DialogFoot>
        <Button autoFocus={danger} onClick={() => onAnswer(false)}>
          Cancel
        </Button>
        <Button
          look={danger ? 'danger' : 'main'}
          autoFocus={!danger}
          onClick={() => onAnswer(true)}
        >
          {ok}
        </Button>
      </DialogFoot>
    </Dialog>
  );
}
