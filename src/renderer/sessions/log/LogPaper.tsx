import { dayOfMinutes, formatDayName } from '@shared/calendar/clock';
import type { LogLineView } from '@shared/sessions/sessionLog';
import { useMemo, useRef } from 'react';
import { LogChunk, type LogRow } from './LogChunk';
import { LogNoteEditor } from './LogNoteEditor';
import { useLineDrag } from './useLineDrag';
import { useNoteWriting } from './useNoteWriting';
import { useStayAtEnd } from './useStayAtEnd';

/** So many lines are drawn together, once they come near the view. */
const CHUNK = 12;

interface LogPaperProps {
  sessionId: string;
  isRunning: boolean;
  lines: readonly LogLineView[];
  /** Whether lines that were put away show. */
  gone: boolean;
}

/** The lines of one log, from first to last, to write between. */
export function LogPaper({ sessionId, isRunning, lines, gone }: LogPaperProps) {
  const scroller = useRef<HTMLDivElement>(null);
  const { writing, write, keep } = useNoteWriting(sessionId, lines);
  const drag = useLineDrag();
  useStayAtEnd(scroller, isRunning);
  const chunks = useMemo(() => chunksOf(rowsOf(lines, gone)), [lines, gone]);
  const isAtEnd = writing?.at === 'end';
  return (
    <>
      <div ref={scroller} className="log-lines" {...drag}>
        <div>
          {chunks.map((rows, at) => (
            <LogChunk
              // biome-ignore lint/suspicious/noArrayIndexKey: a chunk is a place; its lines have ids
              key={at}
              rows={rows}
              isFirst={at === 0}
              startsInView={isRunning ? at >= chunks.length - 2 : at < 2}
              writing={writing}
              write={write}
              keep={keep}
            />
          ))}
          {isAtEnd && (
            <LogNoteEditor
              key={writing.turn}
              text={writing.text}
              onDone={(markup) => keep(writing, markup)}
            />
          )}
        </div>
      </div>
      {!isAtEnd && (
        <button type="button" className="add-end" onClick={() => write('end')}>
          Add a note at the end…
        </button>
      )}
    </>
  );
}

/** The lines that show. The first of each campaign day stands under its date. */
function rowsOf(lines: readonly LogLineView[], gone: boolean): LogRow[] {
  let day: number | undefined;
  return lines
    .filter((line) => gone || !line.removed)
    .map((line) => {
      const lineDay = dayOfMinutes(line.atMin);
      if (line.removed || lineDay === day) return { line };
      day = lineDay;
      return { line, date: formatDayName(day) };
    });
}

function chunksOf(rows: LogRow[]): LogRow[][] {
  const chunks: LogRow[][] = [];
  for (let at = 0; at < rows.length; at += CHUNK) chunks.push(rows.slice(at, at + CHUNK));
  return chunks;
}
