import { Button } from '@renderer/kit';
import type { NoteWriting } from './useWriting';

/** How writing on a note ends. */
export function WritingButtons({ writing: { save, cancel } }: { writing: NoteWriting }) {
  return (
    <>
      <Button onClick={cancel} title="Leave without saving the changes">
        Cancel
      </Button>
      <Button
        look="main"
        onClick={() => void save()}
        title="Saves the changes (Ctrl+S or Ctrl+Enter)"
      >
        ✓ Save
      </Button>
    </>
  );
}
