import { Button, Dialog, DialogFoot, useMenu } from '@renderer/kit';
import { counted } from '@shared/shell/counted';
import { useState } from 'react';
import { answerLogBox, type SessionSummary, sessionTabLabel, useLogBox } from './sessionLogs';

/** How many logs the menu offers before "More…". */
const MENU_LOGS = 5;

/** Draws the question which log to record in; mounted once in every window. */
export function LogBoxHost() {
  const { box } = useLogBox();
  if (!box) return null;
  return box.kind === 'start' ? (
    <StartBox sessions={box.sessions} />
  ) : (
    <LogsBox sessions={box.sessions} />
  );
}

const cancel = () => answerLogBox(null);

function StartBox({ sessions }: { sessions: SessionSummary[] }) {
  const { button, menu } = useMenu('Continue previous', () => [
    ...sessions.slice(0, MENU_LOGS).map((session) => ({
      label: sessionTabLabel(session),
      hint: session.title,
      onClick: () => answerLogBox(session.id),
    })),
    'separator',
    {
      label: 'More…',
      onClick: () => useLogBox.setState({ box: { kind: 'logs', sessions } }),
    },
  ]);
  return (
    <Dialog open title="Start recording" kind="session-box" onClose={cancel}>
      <p>Start new session log, or continue a previous log?</p>
      <DialogFoot>
        <Button onClick={cancel}>Cancel</Button>
        <Button title="Continue previous log." {...button}>
          Continue previous ▾
        </Button>
        {menu}
        <Button look="main" autoFocus onClick={() => answerLogBox('new')}>
          New log
        </Button>
      </DialogFoot>
    </Dialog>
  );
}

function LogsBox({ sessions }: { sessions: SessionSummary[] }) {
  const [search, setSearch] = useState('');
  const words = search.trim().toLowerCase();
  const found = sessions.filter((session) =>
    `${sessionTabLabel(session)} ${session.title}`.toLowerCase().includes(words),
  );
  return (
    <Dialog open title="Session logs" kind="session-box" onClose={cancel}>
      <input
        type="search"
        className="input"
        aria-label="Search logs"
        placeholder="Search: number, date, name"
        autoFocus
        value={search}
        onChange={(event) => setSearch(event.target.value)}
      />
      {found.length === 0 && <p className="hint">No logs found.</p>}
      <ul className="session-logs">
        {found.map((session) => (
          <li key={session.id} className="list-row">
            <div>
              <span>
                <b>{sessionTabLabel(session)}</b>
                {session.title && ` · ${session.title}`}
              </span>
              <span className="muted">
                {session.prepNumber && `Session Prep ${session.prepNumber} · `}
                {counted(session.lines, 'line')}
              </span>
            </div>
            <Button onClick={() => answerLogBox(session.id)}>Continue</Button>
          </li>
        ))}
      </ul>
      <DialogFoot>
        <Button onClick={cancel}>Cancel</Button>
      </DialogFoot>
    </Dialog>
  );
}
