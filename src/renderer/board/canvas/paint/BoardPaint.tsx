import { useBoard } from '@renderer/shell/useBoard';
import { useReactFlowStoreApi } from '@xyflow/react';
import { useLayoutEffect, useRef } from 'react';
import { useCanvasStore } from '../useCanvas';
import { paint, readPalette } from './painter';

/** The one picture behind the cards, drawn again whenever the view or a card moves. */
export function BoardPaint() {
  const element = useRef<HTMLCanvasElement>(null);
  const flow = useReactFlowStoreApi();
  const canvas = useCanvasStore();
  const isLinksMode = useBoard((s) => s.panel === 'connections');

  useLayoutEffect(() => {
    const picture = element.current!;
    const pen = picture.getContext('2d')!;
    let palette = readPalette(picture);
    let frame = 0;

    const draw = () => {
      frame = 0;
      const { transform, width, height } = flow.viewportStore.getState();
      if (!width || !height) return;
      const { nodes, strings, near, hanging, selectedStrings, hoveredString } = canvas.getState();
      const view = { x: transform[0], y: transform[1], zoom: transform[2], width, height };
      const isUnfinished = near.follow(view, nodes);
      setSize(picture, width, height);
      const scene = {
        nodes,
        strings: hanging.of(strings, nodes),
        selected: selectedStrings,
        hovered: hoveredString,
        isLinksMode,
        isOnPage: (id: string) => near.has(id),
        palette,
      };
      paint(pen, scene, view);
      if (isUnfinished) ask();
    };
    const ask = () => {
      frame ||= requestAnimationFrame(draw);
    };
    const newLook = new MutationObserver(() => {
      palette = readPalette(picture);
      ask();
    });
    newLook.observe(document.documentElement, { attributes: true, attributeFilter: ['data-skin'] });
    void document.fonts.ready.then(ask);
    const endings = [flow.viewportStore.subscribe(ask), canvas.subscribe(ask)];
    ask();
    return () => {
      for (const end of endings) end();
      newLook.disconnect();
      cancelAnimationFrame(frame);
    };
  }, [flow, canvas, isLinksMode]);

  return <canvas ref={element} className="board-paint" />;
}

function setSize(picture: HTMLCanvasElement, width: number, height: number): void {
  const w = Math.round(width * devicePixelRatio);
  const h = Math.round(height * devicePixelRatio);
  if (picture.width !== w) picture.width = w;
  if (picture.height !== h) picture.height = h;
}
