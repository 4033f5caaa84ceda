import { Button, Dialog, DialogFoot } from '@renderer/kit';
import type { Events } from '@shared/shell/events';
import { useEffect, useState } from 'react';

const WORDS = {
  ended: {
    title: 'Corvane isn’t running',
    what: 'Nothing that is typed on this page is saved. Start Corvane, and go on in the page that opens then.',
  },
  restarted: {
    title: 'Corvane was started again',
    what: 'This page belongs to the Corvane before it, and nothing that is typed here is saved. Go on in the new one.',
  },
};

/** Says that the page has no core any more, for as long as that is so. */
export function LostConnection() {
  const [lost, setLost] = useState<Events['lost']>(null);
  const [read, setRead] = useState<Events['lost']>(null);
  useEffect(
    () =>
      window.corvane.onLost((now) => {
        setLost(now);
        if (!now) setRead(null);
      }),
    [],
  );
  if (!lost) return null;
  const { title, what } = WORDS[lost];
  if (read === lost) {
    return (
      <div className="toast is-error busy-chip is-afloat" role="status">
        {title}: nothing that is typed here is saved.
      </div>
    );
  }
  const close = () => setRead(lost);
  return (
    <Dialog open title={title} kind="ask-box" onClose={close}>
      <p>{what}</p>
      <p>What you typed here last may be missing there: you can copy it from this page.</p>
      <DialogFoot>
        <Button look="main" autoFocus onClick={close}>
          Show this page
        </Button>
      </DialogFoot>
    </Dialog>
  );
}
