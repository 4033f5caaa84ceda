import { StorylineDialog } from '@renderer/board/story/StorylineDialog';
import { Dialog } from '@renderer/kit';
import type { ActView, TimelineView } from '@shared/timeline/view';
import { useCallback, useState } from 'react';
import { ActPanel } from './ActPanel';
import { AddActDialog } from './AddActDialog';

/** The selected act, and the dialogs that the lanes and the list of days have in common. */
export function useTimelineDialogs(view: TimelineView) {
  // An object, so that choosing the same act again counts as choosing.
  const [selection, setSelection] = useState<{ actId: string } | null>(null);
  const select = useCallback(
    (actId: string | null) => setSelection(actId === null ? null : { actId }),
    [],
  );
  const [newAct, setNewAct] = useState<{ storylineId: string; day?: number } | null>(null);
  const [editedId, setEdited] = useState<string | null>(null);

  const selected = view.acts.find(({ id }) => id === selection?.actId);
  if (selection && !selected) select(null);
  const edited = view.storylines.find(({ storylineId }) => storylineId === editedId);

  const dialogs = (
    <>
      {newAct && (
        <AddActDialog view={view} {...newAct} onClose={() => setNewAct(null)} onAdded={select} />
      )}
      {edited && (
        <StorylineDialog
          open
          storylineId={edited.storylineId}
          detail={edited}
          onClose={() => setEdited(null)}
        />
      )}
    </>
  );
  return {
    selection,
    selected,
    select,
    dialogs,
    editStoryline: setEdited,
    /** Offers a new act from the start of that day; without one it follows the storyline's last act. */
    addAct: (storylineId: string, day?: number) => setNewAct({ storylineId, day }),
  };
}

interface ActDialogProps {
  view: TimelineView;
  act: ActView | undefined;
  onClose: () => void;
}

/** The act panel where there is no room beside the acts. */
export function ActDialog({ view, act, onClose }: ActDialogProps) {
  if (!act) return null;
  return (
    <Dialog wide open kind="act" title={act.title || 'Act'} onClose={onClose}>
      <ActPanel key={act.id} view={view} act={act} />
    </Dialog>
  );
}
