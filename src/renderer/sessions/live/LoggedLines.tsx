import { Button, IconButton, LinkedText, offerBack, useDraft } from '@renderer/kit';
import { act } from '@renderer/store/useWindow';
import { dayOfMinutes, formatClock, formatDayName, timeText } from '@shared/calendar/clock';
import { withoutMarks } from '@shared/sessions/logMarkup';
import { logLineText } from '@shared/sessions/logTexts';
import type { LogView } from '@shared/sessions/sessionLog';
import { Archive, Pencil } from 'lucide-react';
import { Fragment, useState } from 'react';
import { LogSign } from '../log/LogSign';

/** So many lines are drawn at first, and so many more at a time. */
const LINES_SHOWN = 60;

/** What was logged this session, the latest first. */
export function LoggedLines({ lines }: { lines: readonly LogView[] }) {
  const [most, setMost] = useState(LINES_SHOWN);
  const shown = lines.slice(0, most);
  return (
    <ol className="lines fades-below" aria-label="Logged this session">
      {lines.length === 0 && <li className="muted">Nothing logged yet.</li>}
      {shown.map((line, at) => {
        const day = dayOfMinutes(line.atMin);
        const before = shown[at - 1];
        const isNewDay = before && dayOfMinutes(before.atMin) !== day;
        return (
          <Fragment key={line.id}>
            {isNewDay && <li className="log-day">{formatDayName(day)}</li>}
            <Line line={line} />
          </Fragment>
        );
      })}
      {lines.length > most && (
        <li>
          <Button look="link" onClick={() => setMost(most + LINES_SHOWN)}>
            Earlier lines
          </Button>
        </li>
      )}
    </ol>
  );
}

function Line({ line }: { line: LogView }) {
  const { id, atMin, kind, minutesTaken } = line;
  const [isEditing, setEditing] = useState(false);
  if (isEditing) return <LineEditor line={line} onClose={() => setEditing(false)} />;
  return (
    <li className="log-line pointable">
      <time title={formatClock(atMin)}>{timeText(atMin)}</time>
      <LogSign kind={kind} />
      <p>
        <LinkedText text={withoutMarks(logLineText(line))} />
        {minutesTaken > 0 && kind !== 'time' && <span> (+{tookText(minutesTaken)})</span>}
      </p>
      <span className="line-tools when-pointed">
        <IconButton icon={Pencil} label="Edit entry" onClick={() => setEditing(true)} />
        <IconButton
          icon={Archive}
          label="Remove entry"
          title="Put away (restore any time)"
          onClick={() => void act('log:setStatus', { id, status: 'defunct' })}
        />
      </span>
    </li>
  );
}

/** "45 min", "1.5 h" */
const tookText = (minutes: number): string =>
  minutes < 60 ? `${minutes} min` : `${Math.round(minutes / 6) / 10} h`;

/** Stored however it is left, but for Esc. */
function LineEditor({ line, onClose }: { line: LogView; onClose: () => void }) {
  const store = (text: string) => act('log:update', { id: line.id, patch: { text } });
  const draft = useDraft({
    value: line.text,
    onCommit: async (text) => {
      const stored = await store(text);
      if (stored !== undefined) onClose();
      return stored;
    },
  });
  const leave = () => (draft.isChanged ? draft.commit() : onClose());
  const putBack = () => {
    const written = draft.text.trim();
    draft.revert();
    onClose();
    if (written && draft.isChanged) offerBack(written, store);
  };
  return (
    <li className="line-editor">
      <textarea
        data-nothing-lost
        className="area wraps"
        aria-label="Log text"
        autoFocus
        maxLength={20_000}
        value={draft.text}
        onChange={({ target }) => draft.type(target.value)}
        onBlur={leave}
        onKeyDown={(event) => {
          if (event.key === 'Escape') putBack();
          else if (event.key === 'Enter' && (event.ctrlKey || event.metaKey)) leave();
          else return;
          event.preventDefault();
          event.stopPropagation();
        }}
      />
      <Button onClick={leave}>Save</Button>
    </li>
  );
}
