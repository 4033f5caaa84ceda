import { InlineField } from '@renderer/kit';
import { useBoard } from '@renderer/store/useBoard';
import { changeLine, type LineProps } from './lineProps';
import { PrepLine } from './PrepLine';

export function ThreadLine(props: LineProps) {
  const { id, body } = props.line;
  const tick = (done: boolean) => void useBoard.getState().act('prepItem:done', { id, done });
  return (
    <PrepLine {...props} tick={{ word: 'Followed up', set: tick }}>
      <InlineField
        id={`${id}-body`}
        className="reads"
        label={`Thread ${props.at + 1}`}
        multiline
        rows={1}
        maxLength={10_000}
        placeholder="The party promised to investigate the abandoned mine."
        value={body}
        onCommit={(body) => changeLine(id, { body })}
      />
    </PrepLine>
  );
}
