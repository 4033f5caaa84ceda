import { Button, useOnce } from '@renderer/kit';
import { useAnswer } from '@renderer/store/useAnswer';
import { useWindow } from '@renderer/store/useWindow';
import { useEffect } from 'react';
import { bringInChanges } from './noteActions';

/** The notes that were saved in a word processor, to be brought in. */
export function ChangedInWord() {
  const edited = useAnswer('notedoc:edited');
  useEffect(() => {
    // Whoever comes back from Word comes back to this window.
    const look = () => void useWindow.getState().refresh();
    window.addEventListener('focus', look);
    return () => window.removeEventListener('focus', look);
  }, []);
  return edited?.map((note) => <Changed key={note.id} {...note} />);
}

function Changed({ id, title }: { id: string; title: string }) {
  const [bringIn, isBusy] = useOnce(() => bringInChanges(id));
  return (
    <div className="changed-in-word">
      <span>
        <b>{title}</b> changed in Word.
      </span>
      <Button disabled={isBusy} onClick={() => void bringIn()}>
        Bring in the changes
      </Button>
    </div>
  );
}
