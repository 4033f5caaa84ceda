import type { FrameNode as Shown } from './boardNodes';
import { memoNode } from './memoNode';

/** The grip of a frame: the frame itself lies under the strings, where Underlay draws it. */
export const FrameNode = memoNode<Shown>(function FrameNode({ data }) {
  return (
    <div className="frame-grip" title={`${data.name}: drag the frame to move everything in it`} />
  );
});
