import { Button, Dialog, DialogFoot } from '@renderer/kit';
import { useEffect, useState } from 'react';

/** Tells of a failure in the core that no request was there to report. */
export function WentWrongBox() {
  const [message, setMessage] = useState<string | null>(null);
  useEffect(() => window.corvane.onWentWrong(setMessage), []);
  const close = () => setMessage(null);

  return (
    <Dialog open={message !== null} title="Corvane: something went wrong" onClose={close}>
      <p>{message}</p>
      <p>The details are in the log: Setup › Open log folder.</p>
      <DialogFoot>
        <Button look="main" autoFocus onClick={close}>
          OK
        </Button>
      </DialogFoot>
    </Dialog>
  );
}
