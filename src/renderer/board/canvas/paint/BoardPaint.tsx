import { useBoard } from '@renderer/shell/useBoard';
import { useReactFlowStoreApi } from '@xyflow/react';
import { useLayoutEffect, useRef } from 'react';
import { type CanvasState, useCanvasStore } from '../useCanvas';
import { arrive, type View } from './nearCards';
import { type Palette, paint, readPalette } from './painter';

/** The one picture behind the cards, drawn again whenever the view or a card moves. */
export function BoardPaint() {
  const element = useRef<HTMLCanvasElement>(null);
  const flow = useReactFlowStoreApi();
  const canvas = useCanvasStore();
  const isLinksMode = useBoard((s) => s.panel === 'connections');

  useLayoutEffect(() => {
    const picture = element.current!;
    const pen = picture.getContext('2d')!;
    let palette: Palette | null = null;
    let frame = 0;
    let isStale = true;

    const onFrame = () => {
      frame = 0;
      const { transform, width, height } = flow.viewportStore.getState();
      if (!width || !height) return;
      const view = { x: transform[0], y: transform[1], zoom: transform[2], width, height };
      const { near, nodes, arrived } = canvas.getState();
      if (near.follow(view, nodes)) askAgain();
      if (isStale) draw(view);
      isStale = false;
      const next = arrive(view, nodes, arrived);
      if (next === arrived) return;
      canvas.setState({ arrived: next });
      frame ||= requestAnimationFrame(onFrame);
    };
    const draw = (view: View) => {
      palette ??= readPalette(picture);
      setSize(picture, view);
      const shown = canvas.getState();
      const { nodes, strings, near, hanging, dimmed, matches } = shown;
      const scene = {
        nodes,
        strings: hanging.tie(strings, nodes),
        hanging,
        dimmed,
        matches,
        selected: shown.selectedStrings,
        hovered: shown.hoveredString,
        isLinksMode,
        isOnPage: (id: string) => near.has(id),
        palette,
      };
      paint(pen, scene, view);
    };
    const ask = () => {
      isStale = true;
      frame ||= requestAnimationFrame(onFrame);
    };
    // What came near in this frame is drawn by the page from the next one on.
    const askAgain = () => requestAnimationFrame(ask);

    const newLook = new MutationObserver(() => {
      palette = null;
      ask();
    });
    newLook.observe(document.documentElement, { attributes: true, attributeFilter: ['data-skin'] });
    const endings = [
      flow.viewportStore.subscribe(ask),
      canvas.subscribe((now, before) => isRepainted(now, before) && ask()),
    ];
    document.fonts.addEventListener('loadingdone', ask);
    ask();
    return () => {
      for (const end of endings) end();
      document.fonts.removeEventListener('loadingdone', ask);
      newLook.disconnect();
      cancelAnimationFrame(frame);
    };
  }, [flow, canvas, isLinksMode]);

  return <canvas ref={element} className="board-paint" />;
}

const PAINTED = ['nodes', 'strings', 'dimmed', 'selectedStrings', 'hoveredString'] as const;

const isRepainted = (now: CanvasState, before: CanvasState): boolean =>
  PAINTED.some((part) => now[part] !== before[part]);

function setSize(picture: HTMLCanvasElement, { width, height }: View): void {
  const w = Math.round(width * devicePixelRatio);
  const h = Math.round(height * devicePixelRatio);
  if (picture.width !== w) picture.width = w;
  if (picture.height !== h) picture.height = h;
}
