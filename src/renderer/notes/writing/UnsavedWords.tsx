import { Button } from '@renderer/kit';
import type { Block } from '@shared/notes/blocks';
import type { NoteDocView } from '@shared/notes/noteDocs';
import { dropDraft, useUnsavedDraft } from './unsavedDraft';

interface UnsavedWordsProps {
  doc: NoteDocView;
  isWriting: boolean;
  onGoOn: (written: readonly Block[]) => void;
}

/** After a power cut: what was written on this note and nothing could store. */
export function UnsavedWords({ doc, isWriting, onGoOn }: UnsavedWordsProps) {
  const [unsaved, forget] = useUnsavedDraft(doc);
  if (!unsaved || isWriting) return null;
  const goOn = () => {
    forget();
    onGoOn(unsaved);
  };
  const throwAway = () => {
    dropDraft(doc.id);
    forget();
  };
  return (
    <p className="error">
      Words on this note weren’t stored when Corvane closed.{' '}
      <Button look="link" onClick={goOn}>
        Bring them back
      </Button>{' '}
      <Button look="link" onClick={throwAway}>
        Throw them away
      </Button>
    </p>
  );
}
