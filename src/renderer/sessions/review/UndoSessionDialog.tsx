import { Button, Dialog, DialogFoot, JobProgress, useOnce } from '@renderer/kit';
import { runJob, useJob } from '@renderer/store/jobs';
import { takeAway } from '@renderer/store/takeAway';
import { useAnswer } from '@renderer/store/useAnswer';
import { say } from '@renderer/store/useWindow';
import type { SessionView } from '@shared/sessions/sessionLog';
import { AlsoTaken } from './AlsoTaken';

interface UndoSessionDialogProps {
  session: SessionView;
  onClose: () => void;
}

export function UndoSessionDialog({ session, onClose }: UndoSessionDialogProps) {
  const { id: sessionId, number } = session;
  const also = useAnswer('review:undoes', { sessionId });
  const job = useJob('review:undoSession', sessionId);
  const [undo, isBusy] = useOnce(async () => {
    const taken = await runJob('review:undoSession', { sessionId, newestId: also!.newestId });
    if (!taken) return;
    onClose();
    const run = () => void takeAway('history:bringBack', { stepId: taken.stepId });
    say(taken.label, false, { label: 'Bring it all back', run });
  });
  return (
    <Dialog title={`Undo session ${number}?`} kind="undo-session" open onClose={onClose}>
      <p>
        This undoes everything since the session started: the log, hit points, the clock, cards made
        during play, and the session itself.
      </p>
      {also && (
        <AlsoTaken sessions={also.sessions.map(({ number }) => number)} changes={also.changes} />
      )}
      <p className="hint">
        A backup is made first. One press brings all of it back, also later: on Live, under
        Sessions.
      </p>
      {job?.state === 'running' && <JobProgress job={job} />}
      <DialogFoot>
        <Button autoFocus onClick={onClose}>
          Keep it
        </Button>
        <Button look="danger" disabled={isBusy || !also} onClick={() => void undo()}>
          {isBusy ? 'Undoing…' : 'Undo whole session'}
        </Button>
      </DialogFoot>
    </Dialog>
  );
}
