import { Button, DialogFoot } from '@renderer/kit';
import { AiWait, TryAgain } from './AiSuggestion';
import type { Asking } from './useAsking';

interface ReviewFootProps {
  asking: Asking;
  /** What the button says that keeps what is ticked. */
  label: string;
  canUse: boolean;
  isUsing: boolean;
  onUse: () => Promise<unknown>;
}

/** Ends the review of an answer: back to the question, the same once more, or keep what is ticked. */
export function ReviewFoot({ asking, label, canUse, isUsing, onUse }: ReviewFootProps) {
  return (
    <>
      <AiWait asking={asking} />
      <DialogFoot
        left={
          <>
            <Button
              title="Throws this suggestion away"
              disabled={isUsing}
              onClick={() => void asking.discard()}
            >
              Back
            </Button>
            <TryAgain {...asking.again} />
          </>
        }
      >
        <Button look="main" disabled={isUsing || !canUse} onClick={() => void onUse()}>
          {label}
        </Button>
      </DialogFoot>
    </>
  );
}
