import { InlineField } from '@renderer/kit';
import { SessionSummary } from '@renderer/notes/logs/SessionSummary';
import { act } from '@renderer/store/useWindow';
import { MOST_RECAP } from '@shared/sessions/logTexts';
import { usePrep } from '../prepContext';

/** What happened, as the session's log keeps it, and what comes next. */
export function Recap() {
  const { id, number, session, wantNext } = usePrep().prep;
  const saveRecap = (recap: string) => act('session:update', { id: session!.id, patch: { recap } });
  return (
    <>
      {session ? (
        <>
          <InlineField
            id="prep-summary"
            className="reads"
            label="Summary (what happened)"
            multiline
            rows={1}
            maxLength={MOST_RECAP}
            placeholder="What happened"
            value={session.recap}
            onCommit={saveRecap}
          />
          <div className="btn-row prep-summary">
            <SessionSummary sessionId={session.id} value={session.recap} onSave={saveRecap} />
          </div>
        </>
      ) : (
        <p className="hint">Summary: write it here once session {number} has started.</p>
      )}
      <InlineField
        id="prep-want-next"
        className="reads"
        label="What the players seem to want next"
        multiline
        rows={1}
        maxLength={10_000}
        placeholder="What the players seem to want next"
        value={wantNext}
        onCommit={(wantNext) => act('prep:update', { id, patch: { wantNext } })}
      />
    </>
  );
}
