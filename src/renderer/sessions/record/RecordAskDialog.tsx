import { Button, CheckBox, Dialog, DialogFoot, useOnce } from '@renderer/kit';
import { saveTypedTexts } from '@renderer/store/unsavedTexts';
import { act, onAct } from '@renderer/store/useWindow';
import type { RecordMode } from '@shared/sessions/logRequests';
import { useEffect, useState } from 'react';
import { offerOfLog } from './quietAsks';
import { missesLog } from './recordAsk';
import { loadSessionLogs } from './sessionLogs';
import type { SessionSummary } from './sessionSummary';
import { trackerPrep } from './trackerPrep';

/** Offers to start a log after something happened at the table and none was running. */
export function RecordAskDialog() {
  const [isAsked, setAsked] = useState(false);
  useEffect(
    () =>
      onAct(async (channel) => {
        if (await missesLog(channel)) setAsked(true);
      }),
    [],
  );
  return isAsked && <Offer onClose={() => setAsked(false)} />;
}

function Offer({ onClose }: { onClose: () => void }) {
  const [sessions, setSessions] = useState<SessionSummary[] | null>(null);
  const [never, setNever] = useState(false);
  useEffect(() => {
    void loadSessionLogs().then((view) => setSessions(view?.sessions ?? []));
  }, []);
  const close = () => {
    onClose();
    if (never) offerOfLog.turn(false);
  };
  const notNow = () => {
    close();
    if (!never) offerOfLog.quiet();
  };
  const [record] = useOnce(async (mode: RecordMode) => {
    if (!(await saveTypedTexts())) return;
    const input = { mode, prepNumber: trackerPrep() };
    if ((await act('session:record', input)) !== undefined) close();
  });
  if (!sessions) return null;

  const [newest] = sessions;
  return (
    <Dialog open title="Start a session log?" kind="ask-box" onClose={notNow}>
      <p>Nothing is being logged. A session log notes who they meet and what they learn.</p>
      <CheckBox
        checked={never}
        onChange={setNever}
        title="You can turn this back on in Setup › Session log."
      >
        Don’t ask me again
      </CheckBox>
      <DialogFoot>
        <Button onClick={notNow}>Not now</Button>
        {newest && (
          <Button title="Goes on with an earlier log" onClick={() => void record('continue')}>
            Continue Session {newest.number}
          </Button>
        )}
        <Button look="main" autoFocus onClick={() => void record('start')}>
          Start new
        </Button>
      </DialogFoot>
    </Dialog>
  );
}
