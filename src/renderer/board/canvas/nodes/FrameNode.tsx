import type { NodeProps } from '@xyflow/react';
import { memo } from 'react';
import type { FrameNode as Shown } from './boardNodes';

/** The grip of a frame: the frame itself lies under the strings, where Underlay draws it. */
export const FrameNode = memo(function FrameNode({ data }: NodeProps<Shown>) {
  return (
    <div className="frame-grip" title={`${data.name}: drag the frame to move everything in it`} />
  );
});
