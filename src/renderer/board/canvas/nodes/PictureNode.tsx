import { Icon } from '@renderer/kit';
import { Lock } from 'lucide-react';
import type { PictureNode as Shown } from './boardNodes';
import { memoNode } from './memoNode';
import { ResizeGrips } from './ResizeGrips';

/** The grip of a picture: the picture itself lies under the strings, where Underlay draws it. */
export const PictureNode = memoNode<Shown>(function PictureNode({
  id,
  data,
  selected,
  width,
  height,
}) {
  const { name, locked } = data;
  return (
    <>
      <div
        className={selected ? 'board-image is-selected' : 'board-image'}
        title={`${name}${locked ? ' (locked)' : ''}: right-click for more`}
      >
        {selected && locked && <Icon icon={Lock} className="picture-lock" />}
      </div>
      {selected && !locked && (
        <ResizeGrips of={{ id, width, height }} minWidth={80} minHeight={60} keepsShape />
      )}
    </>
  );
});
