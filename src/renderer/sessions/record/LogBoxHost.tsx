import { Button, CheckBox, Dialog, DialogFoot, useMenu } from '@renderer/kit';
import { counted } from '@shared/basics/counted';
import { type ReactNode, useState } from 'react';
import { answerLogBox, type LogBox, useLogBox } from './logBox';
import { warnNever } from './playedScenes';
import { MENU_LOGS, type SessionSummary, sessionTabLabel } from './sessionLogs';

/** Draws the question about the session log that is open; mounted once in every window. */
export function LogBoxHost() {
  const { box } = useLogBox();
  switch (box?.kind) {
    case 'start':
      return <StartBox sessions={box.sessions} />;
    case 'logs':
      return <LogsBox sessions={box.sessions} verb={box.verb} />;
    case 'norec':
      return <NotRecordingBox />;
    default:
      return box && <AnswerBox {...questionOf(box)} />;
  }
}

const cancel = () => answerLogBox(null);

interface Question {
  title: string;
  text: ReactNode;
  /** What the main button says and answers. */
  main: [label: string, answer: string];
  other?: [label: string, answer: string, hint?: string];
}

function questionOf(box: Extract<LogBox, { kind: 'addlog' | 'paused' }>): Question {
  switch (box.kind) {
    case 'addlog':
      return {
        title: 'Add to log?',
        text: (
          <>
            <b>{box.log}</b> is recording. Add “{box.scene}” to it?
          </>
        ),
        main: ['Add to log', 'add'],
        other: [
          'No, archive scene',
          'archive',
          'The scene counts as played and is archived; the log doesn’t mention it.',
        ],
      };
    case 'paused':
      return {
        title: 'Recording paused',
        text: (
          <>
            <b>{box.log}</b> is paused. Go on recording, and add “{box.scene}” to it?
          </>
        ),
        main: ['Resume log', 'resume'],
        other: ['Mark played (archives scene)', 'archive'],
      };
  }
}

interface AnswerBoxProps extends Question {
  answer?: (answer: string | null) => void;
  children?: ReactNode;
}

function AnswerBox({
  title,
  text,
  main: [label, mainAnswer],
  other,
  answer = answerLogBox,
  children,
}: AnswerBoxProps) {
  return (
    <Dialog open title={title} kind="session-box" onClose={() => answer(null)}>
      <p>{text}</p>
      {children}
      <DialogFoot>
        <Button onClick={() => answer(null)}>Cancel</Button>
        {other && (
          <Button title={other[2]} onClick={() => answer(other[1])}>
            {other[0]}
          </Button>
        )}
        <Button look="main" autoFocus onClick={() => answer(mainAnswer)}>
          {label}
        </Button>
      </DialogFoot>
    </Dialog>
  );
}

function NotRecordingBox() {
  const [never, setNever] = useState(false);
  return (
    <AnswerBox
      title="Not recording"
      text="No session log is running. Start one?"
      main={['Start log', 'start']}
      other={['Mark played (archives scene)', 'archive']}
      answer={(answer) => {
        if (never) warnNever(true);
        answerLogBox(answer);
      }}
    >
      <CheckBox
        checked={never}
        onChange={setNever}
        title="You can turn this back on in Setup › Session log."
      >
        Don’t show this again
      </CheckBox>
    </AnswerBox>
  );
}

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
      // Its answer is this question's answer.
      onClick: () => useLogBox.setState({ box: { kind: 'logs', sessions, verb: 'Continue' } }),
    },
  ]);
  return (
    <Dialog open title="Start recording" kind="session-box" onClose={cancel}>
      <p>Start a new session log, or go on with an earlier one?</p>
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

function LogsBox({ sessions, verb }: { sessions: SessionSummary[]; verb: string }) {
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
            <Button onClick={() => answerLogBox(session.id)}>{verb}</Button>
          </li>
        ))}
      </ul>
      <DialogFoot>
        <Button onClick={cancel}>Cancel</Button>
      </DialogFoot>
    </Dialog>
  );
}
