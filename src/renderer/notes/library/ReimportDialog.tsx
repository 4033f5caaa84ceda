import { Button, Dialog, DialogFoot } from '@renderer/kit';

interface ReimportDialogProps {
  /** Of the notes that get a new version. */
  titles: readonly string[];
  /** The names of files that no note came from. */
  missing: readonly string[];
  onClose: () => void;
  onContinue: () => void;
}

export function ReimportDialog({ titles, missing, onClose, onContinue }: ReimportDialogProps) {
  const hasNotes = titles.length > 0;
  return (
    <Dialog open title="Re-import notes" kind="ask-box" onClose={onClose}>
      {hasNotes ? (
        <>
          <p>
            <b>This replaces the notes you have. Go on?</b>
          </p>
          <p>{titles.join(', ')}</p>
          <p className="hint">
            The old versions stay under Earlier versions in each note, so you can bring one back.
          </p>
        </>
      ) : (
        <p>None of these files match a note in your notes. Use Import notes for new ones.</p>
      )}
      {missing.length > 0 && (
        <p className="hint">Not in your notes, left out: {missing.join(', ')}</p>
      )}
      <DialogFoot>
        <Button onClick={onClose}>{hasNotes ? 'Cancel' : 'Close'}</Button>
        {hasNotes && (
          <Button
            look="main"
            onClick={() => {
              onClose();
              onContinue();
            }}
          >
            Continue
          </Button>
        )}
      </DialogFoot>
    </Dialog>
  );
}

interface KnownNotesDialogProps {
  titles: readonly string[];
  onClose: () => void;
  onAdd: () => void;
  onReplace: () => void;
}

/** Asks what to do with files that notes have come from before. */
export function KnownNotesDialog({ titles, onClose, onAdd, onReplace }: KnownNotesDialogProps) {
  const one = titles.length === 1;
  const choose = (choice: () => void) => () => {
    onClose();
    choice();
  };
  return (
    <Dialog open title="These files are in your notes" kind="ask-box" onClose={onClose}>
      <p>{titles.join(', ')}</p>
      <p className="hint">
        A new version keeps the old one under Earlier versions. Or add the {one ? 'file' : 'files'}{' '}
        once more, as {one ? 'a new note' : 'new notes'}.
      </p>
      <DialogFoot>
        <Button onClick={onClose}>Cancel</Button>
        <Button onClick={choose(onAdd)}>{one ? 'Add a new note' : 'Add new notes'}</Button>
        <Button look="main" onClick={choose(onReplace)}>
          {one ? 'Save as its new version' : 'Save as their new versions'}
        </Button>
      </DialogFoot>
    </Dialog>
  );
}
