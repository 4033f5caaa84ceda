import { useHasContent } from '../paint/useHasContent';
import { useCanvas } from '../useCanvas';
import type { NoteNode as Shown } from './boardNodes';
import { memoNode } from './memoNode';
import { ResizeGrips } from './ResizeGrips';

export const NoteNode = memoNode<Shown>(function NoteNode({ id, data, selected, width, height }) {
  const { text, hidden } = data;
  const isDimmed = useCanvas((s) => s.dimmed.has(id));
  const look = [selected && 'is-selected', isDimmed && 'is-dimmed', hidden && 'is-hidden'];
  return (
    <>
      {useHasContent(id) && (
        <div className={['note', ...look].filter(Boolean).join(' ')} title="Right-click for more">
          {text || 'Empty note: type in the panel on the right'}
        </div>
      )}
      {selected && <ResizeGrips of={{ id, width, height }} minWidth={90} minHeight={40} />}
    </>
  );
});
