import type { LogLineView } from '@shared/sessions/sessionLog';
import { memo, useEffect, useRef, useState } from 'react';
import { LogLine, NoteGap } from './LogLine';
import { LogNoteEditor } from './LogNoteEditor';
import type { Writing, WritingPlace } from './useNoteWriting';

export interface LogRow {
  line: LogLineView;
  /** Stands over the first line of a campaign day. */
  date?: string;
}

interface LogChunkProps {
  rows: LogRow[];
  isFirst: boolean;
  startsInView: boolean;
  writing: Writing | null;
  write: (at: WritingPlace, text?: string) => void;
  keep: (left: Writing, markup?: string) => void;
}

/** How high a line is until it has been drawn, in pixels. */
const LINE_PX = 32;
/** Lines are drawn before they come into view. */
const AHEAD = '1200px 0px';

/** Some lines of a log that follow each other. They are drawn when they first come near the view. */
export const LogChunk = memo(function LogChunk({
  rows,
  isFirst,
  startsInView,
  writing,
  write,
  keep,
}: LogChunkProps) {
  const list = useRef<HTMLOListElement>(null);
  const [isDrawn, setDrawn] = useState(startsInView);
  useEffect(() => {
    if (isDrawn) return;
    const observer = new IntersectionObserver(
      ([entry]) => entry!.isIntersecting && setDrawn(true),
      { root: list.current!.closest('.log-lines'), rootMargin: AHEAD },
    );
    observer.observe(list.current!);
    return () => observer.disconnect();
  }, [isDrawn]);

  if (!isDrawn) return <ol ref={list} style={{ height: rows.length * LINE_PX }} />;
  const editorAt = (at: WritingPlace) =>
    writing?.at === at && (
      <li className="editor">
        <LogNoteEditor
          key={writing.turn}
          text={writing.text}
          onDone={(markup) => keep(writing, markup)}
        />
      </li>
    );
  return (
    <ol ref={list}>
      {isFirst && (editorAt('top') || <NoteGap at="top" write={write} />)}
      {rows.map(({ line, date }) => (
        <LogLine
          key={line.id}
          line={line}
          date={date}
          write={write}
          editor={editorAt(`edit ${line.id}`)}
          below={editorAt(`after ${line.id}`)}
        />
      ))}
    </ol>
  );
});
