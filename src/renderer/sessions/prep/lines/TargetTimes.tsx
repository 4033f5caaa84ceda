import { ShortField } from '@renderer/kit';
import type { PrepLineView } from '@shared/sessions/prep';
import { hm, parseHm } from '@shared/sessions/prepTimes';
import { changeLine } from './lineProps';

const accept = (text: string) => {
  const minutes = parseHm(text);
  return minutes === undefined ? null : hm(minutes);
};

/** When a scene is planned to start and end, counted from the start of play. */
export function TargetTimes({ line: { id, targetStart, targetEnd } }: { line: PrepLineView }) {
  return (
    <>
      <ShortField
        className="input num"
        label="Starts at"
        title="Target time: starts at"
        placeholder="0:00"
        value={hm(targetStart)}
        accept={accept}
        onCommit={(text) => changeLine(id, { targetStart: parseHm(text) })}
      />
      <ShortField
        className="input num"
        label="Ends at"
        title="Target time: ends at"
        placeholder="0:30"
        value={hm(targetEnd)}
        accept={accept}
        onCommit={(text) => changeLine(id, { targetEnd: parseHm(text) })}
      />
    </>
  );
}
