import { AiWait } from '@renderer/ai/AiSuggestion';
import type { AskedAi } from '@renderer/ai/useQuestion';
import { Button, Dialog, DialogFoot, useOnce } from '@renderer/kit';
import type { DrawnPicture } from '@shared/pictures/drawn';
import type { ReactNode } from 'react';
import { askThrowAway } from './throwAway';

export interface StudioDialogProps {
  title: string;
  /** Of the window, for styles of its own. */
  kind?: string;
  /** Its picture waits until it is kept or thrown away. */
  drawing: AskedAi<DrawnPicture>;
  /** Asks once more after a failure. */
  again?: { ask: () => Promise<void>; disabled?: boolean };
  words: ReactNode;
  /** The sheet beside them. */
  easel: ReactNode;
  /** At the right of the last row, in place of the button that keeps what is drawn. */
  step?: ReactNode;
  /** In place of "Cancel", which throws the picture away. */
  left?: ReactNode;
  /** Stores the picture; `undefined` when that failed. It takes away what waits by itself. */
  onKeep: (picture: DrawnPicture) => Promise<unknown>;
  keepLabel?: string;
  /** Stands beside that button. */
  keepHint?: string;
  canKeep?: boolean;
  /** The picture has been decided on: what was typed for it isn't needed any more. */
  onDecided: () => void;
  onClose: () => void;
}

/** Words, one sheet beside them, and a picture that isn't lost by closing it. */
export function StudioDialog({
  title,
  kind = 'draw-picture',
  drawing,
  again,
  words,
  easel,
  step,
  left,
  onKeep,
  keepLabel = 'Keep this picture',
  keepHint,
  canKeep = true,
  onDecided,
  onClose,
}: StudioDialogProps) {
  const { answer, discard, isBusy } = drawing;
  const finish = () => {
    onDecided();
    onClose();
  };
  const [keep, isKeeping] = useOnce(async () => {
    if (answer && (await onKeep(answer)) !== undefined) finish();
  });
  const close = async () => {
    // What is being drawn goes on, and waits.
    if (!answer || isBusy) return onClose();
    if (!(await askThrowAway())) return;
    await discard();
    finish();
  };
  return (
    <Dialog open title={title} kind={kind} busy={isBusy} onClose={() => void close()}>
      <div className="studio">
        <div className="studio-words">
          {words}
          <div className="studio-news">
            <AiWait
              asking={drawing}
              kind="image"
              again={again && { size: 'picture', ...again, disabled: isBusy || again.disabled }}
            />
          </div>
        </div>
        {easel}
      </div>
      <DialogFoot
        // While the service draws, the slip above has the one that stops it.
        left={!isBusy && (left ?? <Button onClick={() => void close()}>Cancel</Button>)}
      >
        {step ||
          (answer && (
            <>
              {keepHint && <span className="hint">{keepHint}</span>}
              <Button
                look="main"
                className="cost-button"
                disabled={isBusy || isKeeping || !canKeep}
                onClick={() => void keep()}
              >
                {keepLabel}
              </Button>
            </>
          ))}
      </DialogFoot>
    </Dialog>
  );
}
