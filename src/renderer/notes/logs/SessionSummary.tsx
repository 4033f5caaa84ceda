import { Button, speak, useOnce } from '@renderer/kit';
import { query, say } from '@renderer/store/useWindow';
import { useState } from 'react';
import { RecapAi } from './RecapAi';
import { recapNow } from './recapNow';

interface SessionSummaryProps {
  sessionId: string;
  /** The recap as it is. */
  value: string;
  onSave: (text: string) => Promise<unknown>;
}

/** Short sentences from what was recorded, to begin a recap with. */
export function SessionSummary({ sessionId, value, onSave }: SessionSummaryProps) {
  const [draft, setDraft] = useState<string | null>(null);
  const [fill, isFilling] = useOnce(async () => {
    const answer = await query('session:summaryDraft', { sessionId });
    if (answer === undefined) return;
    setDraft(answer || null);
    if (answer) speak('The draft is there');
    if (!answer) {
      say(
        'Nothing logged or ticked in this session yet: tick Played and Revealed on the prep sheet, or log moments on Live.',
      );
    }
  });
  const [keep, isKeeping] = useOnce(async (text: string | undefined) => {
    if (text !== undefined && (await onSave(text)) !== undefined) setDraft(null);
  });
  const addBelow = async () => {
    const recap = await recapNow(sessionId);
    if (recap !== undefined) await keep([recap.trim(), draft].filter(Boolean).join('\n\n'));
  };
  return (
    <>
      <Button
        title="Short sentences from the session: where the party went, who they met, clues revealed, scenes played, fights and your Live notes. No AI."
        disabled={isFilling}
        onClick={() => void fill()}
      >
        Fill from the session
      </Button>
      <RecapAi sessionId={sessionId} value={value} onSave={onSave} />
      {draft !== null && (
        <section className="summary-draft" aria-label="Summary draft">
          <small>Draft from the session: edit it after</small>
          <p>{draft}</p>
          <div className="btn-row">
            <Button disabled={isKeeping} onClick={() => void keep(draft)}>
              {value.trim() ? 'Replace mine' : 'Use this'}
            </Button>
            {value.trim() && (
              <Button disabled={isKeeping} onClick={() => void addBelow()}>
                Add below mine
              </Button>
            )}
            <button type="button" className="word" onClick={() => setDraft(null)}>
              Discard
            </button>
          </div>
        </section>
      )}
    </>
  );
}
