import { useState } from 'react';
import { Button } from '../buttons/Button';
import { CheckBox } from '../fields/CheckBox';
import { Dialog, DialogFoot } from '../layers/Dialog';
import { ask } from './openDialog';

export interface LocationAnswer {
  /** Whether the moved cards take the place they were moved to. */
  update: boolean;
  /** Whether the answer holds from now on. */
  remember: boolean;
}

/** Asks whether cards that were moved into or out of a place are now there. */
export const askUpdateLocation = async (
  text: string,
  ok = 'Update location',
): Promise<LocationAnswer> =>
  (await ask<LocationAnswer>((answer) => (
    <LocationQuestion text={text} ok={ok} onAnswer={answer} />
  ))) ?? { update: false, remember: false };

interface LocationQuestionProps {
  text: string;
  ok: string;
  onAnswer: (answer: LocationAnswer | null) => void;
}

function LocationQuestion({ text, ok, onAnswer }: LocationQuestionProps) {
  const [remember, setRemember] = useState(false);
  return (
    <Dialog open title="Update location?" kind="ask-box" onClose={() => onAnswer(null)}>
      <p>{text}</p>
      <CheckBox checked={remember} onChange={setRemember}>
        Don’t ask again
      </CheckBox>
      <DialogFoot>
        <Button onClick={() => onAnswer({ update: false, remember })}>Keep current location</Button>
        <Button look="main" autoFocus onClick={() => onAnswer({ update: true, remember })}>
          {ok}
        </Button>
      </DialogFoot>
    </Dialog>
  );
}
