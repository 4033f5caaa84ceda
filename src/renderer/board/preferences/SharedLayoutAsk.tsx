import { Button, Dialog, DialogFoot } from '@renderer/kit';
import type { Winner } from '@shared/board/links';

interface SharedLayoutAskProps {
  title: string;
  text: string;
  onChoose: (winner: Winner) => void;
  onClose: () => void;
}

/** Asks which boards keep what they have when all of them are to show the same. */
export function SharedLayoutAsk({ title, text, onChoose, onClose }: SharedLayoutAskProps) {
  const choose = (winner: Winner) => () => {
    onClose();
    onChoose(winner);
  };
  return (
    <Dialog open title={title} kind="ask-box" onClose={onClose}>
      <p>{text}</p>
      <DialogFoot>
        <Button onClick={onClose}>Cancel</Button>
        <Button onClick={choose('storyline')}>Storyline boards win</Button>
        <Button look="main" onClick={choose('global')}>
          Global board wins
        </Button>
      </DialogFoot>
    </Dialog>
  );
}
