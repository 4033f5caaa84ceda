import { Button, DialogFoot } from '@renderer/kit';
import { UnfinishedReads } from './UnfinishedReads';

interface ChooseStepProps {
  onChoose: () => void;
  onClose: () => void;
}

export function ChooseStep({ onChoose, onClose }: ChooseStepProps) {
  return (
    <div className="rb-say">
      <p>
        Choose a rule book or homebrew book (PDF, Word, text). Corvane reads its stat blocks, spells
        and magic items itself, free, and checks their numbers. Classes, feats and what doesn’t add
        up an AI can read, with the price first. A <b>5etools</b> file or a <b>Roll20</b> list
        (.json) is read, too. Nothing is added until you select Import. What you import joins every
        campaign on this computer.
      </p>
      <p className="hint">
        Homebrew files are found in the Homebrew manager of 5etools, and in the public online
        collection of such files: save a file and choose it here.
      </p>
      <UnfinishedReads />
      <DialogFoot>
        <Button onClick={onClose}>Cancel</Button>
        <Button look="main" autoFocus onClick={onChoose}>
          Choose files…
        </Button>
      </DialogFoot>
    </div>
  );
}
