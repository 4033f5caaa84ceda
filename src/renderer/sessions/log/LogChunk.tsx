import { useAnswer, useLastAnswer } from '@renderer/store/useAnswer';
import { useDates } from '@renderer/store/useDates';
import { dayOfMinutes, formatDayName } from '@shared/calendar/clock';
import type { LogPageView } from '@shared/sessions/sessionLog';
import { memo, useEffect, useMemo, useRef, useState } from 'react';
import { LogLine, NoteGap } from './LogLine';
import { LogNoteEditor } from './LogNoteEditor';
import type { Writing, WritingPlace } from './useNoteWriting';

interface LogChunkProps {
  sessionId: string;
  /** The place of its first line. */
  from: number;
  count: number;
  /** Whether lines that were put away show. */
  gone: boolean;
  startsInView: boolean;
  writing: Writing | null;
  write: (at: WritingPlace, text?: string) => void;
  keep: (left: Writing, markup?: string) => void;
}

/** How high a line is until it has been drawn, in pixels. */
const LINE_PX = 32;
/** Lines are drawn before they come into view. */
const AHEAD = '1200px 0px';

/**
 * Some lines of a log that follow each other. They are asked for and drawn only while they are near the
 * view: what a new line costs doesn't grow with the log.
 */
export const LogChunk = memo(function LogChunk({ count, startsInView, ...lines }: LogChunkProps) {
  const list = useRef<HTMLOListElement>(null);
  const [isNear, setNear] = useState(startsInView);
  const heightPx = useRef(count * LINE_PX);
  useEffect(() => {
    const observer = new IntersectionObserver(
      ([entry]) => {
        const { isIntersecting } = entry!;
        const isWrittenIn = list.current!.querySelector('.note-edit') !== null;
        if (!isIntersecting) heightPx.current = list.current!.offsetHeight;
        setNear(isIntersecting || isWrittenIn);
      },
      { root: list.current!.closest('.log-lines'), rootMargin: AHEAD },
    );
    observer.observe(list.current!);
    return () => observer.disconnect();
  }, []);
  return (
    <ol ref={list} style={isNear ? undefined : { height: heightPx.current }}>
      {isNear && <Lines {...lines} heightPx={heightPx.current} />}
    </ol>
  );
});

interface LinesProps extends Omit<LogChunkProps, 'count' | 'startsInView'> {
  /** What they are thought to take until they are there. */
  heightPx: number;
}

function Lines({ sessionId, from, gone, writing, write, keep, heightPx }: LinesProps) {
  const page = useLastAnswer(useAnswer('log:lines', { sessionId, from, gone }));
  const calendar = useDates();
  // biome-ignore lint/correctness/useExhaustiveDependencies: the calendar names the days
  const dates = useMemo(() => page && datesOf(page), [page, calendar]);
  if (!page) return <li style={{ height: heightPx }} />;
  const editorAt = (at: WritingPlace) =>
    writing?.at === at && (
      <li className="editor" data-edits={at}>
        <LogNoteEditor
          key={writing.turn}
          text={writing.text}
          onDone={(markup) => keep(writing, markup)}
        />
      </li>
    );
  return (
    <>
      {from === 0 && (editorAt('top') || <NoteGap at="top" write={write} />)}
      {page.lines.map((line) => (
        <LogLine
          key={line.id}
          line={line}
          date={dates!.get(line.id)}
          write={write}
          editor={editorAt(`edit ${line.id}`)}
          below={editorAt(`after ${line.id}`)}
        />
      ))}
    </>
  );
}

/** What stands over the first line of each campaign day, by the line's id. */
function datesOf({ lines, beforeMin }: LogPageView): Map<string, string> {
  let day = beforeMin === null ? undefined : dayOfMinutes(beforeMin);
  const dates = new Map<string, string>();
  for (const { id, atMin, removed } of lines) {
    const lineDay = dayOfMinutes(atMin);
    if (removed || lineDay === day) continue;
    day = lineDay;
    dates.set(id, formatDayName(day));
  }
  return dates;
}
