import { useBoard } from '@renderer/shell/useBoard';
import { useReactFlowStoreApi } from '@xyflow/react';
import { useLayoutEffect, useRef } from 'react';
import type { Box } from '../boxes';
import { type CanvasState, useCanvasStore } from '../useCanvas';
import { forgetTextWidths } from './farCards';
import { arrive, READABLE_ZOOM, type View } from './nearCards';
import { paint } from './painter';
import { type Palette, readPalette } from './palette';

/** While the view moves, the picture reaches this far ahead of it and is taken along. */
const AHEAD = 256;
/** To the sides, and behind it. */
const ASIDE = 32;

/** What the picture shows: a view, and the room around it that was drawn. */
interface Painted {
  view: View;
  room: Box;
}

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
    let painted: Painted | null = null;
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
      picture.toggleAttribute('data-readable', view.zoom >= READABLE_ZOOM);
      if (isStale || !painted || !fills(painted, view)) {
        // What changes with every frame anyway, by a drag or a zoom, is drawn no further than it is seen.
        const room = roomFor(view, isStale ? null : last);
        draw(view, room);
        painted = { view, room };
        isStale = false;
      }
      last = view;
      const { x, y } = painted.view;
      picture.style.transform = `translate(${view.x - x}px, ${view.y - y}px)`;
      const next = arrive(view, nodes, arrived, isResting);
      if (next && next !== arrived) canvas.setState({ arrived: next });
      if (isUnfinished || next) frame ||= requestAnimationFrame(onFrame);
    };
    const draw = (view: View, room: Box) => {
      palette ??= readPalette(picture);
      setSize(picture, { width: view.width + 2 * AHEAD, height: view.height + 2 * AHEAD });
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
      paint(pen, scene, view, room, AHEAD);
    };
    const follow = () => {
      frame ||= requestAnimationFrame(onFrame);
    };
    const ask = () => {
      isStale = true;
      follow();
    };

    const onNewFaces = () => {
      forgetTextWidths();
      ask();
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
    document.fonts.addEventListener('loadingdone', onNewFaces);
    ask();
    return () => {
      for (const end of endings) end();
      document.fonts.removeEventListener('loadingdone', onNewFaces);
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

/** The part to draw for a view that came from another: further on the sides it moves towards. */
function roomFor({ x, y, zoom, width, height }: View, last: View | null): Box {
  if (zoom !== last?.zoom) return { x: 0, y: 0, w: width, h: height };
  const [dx, dy] = [x - last.x, y - last.y];
  const further = (way: number) =>
    ASIDE + (AHEAD - ASIDE) * Math.max(0, way / Math.max(Math.abs(dx), Math.abs(dy), 1));
  const [left, top] = [further(dx), further(dy)];
  return { x: -left, y: -top, w: width + left + further(-dx), h: height + top + further(-dy) };
}

/** Whether a picture that was made for one view still fills another. */
function fills({ view: { x, y, zoom, width, height }, room }: Painted, view: View): boolean {
  const [left, top] = [x - view.x, y - view.y];
  return (
    zoom === view.zoom &&
    width === view.width &&
    height === view.height &&
    left >= room.x &&
    top >= room.y &&
    left + width <= room.x + room.w &&
    top + height <= room.y + room.h
  );
}

function setSize(picture: HTMLCanvasElement, { width, height }: Size): void {
  const w = Math.round(width * devicePixelRatio);
  const h = Math.round(height * devicePixelRatio);
  if (picture.width !== w) picture.width = w;
  if (picture.height !== h) picture.height = h;
  picture.style.width = `${width}px`;
  picture.style.height = `${height}px`;
}
