import { Button, ScreenFrame, ScreenHeader } from '@renderer/kit';
import { useEffect } from 'react';
import { notesPlace } from '../notesPlace';
import { leaveDraft } from './openImport';
import { ImportReview } from './review/ImportReview';
import { openReview, saveReview, useReview } from './review/reviewStore';
import { ImportStart } from './start/ImportStart';

/** An AI reads notes, and the game master decides what becomes a card. */
export function ImportScreen() {
  const draftId = notesPlace.use((place) => place.draftId);
  const title = useReview(({ draft }) => (draft && draft.id === draftId ? draft.title : null));
  useEffect(() => {
    if (!draftId) return;
    void openReview(draftId).then((isThere) => (isThere ? undefined : leaveDraft('import')));
    return () => void saveReview();
  }, [draftId]);
  return (
    <ScreenFrame>
      <ScreenHeader title={title === null ? 'Import notes' : `Import: ${title}`}>
        <Button look="bar" onClick={() => void leaveDraft('notes')}>
          Back to your notes
        </Button>
      </ScreenHeader>
      {!draftId ? (
        <ImportStart />
      ) : title === null ? (
        <p className="loading">Loading…</p>
      ) : (
        <ImportReview key={draftId} />
      )}
    </ScreenFrame>
  );
}
