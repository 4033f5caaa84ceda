import { ask, Button, CheckBox, Dialog, DialogFoot, useMenu } from '@renderer/kit';
import { counted } from '@shared/basics/counted';
import { comparable } from '@shared/basics/nameRank';
import { type ReactNode, useState } from 'react';
import { warningOfNoLog } from './quietAsks';
import { MENU_LOGS, type SessionSummary, sessionTabLabel } from './sessionSummary';

/* Questions about the session log. Each answers `null` for "Cancel". */

/** A scene was played, and the log that records is another one's. */
export const askAddToLog = (log: string, scene: string) =>
  ask<'add' | 'archive'>((answer) => (
    <AnswerBox
      title="Add to log?"
      text={
        <>
          <b>{log}</b> is recording. Add “{scene}” to it?
        </>
      }
      main={['Add to log', 'add']}
      other={[
        'No, archive scene',
        'archive',
        'The scene counts as played and is archived; the log doesn’t mention it.',
      ]}
      onAnswer={answer}
    />
  ));

/** A scene was played while its log is paused. */
export const askResumeLog = (log: string, scene: string) =>
  ask<'resume' | 'archive'>((answer) => (
    <AnswerBox
      title="Recording paused"
      text={
        <>
          <b>{log}</b> is paused. Go on recording, and add “{scene}” to it?
        </>
      }
      main={['Resume log', 'resume']}
      other={['Mark played (archives scene)', 'archive']}
      onAnswer={answer}
    />
  ));

/** A scene was played, and no log is open. */
export const askStartLog = () =>
  ask<'start' | 'archive'>((answer) => <NotRecordingBox onAnswer={answer} />);

/** Answers the id of the log to go on with, or "new". */
export const askNewOrPrevious = (sessions: SessionSummary[]) =>
  ask<string>((answer) => <StartBox sessions={sessions} onAnswer={answer} />);

/** Lets the DM find a log by its number, date or name; answers its id. `verb` stands on each button. */
export const askForLog = (sessions: SessionSummary[], verb: string) =>
  ask<string>((answer) => <LogsBox sessions={sessions} verb={verb} onAnswer={answer} />);

interface AnswerBoxProps<Answer> {
  title: string;
  text: ReactNode;
  /** What the main button says and answers. */
  main: [label: string, answer: Answer];
  other: [label: string, answer: Answer, hint?: string];
  onAnswer: (answer: Answer | null) => void;
  children?: ReactNode;
}

function AnswerBox<Answer>({
  title,
  text,
  main: [label, mainAnswer],
  other: [otherLabel, otherAnswer, otherHint],
  onAnswer,
  children,
}: AnswerBoxProps<Answer>) {
  return (
    <Dialog open title={title} kind="session-box" onClose={() => onAnswer(null)}>
      <p>{text}</p>
      {children}
      <DialogFoot>
        <Button onClick={() => onAnswer(null)}>Cancel</Button>
        <Button title={otherHint} onClick={() => onAnswer(otherAnswer)}>
          {otherLabel}
        </Button>
        <Button look="main" autoFocus onClick={() => onAnswer(mainAnswer)}>
          {label}
        </Button>
      </DialogFoot>
    </Dialog>
  );
}

function NotRecordingBox({ onAnswer }: Pick<AnswerBoxProps<'start' | 'archive'>, 'onAnswer'>) {
  const [never, setNever] = useState(false);
  return (
    <AnswerBox<'start' | 'archive'>
      title="Not recording"
      text="No session log is running. Start one?"
      main={['Start log', 'start']}
      other={['Mark played (archives scene)', 'archive']}
      onAnswer={(answer) => {
        if (never) warningOfNoLog.turn(false);
        onAnswer(answer);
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

interface LogsProps {
  sessions: SessionSummary[];
  onAnswer: (answer: string | null) => void;
}

function StartBox({ sessions, onAnswer }: LogsProps) {
  const { button, menu } = useMenu('Continue previous', () => [
    ...sessions.slice(0, MENU_LOGS).map((session) => ({
      label: sessionTabLabel(session),
      hint: session.title,
      onClick: () => onAnswer(session.id),
    })),
    'separator',
    {
      label: 'More…',
      onClick: async () => {
        const id = await askForLog(sessions, 'Continue');
        if (id) onAnswer(id);
      },
    },
  ]);
  const cancel = () => onAnswer(null);
  return (
    <Dialog open title="Start recording" kind="session-box" onClose={cancel}>
      <p>Start a new session log, or go on with an earlier one?</p>
      <DialogFoot>
        <Button onClick={cancel}>Cancel</Button>
        <Button title="Goes on with an earlier log" {...button}>
          Continue previous ▾
        </Button>
        {menu}
        <Button look="main" autoFocus onClick={() => onAnswer('new')}>
          New log
        </Button>
      </DialogFoot>
    </Dialog>
  );
}

function LogsBox({ sessions, verb, onAnswer }: LogsProps & { verb: string }) {
  const [search, setSearch] = useState('');
  const words = comparable(search.trim());
  const found = sessions.filter((session) =>
    comparable(`${sessionTabLabel(session)} ${session.title}`).includes(words),
  );
  const cancel = () => onAnswer(null);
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
            <Button onClick={() => onAnswer(session.id)}>{verb}</Button>
          </li>
        ))}
      </ul>
      <DialogFoot>
        <Button onClick={cancel}>Cancel</Button>
      </DialogFoot>
    </Dialog>
  );
}
