import { useBoard } from '@renderer/store/useBoard';
import { useReactFlowStoreApi } from '@xyflow/react';
import { useLayoutEffect, useRef } from 'react';
import { type CanvasState, useCanvasStore } from '../useCanvas';
import { Painting } from './painting';
import { watchPixels } from './watchPixels';

/** The strings, and the cards that are far away: drawn again when they change and as the view moves. */
export function BoardPaint() {
  const under = useRef<HTMLCanvasElement>(null);
  const over = useRef<HTMLCanvasElement>(null);
  const flow = useReactFlowStoreApi();
  const canvas = useCanvasStore();

  useLayoutEffect(() => {
    let frame = 0;
    const onFrame = () => {
      frame = 0;
      const { transform, width, height } = flow.viewportStore.getState();
      const [x, y, zoom] = transform;
      if (width && height && painting.follow({ x, y, zoom, width, height })) follow();
    };
    const follow = () => {
      frame ||= requestAnimationFrame(onFrame);
    };
    const painting = new Painting(under.current!, over.current!, canvas, follow);
    const onChange = (now: CanvasState, before: CanvasState) => {
      if (PAINTED.some((part) => now[part] !== before[part])) follow();
    };
    const newLook = new MutationObserver(() => {
      painting.changeLook();
      follow();
    });
    newLook.observe(document.documentElement, { attributes: true, attributeFilter: ['data-skin'] });
    const endings = [
      flow.viewportStore.subscribe(follow),
      canvas.subscribe(onChange),
      useBoard.subscribe(({ panel }, before) => panel !== before.panel && follow()),
      watchPixels(follow),
    ];
    follow();
    return () => {
      for (const end of endings) end();
      newLook.disconnect();
      painting.end();
      cancelAnimationFrame(frame);
      // While another screen is shown the page lets go of the cards; they come back as they first came.
      canvas.setState({ arrived: new Set() });
    };
  }, [flow, canvas]);

  return (
    <>
      <canvas ref={under} className="board-paint" />
      <canvas ref={over} className="drag-paint" hidden />
    </>
  );
}

const PAINTED = ['nodes', 'strings', 'dimmed', 'selectedStrings', 'hoveredString'] as const;
