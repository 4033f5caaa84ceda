import { useBoard } from '@renderer/shell/useBoard';
import { useReactFlowStoreApi } from '@xyflow/react';
import { useLayoutEffect, useRef } from 'react';
import { type CanvasState, useCanvasStore } from '../useCanvas';
import { arrive, type View } from './nearCards';
import { paint } from './painter';
import { type Palette, readPalette } from './palette';

/** While the view moves, the picture reaches this far beyond it and is taken along. */
const MARGIN = 256;

/** The one picture behind the cards, drawn again when a card moves and when the view leaves it. */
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
    /** What the picture shows, and how far beyond. */
    let painted: (View & { margin: number }) | null = null;
    let isStale = true;
    let last: View | null = null;

    const onFrame = () => {
      frame = 0;
      const { transform, width, height } = flow.viewportStore.getState();
      if (!width || !height) return;
      const view = { x: transform[0], y: transform[1], zoom: transform[2], width, height };
      const { near, nodes, arrived } = canvas.getState();
      const isUnfinished = near.follow(view, nodes);
      const isResting = !isStale && isSame(view, last);
      last = view;
      if (isStale || !painted || !reaches(painted, view)) {
        // What changes with every frame anyway, by a drag or a zoom, is drawn no further than it is seen.
        const margin = !isStale && painted?.zoom === view.zoom ? MARGIN : 0;
        draw(view, margin);
        painted = { ...view, margin };
        isStale = false;
      }
      picture.style.transform = `translate(${view.x - painted.x}px, ${view.y - painted.y}px)`;
      const next = arrive(view, nodes, arrived, isResting);
      if (next && next !== arrived) canvas.setState({ arrived: next });
      if (isUnfinished || next) frame ||= requestAnimationFrame(onFrame);
    };
    const draw = (view: View, margin: number) => {
      palette ??= readPalette(picture);
      setSize(picture, { width: view.width + 2 * MARGIN, height: view.height + 2 * MARGIN });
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
      paint(pen, scene, view, { offset: MARGIN, margin });
    };
    const follow = () => {
      frame ||= requestAnimationFrame(onFrame);
    };
    const ask = () => {
      isStale = true;
      follow();
    };

    const newLook = new MutationObserver(() => {
      palette = null;
      ask();
    });
    newLook.observe(document.documentElement, { attributes: true, attributeFilter: ['data-skin'] });
    const endings = [
      flow.viewportStore.subscribe(follow),
      canvas.subscribe((now, before) => isRepainted(now, before) && ask()),
    ];
    document.fonts.addEventListener('loadingdone', ask);
    ask();
    return () => {
      for (const end of endings) end();
      document.fonts.removeEventListener('loadingdone', ask);
      newLook.disconnect();
      cancelAnimationFrame(frame);
      // While another screen is shown the page lets go of the cards; they come back as they first came.
      canvas.setState({ arrived: new Set() });
    };
  }, [flow, canvas, isLinksMode]);

  return <canvas ref={element} className="board-paint" />;
}

type Size = Pick<View, 'width' | 'height'>;

const PAINTED = ['nodes', 'strings', 'dimmed', 'selectedStrings', 'hoveredString'] as const;

const isRepainted = (now: CanvasState, before: CanvasState): boolean =>
  PAINTED.some((part) => now[part] !== before[part]);

const isSame = (a: View, b: View | null): boolean =>
  a.x === b?.x && a.y === b.y && a.zoom === b.zoom;

/** Whether a picture that was made for one view still fills another. */
const reaches = (painted: View & { margin: number }, view: View): boolean =>
  painted.zoom === view.zoom &&
  painted.width === view.width &&
  painted.height === view.height &&
  Math.abs(painted.x - view.x) <= painted.margin &&
  Math.abs(painted.y - view.y) <= painted.margin;

function setSize(picture: HTMLCanvasElement, { width, height }: Size): void {
  const w = Math.round(width * devicePixelRatio);
  const h = Math.round(height * devicePixelRatio);
  if (picture.width !== w) picture.width = w;
  if (picture.height !== h) picture.height = h;
  picture.style.width = `${width}px`;
  picture.style.height = `${height}px`;
}
