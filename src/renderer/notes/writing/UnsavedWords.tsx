import { Button } from '@renderer/kit';
import { useAnswer } from '@renderer/store/useAnswer';
import { act } from '@renderer/store/useWindow';
import type { Block } from '@shared/notes/blocks';
import { notePlace } from '@shared/notes/noteDocs';

interface UnsavedWordsProps {
  noteId: string;
  isWriting: boolean;
  onGoOn: (written: readonly Block[]) => void;
}

/** After a crash or a power cut: what was written on this note and nothing could store. */
export function UnsavedWords({ noteId, isWriting, onGoOn }: UnsavedWordsProps) {
  const lost = useAnswer('typed:lost')?.find(({ place }) => place === notePlace(noteId));
  if (!lost || isWriting) return null;
  const { id, text } = lost;
  const goOn = () => {
    onGoOn(text as Block[]);
    void act('typed:take', { id });
  };
  return (
    <p className="error">
      Words on this note weren’t stored when Corvane closed.{' '}
      <Button look="link" onClick={goOn}>
        Bring them back
      </Button>{' '}
      <Button look="link" onClick={() => void act('typed:forget', { id })}>
        Throw them away
      </Button>
    </p>
  );
}
