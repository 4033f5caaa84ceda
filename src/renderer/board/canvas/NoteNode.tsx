import type { NodeProps } from '@xyflow/react';
import { memo } from 'react';
import type { NoteNode as Shown } from './boardNodes';

export const NoteNode = memo(function NoteNode({ data, selected }: NodeProps<Shown>) {
  const { text, dimmed, hidden } = data;
  const className = [
    'note',
    selected && 'is-selected',
    dimmed && 'is-dimmed',
    hidden && 'is-hidden',
  ];
  return (
    <div className={className.filter(Boolean).join(' ')} title="Right-click for more">
      {text || 'Empty note: type in the panel on the right'}
    </div>
  );
});
