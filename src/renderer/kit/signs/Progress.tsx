import type { CSSProperties, ReactNode } from 'react';
import { Button } from '../buttons/Button';

interface ProgressProps {
  /** What is being done now. */
  children: ReactNode;
  /** How much is done, from 0 to 1; left out while an answer of unknown length is awaited. */
  part?: number;
  /** How long it still takes, in words. */
  left?: string;
  onStop?: () => void;
}

/** Long work: what is being done, how far it is, and a way to stop it. */
export function Progress({ children, part, left, onStop }: ProgressProps) {
  const isWaiting = part === undefined;
  return (
    <div className="work">
      <p className="btn-row">
        {isWaiting && <span className="spin" />}
        <span>{children}</span>
      </p>
      <div
        className={isWaiting ? 'progress wait' : 'progress'}
        style={isWaiting ? undefined : ({ '--v': `${part * 100}%` } as CSSProperties)}
        role="progressbar"
        aria-label="Progress"
        aria-valuenow={isWaiting ? undefined : Math.round(part * 100)}
      />
      {(left || onStop) && (
        <p className="btn-row muted">
          <span className="grow">{left}</span>
          {onStop && (
            <Button look="link" onClick={onStop}>
              Stop
            </Button>
          )}
        </p>
      )}
    </div>
  );
}
