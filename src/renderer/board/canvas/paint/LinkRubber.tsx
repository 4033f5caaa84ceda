import { useReactFlow } from '@xyflow/react';
import { useEffect, useRef } from 'react';
import { middleOf } from '../boxes';
import { nodeBox } from '../nodes/boardNodes';
import { useCanvas, useCanvasStore } from '../useCanvas';

/** The line from a card to the pointer while a link is drawn. */
export function LinkRubber() {
  const linking = useCanvas((s) => s.linking);
  return linking && <Rubber key={linking.fromNodeId} from={linking.fromNodeId} />;
}

function Rubber({ from }: { from: string }) {
  const svg = useRef<SVGSVGElement>(null);
  const line = useRef<SVGLineElement>(null);
  const canvas = useCanvasStore();
  const { flowToScreenPosition } = useReactFlow();

  useEffect(() => {
    const follow = ({ clientX, clientY }: PointerEvent) => {
      const node = canvas.getState().nodes.find(({ id }) => id === from);
      if (!node) return;
      const home = svg.current!.getBoundingClientRect();
      const start = flowToScreenPosition(middleOf(nodeBox(node)));
      const ends = {
        x1: start.x - home.x,
        y1: start.y - home.y,
        x2: clientX - home.x,
        y2: clientY - home.y,
      };
      for (const [name, value] of Object.entries(ends))
        line.current!.setAttribute(name, `${value}`);
    };
    window.addEventListener('pointermove', follow);
    return () => window.removeEventListener('pointermove', follow);
  }, [canvas, from, flowToScreenPosition]);

  return (
    <svg ref={svg} className="link-rubber" aria-hidden="true">
      <line ref={line} />
    </svg>
  );
}
