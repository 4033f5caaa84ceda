import { useReactFlowStoreApi } from '@xyflow/react';
import { useLayoutEffect, useRef } from 'react';
import { paint, readPalette } from './painter';
import { useCanvasStore } from './useCanvas';

/** The one picture behind the cards, drawn again whenever the view or a card moves. */
export function BoardPaint() {
  const element = useRef<HTMLCanvasElement>(null);
  const flow = useReactFlowStoreApi();
  const canvas = useCanvasStore();

  useLayoutEffect(() => {
    const picture = element.current!;
    const pen = picture.getContext('2d')!;
    const palette = readPalette(picture);
    let frame = 0;

    const draw = () => {
      frame = 0;
      const { transform, width, height } = flow.viewportStore.getState();
      const { nodes, strings, near } = canvas.getState();
      if (!width || !height) return;
      setSize(picture, width, height);
      const view = { x: transform[0], y: transform[1], zoom: transform[2], width, height };
      const isUnfinished = near.follow(view, nodes);
      paint(pen, { nodes, strings, palette, isOnPage: (id) => near.has(id) }, view);
      if (isUnfinished) ask();
    };
    const ask = () => {
      frame ||= requestAnimationFrame(draw);
    };
    const endings = [flow.viewportStore.subscribe(ask), canvas.subscribe(ask)];
    ask();
    return () => {
      for (const end of endings) end();
      cancelAnimationFrame(frame);
    };
  }, [flow, canvas]);

  return <canvas ref={element} className="board-paint" />;
}

function setSize(picture: HTMLCanvasElement, width: number, height: number): void {
  const w = Math.round(width * devicePixelRatio);
  const h = Math.round(height * devicePixelRatio);
  if (picture.width !== w) picture.width = w;
  if (picture.height !== h) picture.height = h;
}
