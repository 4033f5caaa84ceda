import { Button } from '@renderer/kit/buttons/Button';
import { Sparkles } from 'lucide-react';
import { AskLine } from './AskReceipt';
import type { Asking } from './useAsking';

interface AskButtonProps {
  asking: Asking;
  /** What the button says, and what it says while the service writes. */
  label: string;
  busy: string;
  title?: string;
}

/** Asks without a word more. Beside it stands who gets the question, and for what price. */
export function AskButton({ asking, label, busy, title }: AskButtonProps) {
  return (
    <p className="btn-row">
      <Button
        icon={Sparkles}
        title={title}
        disabled={asking.cannotAsk}
        onClick={() => void asking.ask()}
      >
        {asking.isBusy ? busy : label}
      </Button>
      <AskLine size={asking.size} />
    </p>
  );
}
