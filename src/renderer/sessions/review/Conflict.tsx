import { Button, useOnce } from '@renderer/kit';
import { DECISION_LABELS, type ReviewAction, type ReviewConflict } from '@shared/sessions/review';
import { useState } from 'react';
import { isUnsaved } from '../unsaved';
import { decide } from './decide';
import { Explain } from './Explain';
import { ReviewFace } from './ReviewFace';

interface ConflictProps {
  conflict: ReviewConflict;
  /** "1 of 2" */
  place: string;
  sessionId: string;
}

/** What the log and the campaign disagree about. */
export function Conflict({ conflict, place, sessionId }: ConflictProps) {
  const { key, card, text, quote, options, decision } = conflict;
  const [isExplaining, setExplaining] = useState(() => isUnsaved(key));
  const [send, isBusy] = useOnce((action: ReviewAction) => decide(sessionId, { key, action }));
  const [before, ...after] = text.split(card.name);
  return (
    <section
      className="conflict"
      data-decided={decision !== null || undefined}
      aria-label={`Conflict ${place}`}
    >
      <ReviewFace card={card} />
      <div>
        <small>
          Conflict · {place}
          {decision && ` · ${DECISION_LABELS[decision.decision]}`}
        </small>
        <p>
          {before}
          <b>{card.name}</b>
          {after.join(card.name)} {quote && <span>From your log: “{quote}”</span>}
        </p>
        {decision?.note && <p>Your explanation: {decision.note}</p>}
        <div className="btn-row">
          {options.map(({ action, label }) => (
            <Button
              key={action}
              look={action === 'revive' ? 'main' : 'plain'}
              disabled={isBusy}
              onClick={() => void send(action)}
            >
              {label}
            </Button>
          ))}
          <button
            type="button"
            className="word"
            aria-expanded={isExplaining}
            onClick={() => setExplaining(!isExplaining)}
          >
            Something else: explain
          </button>
          <button
            type="button"
            className="word"
            disabled={isBusy}
            onClick={() => void send(decision ? 'reopen' : 'flag')}
          >
            {decision ? 'Reopen' : 'Leave flagged'}
          </button>
        </div>
        {isExplaining && (
          <Explain
            itemKey={key}
            note={decision?.note ?? ''}
            onSave={(note) => decide(sessionId, { key, action: 'explain', note })}
            onClose={() => setExplaining(false)}
          />
        )}
      </div>
    </section>
  );
}
