import { Button } from '@renderer/kit/buttons/Button';
import { Sparkles } from 'lucide-react';
import type { Asking } from './useAsking';

interface AskFormProps {
  /** What can be typed: for those who don't see the field. */
  label: string;
  placeholder: string;
  /** What Tab writes into the empty field. */
  usual?: string;
  maxLength?: number;
  asking: Asking;
  /** What the button says, and what it says while the service writes. */
  button: string;
  busy: string;
}

/** A wish in the game master's own words, and the button that asks. */
export function AskForm({
  label,
  placeholder,
  usual,
  maxLength = 2000,
  asking: { words, type, isBusy, cannotAsk, ask },
  button,
  busy,
}: AskFormProps) {
  return (
    <form
      className="btn-row"
      onSubmit={(event) => {
        event.preventDefault();
        if (!cannotAsk) void ask();
      }}
    >
      <input
        className="input grow"
        aria-label={label}
        placeholder={placeholder}
        title={usual && 'Tab fills it in'}
        autoComplete="off"
        maxLength={maxLength}
        value={words}
        onChange={({ target }) => type(target.value)}
        onKeyDown={(event) => {
          if (!usual || event.key !== 'Tab' || event.shiftKey || words.trim()) return;
          event.preventDefault();
          type(usual);
        }}
      />
      <Button submit icon={Sparkles} disabled={cannotAsk}>
        {isBusy ? busy : button}
      </Button>
    </form>
  );
}
