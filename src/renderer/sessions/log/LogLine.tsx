import { Button, IconButton, LinkedText } from '@renderer/kit';
import { act } from '@renderer/store/useWindow';
import { withoutMarks } from '@shared/sessions/logMarkup';
import { logLineText, logTimeText } from '@shared/sessions/logTexts';
import type { LogLineView } from '@shared/sessions/sessionLog';
import { Archive, GripVertical, Pencil } from 'lucide-react';
import { memo, type ReactNode } from 'react';
import { LogSign } from './LogSign';
import { MarkupText } from './MarkupText';
import { moveByKey, startLineDrag } from './useLineDrag';
import type { WritingPlace } from './useNoteWriting';

type Write = (at: WritingPlace, text?: string) => void;

interface LogLineProps {
  line: LogLineView;
  date?: string;
  write: Write;
  /** Stands in place of the line while it is edited. */
  editor: ReactNode;
  /** A new note that is written after the line. */
  below: ReactNode;
}

/** One line of a log, and the gap after it in which a note can be added. */
export const LogLine = memo(function LogLine({ line, date, write, editor, below }: LogLineProps) {
  return (
    <>
      {date && <li className="log-day">{date}</li>}
      {editor || <ReadLine line={line} write={write} />}
      {below || <NoteGap at={`after ${line.id}`} write={write} />}
    </>
  );
});

function ReadLine({ line, write }: { line: LogLineView; write: Write }) {
  const { id, text, removed, mine, kind, atMin } = line;
  const edit = () => write(`edit ${id}`, text);
  if (mine && !removed) {
    return (
      <li className="log-own" data-line={id} onDoubleClick={edit}>
        <div>
          <MarkupText text={text} />
        </div>
        <LineTools id={id} onEdit={edit} />
      </li>
    );
  }
  const look = removed ? 'log-fact gone' : kind === 'scene' ? 'log-fact strong' : 'log-fact';
  return (
    <li className={look} data-line={id}>
      <time>{logTimeText(atMin)}</time>
      <LogSign kind={kind} />
      {removed ? (
        <p>
          <s>{withoutMarks(logLineText(line))}</s>
          <Button look="link" title="Bring this line back" onClick={() => setStatus(id, 'active')}>
            ↺ Bring back
          </Button>
        </p>
      ) : (
        <>
          <p>
            <LinkedText text={withoutMarks(logLineText(line))} />
          </p>
          <LineTools id={id} onEdit={edit} />
        </>
      )}
    </li>
  );
}

function LineTools({ id, onEdit }: { id: string; onEdit: () => void }) {
  return (
    <span className="line-tools">
      <IconButton icon={Pencil} label="Edit" onClick={onEdit} />
      <IconButton
        icon={GripVertical}
        label="Move"
        title="Drag to move (by key: ↑ and ↓)"
        draggable
        onDragStart={(event) => startLineDrag(event, id)}
        onKeyDown={(event) => moveByKey(event, id)}
      />
      <IconButton
        icon={Archive}
        label="Put away"
        title="Put away (restore any time)"
        onClick={() => setStatus(id, 'defunct')}
      />
    </span>
  );
}

const setStatus = (id: string, status: 'active' | 'defunct') =>
  void act('log:setStatus', { id, status });

export function NoteGap({ at, write }: { at: WritingPlace; write: Write }) {
  return (
    <li className="gap">
      <button
        type="button"
        title="Add a note here"
        aria-label="Add a note here"
        onClick={() => write(at)}
      >
        <span>+</span>
      </button>
    </li>
  );
}
