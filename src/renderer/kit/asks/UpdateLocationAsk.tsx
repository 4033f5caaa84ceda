import { useState } from 'react';
import { create } from 'zustand';
import { Button } from '../buttons/Button';
import { CheckBox } from '../fields/CheckBox';
import { Dialog, DialogFoot } from '../layers/Dialog';

export interface LocationAnswer {
  /** Whether the moved cards take the place they were moved to. */
  update: boolean;
  /** Whether the answer holds from now on. */
  remember: boolean;
}

interface Ask {
  text: string;
  ok: string;
  done: (answer: LocationAnswer) => void;
}

const useUpdateLocationAsk = create<{ ask: Ask | null }>(() => ({ ask: null }));

/** Asks whether cards that were moved into or out of a place are now there. */
export function askUpdateLocation(
  text: string,
  okLabel = 'Update location',
): Promise<LocationAnswer> {
  answer({ update: false, remember: false }); // an older question that nobody can see any more
  return new Promise((done) => {
    useUpdateLocationAsk.setState({ ask: { text, ok: okLabel, done } });
  });
}

function answer(given: LocationAnswer): void {
  const { ask } = useUpdateLocationAsk.getState();
  useUpdateLocationAsk.setState({ ask: null });
  ask?.done(given);
}

/** Draws the question that is being asked; mounted once in every window. */
export function UpdateLocationAsk() {
  const ask = useUpdateLocationAsk((s) => s.ask);
  return ask && <LocationQuestion key={ask.text} ask={ask} />;
}

function LocationQuestion({ ask }: { ask: Ask }) {
  const [remember, setRemember] = useState(false);
  return (
    <Dialog
      open
      title="Update location?"
      kind="ask-box"
      onClose={() => answer({ update: false, remember: false })}
    >
      <p>{ask.text}</p>
      <CheckBox checked={remember} onChange={setRemember}>
        Don’t ask again
      </CheckBox>
      <DialogFoot>
        <Button onClick={() => answer({ update: false, remember })}>Keep current location</Button>
        <Button look="main" autoFocus onClick={() => answer({ update: true, remember })}>
          {ask.ok}
        </Button>
      </DialogFoot>
    </Dialog>
  );
}
