import { useAnswer } from '@renderer/store/useAnswer';
import { counted } from '@shared/basics/counted';
import { sessionLabel } from '@shared/calendar/playDate';
import type { NoteHeading } from '@shared/notes/noteLines';
import { type ReactNode, useState } from 'react';
import type { OpenNote } from '../notesPlace';
import { HeadingsToggle, NoteHeadings } from './NoteHeadings';
import { isSame } from './openNotes';
import { openNote, useOpenNotes } from './useOpenNotes';

const MASTER: OpenNote = { kind: 'master', id: '' };
const BETWEEN: OpenNote = { kind: 'between', id: '' };

/** All notes in one, those between sessions, and those of every evening. */
export function LogRows() {
  const logs = useAnswer('notes:logs');
  const outline = useAnswer('notes:outline');
  if (!logs) return null;
  const { wordsBetween, sessions } = logs;
  return (
    <>
      <h3 className="caps">Pinned</h3>
      <ul className="log-rows">
        <LogRow note={MASTER} title="Master notes" beside="all in one" />
        <LogRow
          note={BETWEEN}
          title="Between sessions"
          beside={wordsBetween > 0 ? counted(wordsBetween, 'word') : 'empty'}
          headings={outline?.headings.between}
        />
      </ul>
      {sessions.length > 0 && <h3 className="caps">Sessions</h3>}
      <ul className="log-rows">
        {sessions.map(({ id, number, title, playDate, isRunning, words }) => (
          <LogRow
            key={id}
            note={{ kind: 'session', id }}
            title={title ? `Session ${number} · ${title}` : `Session ${number}`}
            hint={sessionLabel(number, title, playDate)}
            beside={isRunning ? 'running now' : words > 0 ? counted(words, 'word') : 'no notes'}
            headings={outline?.headings[id]}
          />
        ))}
      </ul>
    </>
  );
}

interface LogRowProps {
  note: OpenNote;
  title: string;
  hint?: string;
  beside: ReactNode;
  headings?: readonly NoteHeading[];
}

function LogRow({ note, title, hint, beside, headings = [] }: LogRowProps) {
  const { shown } = useOpenNotes();
  const [isOpen, setOpen] = useState(false);
  return (
    <li>
      {headings.length > 0 && (
        <HeadingsToggle title={title} isOpen={isOpen} onClick={() => setOpen(!isOpen)} />
      )}
      <button
        type="button"
        className="tree-row"
        title={hint}
        aria-current={isSame(shown, note) || undefined}
        onClick={() => openNote(note)}
        onAuxClick={({ button }) => {
          if (button === 1) openNote(note, { isNewTab: true });
        }}
      >
        <b>{title}</b>
        <small>{beside}</small>
      </button>
      {isOpen && <NoteHeadings note={note} headings={headings} />}
    </li>
  );
}
