import { Button, Dialog, DialogFoot } from '@renderer/kit';
import { listed } from '@shared/basics/listed';
import type { KnownFile } from '@shared/notes/import/requests';

interface KnownFilesDialogProps {
  files: readonly KnownFile[];
  onClose: () => void;
  /** Without it, nothing would be left to read. */
  onSkip: (() => void) | undefined;
  onKeepBoth: () => void;
  onReplace: () => void;
}

/** Asks what to do with files that are among the notes already. */
export function KnownFilesDialog({
  files,
  onClose,
  onSkip,
  onKeepBoth,
  onReplace,
}: KnownFilesDialogProps) {
  const choose = (choice: () => void) => () => {
    onClose();
    choice();
  };
  return (
    <Dialog open title="These notes are already here" kind="ask-box" onClose={onClose}>
      <p>
        {listed(files.map(({ title }) => title))} {files.length === 1 ? 'is' : 'are'} already in
        your notes.
      </p>
      <p className="hint">
        Replace: the new text takes the place of the old, which stays under Earlier versions. Keep
        both: the new file becomes a note of its own.
        {onSkip && ' Skip: the new file is left out.'}
      </p>
      <DialogFoot>
        <Button onClick={onClose}>Cancel</Button>
        {onSkip && <Button onClick={choose(onSkip)}>Skip</Button>}
        <Button onClick={choose(onKeepBoth)}>Keep both</Button>
        <Button look="main" onClick={choose(onReplace)}>
          Replace
        </Button>
      </DialogFoot>
    </Dialog>
  );
}
