import { keptWith } from '@shared/basics/keptWith';
import { labelName } from '@shared/places/mapLabels';
import { useReactFlowStoreApi } from '@xyflow/react';
import type { CSSProperties } from 'react';
import { useStore } from 'zustand';
import { overlap } from '../boxes';
import { READABLE_ZOOM } from '../paint/nearCards';
import { useCanvas } from '../useCanvas';
import { type BoardNode, nodeBox, type RegionNode as Shown } from './boardNodes';
import { memoNode } from './memoNode';
import { Pin } from './Pin';

const NAMED = 3;
/** How high their names are at full size, and the least that can be read. */
const NAMES_PX = 13;
const READABLE_PX = 9;

/** The names of places that a card or a note lies on. */
const namesCovered = keptWith((nodes: readonly BoardNode[]): ReadonlySet<string> => {
  const papers = nodes.filter(({ type }) => type === 'card' || type === 'note').map(nodeBox);
  const isCovered = (node: BoardNode) => papers.some((paper) => overlap(paper, nodeBox(node)));
  return new Set(
    nodes.filter((node) => node.type === 'region' && isCovered(node)).map(({ id }) => id),
  );
});

/** The name of a place on a map picture, with who is there. */
export const RegionNode = memoNode<Shown>(function RegionNode({ id, data, selected }) {
  const { entity, occupants, colour } = data;
  const isDimmed = useCanvas((s) => s.dimmed.has(id));
  const isLit = useCanvas((s) => s.lit === id);
  const { viewportStore } = useReactFlowStoreApi();
  const isReadable = useStore(
    viewportStore,
    ({ transform: [, , zoom] }) => zoom * NAMES_PX >= READABLE_PX,
  );
  const isFromAfar = useStore(viewportStore, ({ transform: [, , zoom] }) => zoom < READABLE_ZOOM);
  // Cards are painted below the page then, but they lie on the map.
  const isCovered = useCanvas((s) => isFromAfar && namesCovered(s.nodes).has(id));
  const className = [
    'board-region',
    selected && 'is-selected',
    isDimmed && 'is-dimmed',
    isLit && 'is-found',
    isCovered && 'is-covered',
  ];
  const others = occupants.length - NAMED;
  return (
    <>
      <div
        className={className.filter(Boolean).join(' ')}
        style={{ '--tc': colour } as CSSProperties}
        title={`${entity.name}: double-click to open the sheet, right-click for more`}
      >
        {labelName(entity.name)}
        {isReadable && occupants.length > 0 && (
          <span className="occupants" title={`Here now: ${occupants.join(', ')}`}>
            {occupants.slice(0, NAMED).join(' · ')}
            {others > 0 && ` +${others}`}
          </span>
        )}
      </div>
      <Pin isLeft={data.spot} />
    </>
  );
});
