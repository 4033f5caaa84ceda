import { LOG_PAGE } from '@shared/sessions/sessionLog';
import { useRef } from 'react';
import { LogChunk } from './LogChunk';
import { LogNoteEditor } from './LogNoteEditor';
import { useLineDrag } from './useLineDrag';
import { useNoteWriting } from './useNoteWriting';
import { useStayAtEnd } from './useStayAtEnd';

interface LogPaperProps {
  sessionId: string;
  isRunning: boolean;
  /** How many lines show. */
  count: number;
  /** Whether lines that were put away show. */
  gone: boolean;
}

/** The lines of one log, from first to last, to write between. */
export function LogPaper({ sessionId, isRunning, count, gone }: LogPaperProps) {
  const scroller = useRef<HTMLDivElement>(null);
  const { writing, write, keep } = useNoteWriting(sessionId, scroller);
  const drag = useLineDrag();
  useStayAtEnd(scroller, isRunning);
  const chunks = Math.max(1, Math.ceil(count / LOG_PAGE));
  const isAtEnd = writing?.at === 'end';
  return (
    <>
      <div ref={scroller} className="log-lines" {...drag}>
        <div>
          {Array.from({ length: chunks }, (_, at) => (
            <LogChunk
              // biome-ignore lint/suspicious/noArrayIndexKey: a chunk is a place; its lines have ids
              key={at}
              sessionId={sessionId}
              from={at * LOG_PAGE}
              count={Math.min(LOG_PAGE, count - at * LOG_PAGE)}
              gone={gone}
              startsInView={isRunning ? at >= chunks - 2 : at === 0}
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
