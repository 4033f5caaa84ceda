import type { Node, NodeProps } from '@xyflow/react';
import { type ComponentType, memo } from 'react';

/** While a node is dragged it is told where it is, for every frame; what it shows stays the same. */
export const memoNode = <Shown extends Node>(component: ComponentType<NodeProps<Shown>>) =>
  memo(
    component,
    (before, now) =>
      before.id === now.id &&
      before.data === now.data &&
      before.selected === now.selected &&
      before.width === now.width &&
      before.height === now.height,
  );
