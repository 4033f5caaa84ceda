import { AskReceipt } from '@renderer/ai/AskReceipt';
import { ByAi } from '@renderer/ai/ByAi';
import { DrawButton } from '@renderer/ai/DrawButton';
import { LONGEST_PROMPT, SHORTEST_PROMPT } from '@shared/pictures/drawingRequests';
import type { DrawnPicture } from '@shared/pictures/drawn';
import type { ReactNode } from 'react';
import { ChangeWords } from './ChangeWords';
import { TooLong } from './MoreWords';
import { StudioDialog, type StudioDialogProps } from './StudioDialog';
import type { Studio } from './useStudio';

interface DrawingDialogProps
  extends Omit<StudioDialogProps, 'drawing' | 'again' | 'words' | 'step'> {
  studio: Studio;
  /** What is shown of it now; left out: the picture that waits. */
  shown?: DrawnPicture | null;
  /** All that can be said and chosen for the drawing. */
  told: ReactNode;
  /** The same in short, once there is a picture. */
  retold?: ReactNode;
  /** Stands beside who drew it. */
  about?: ReactNode;
  /** The field for its name. */
  name?: ReactNode;
  prompt: string;
  /** What else can't be sent as it is. */
  cannotSend?: boolean;
  /** What goes along: "your words, 1 example". */
  what: string;
  /** What the button says that draws: "Draw the map". */
  label: string;
  /** Beside the one that draws again. */
  otherWay?: ReactNode;
  onDraw: () => Promise<void>;
}

/** Whatever is drawn: first its words, then the picture, with what is to be changed about it. */
export function DrawingDialog({
  studio,
  shown = studio.answer,
  told,
  retold = told,
  about,
  name,
  prompt,
  cannotSend = false,
  what,
  label,
  otherWay,
  onDraw,
  ...frame
}: DrawingDialogProps) {
  const { service, change, isBusy, last, answer } = studio;
  const { length } = prompt.trim();
  const isTooLong = length > LONGEST_PROMPT;
  const cannotDraw =
    isBusy || cannotSend || isTooLong || length < SHORTEST_PROMPT || !service.asked;
  const tooLong = isTooLong && <TooLong length={length} />;
  const again = last === 'change' ? { ask: change.update } : { ask: onDraw, disabled: cannotDraw };
  return (
    <StudioDialog
      {...frame}
      drawing={studio}
      again={last || !answer ? again : undefined}
      words={
        shown ? (
          <>
            <ByAi source={shown.source}>{about}</ByAi>
            {name}
            <ChangeWords
              {...change}
              adds={false}
              how={service.change}
              name={studio.serviceName}
              isBusy={isBusy}
              onChange={change.update}
            />
            <section className="start-again">
              <h3 className="section">Or start again</h3>
              {retold}
              {tooLong}
              <div className="btn-row">
                {otherWay}
                <DrawButton disabled={cannotDraw} onDraw={onDraw}>
                  Draw again
                </DrawButton>
              </div>
            </section>
          </>
        ) : (
          <>
            {told}
            {tooLong}
            <AskReceipt what={what} size="picture" />
          </>
        )
      }
      step={
        !shown && (
          <>
            <span className="hint">Takes up to a minute</span>
            <DrawButton isMain disabled={cannotDraw} onDraw={onDraw}>
              {isBusy ? 'Drawing…' : label}
            </DrawButton>
          </>
        )
      }
    />
  );
}
