import { Button, openDialog, ScreenFrame, ScreenHeader, useSidePanel } from '@renderer/kit';
import { useAnswerOrFailure } from '@renderer/store/useAnswer';
import { useWindow } from '@renderer/store/useWindow';
import { formatClock } from '@shared/calendar/clock';
import type { ReviewView } from '@shared/sessions/review';
import { useEffect } from 'react';
import { sealText } from '../prep/sheets';
import { Conflict } from './Conflict';
import { Fights } from './Fights';
import { Proposals } from './Proposals';
import { RecapEditor } from './RecapEditor';
import { UndoSessionDialog } from './UndoSessionDialog';

/** The evening is over: what of it becomes true in the campaign, and how it is told. */
export function ReviewScreen() {
  const sessionId = useWindow((s) => s.reviewSessionId) ?? '';
  const { answer: review, failure } = useAnswerOrFailure('review:view', { sessionId });
  useEffect(() => {
    if (failure) leave();
  }, [failure]);
  return (
    <ScreenFrame>
      <ScreenHeader title="Session review" />
      {review ? (
        <ReviewBody key={sessionId} review={review} />
      ) : (
        <p className="prep-loading">Gathering the session…</p>
      )}
    </ScreenFrame>
  );
}

/** The session has been undone, here or in another window: there is nothing to come back to. */
function leave(): void {
  const { backStack, refresh } = useWindow.getState();
  useWindow.setState({
    screen: 'desk',
    reviewSessionId: null,
    backStack: backStack.filter(({ screen }) => screen !== 'review'),
  });
  void refresh();
}

/** After a quiet evening the recap is what there is most to do for: it takes the page's width. */
const isShort = ({ conflicts, proposals, fights }: ReviewView): boolean =>
  conflicts.length === 0 && proposals.length <= 3 && fights.length <= 2;

function ReviewBody({ review }: { review: ReviewView }) {
  const { session, during, conflicts, proposals, fights } = review;
  const { style, grip } = useSidePanel('review-side', 'right', 380, 280);
  return (
    <main
      className="review"
      data-short={isShort(review) || undefined}
      aria-label={`Session ${session.number} review`}
    >
      <div className="ledger on-paper">
        <header className="review-head">
          <span className="seal" aria-hidden="true">
            {sealText(session.number)}
          </span>
          <div>
            <h1>Session {session.number} review</h1>
            <p>
              {formatClock(during.startMin)} to {formatClock(during.endMin)} ·{' '}
              {during.entries === 1 ? '1 log entry' : `${during.entries} log entries`}
            </p>
          </div>
          <Button
            look="danger"
            onClick={() =>
              openDialog((onClose) => <UndoSessionDialog session={session} onClose={onClose} />)
            }
          >
            Undo whole session
          </Button>
        </header>
        {conflicts.map((conflict, at) => (
          <Conflict
            key={conflict.key}
            conflict={conflict}
            place={`${at + 1} of ${conflicts.length}`}
            sessionId={session.id}
          />
        ))}
        <Proposals proposals={proposals} sessionId={session.id} />
        <Fights fights={fights} />
      </div>
      <aside className="side recap on-paper" aria-label="Session recap" style={style}>
        {grip}
        <RecapEditor session={session} />
      </aside>
    </main>
  );
}
