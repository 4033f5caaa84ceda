import { Button } from '@renderer/kit';
import type { UnreadNote } from '@shared/notes/libraryRequests';
import { openDoc } from './useOpenNotes';

/** Names the notes that nothing is found in; opened, each of them says why. */
export function UnreadNotes({ notes }: { notes: readonly UnreadNote[] }) {
  if (notes.length === 0) return null;
  return (
    <p className="hint">
      Can’t be read:
      {notes.map(({ id, title, why }, at) => (
        <span key={id}>
          {at > 0 ? ', ' : ' '}
          <Button look="link" title={why} onClick={() => openDoc(id)}>
            {title}
          </Button>
        </span>
      ))}
    </p>
  );
}
