import { motionMs } from '@renderer/kit';
import { phoneLayout } from '@renderer/store/phoneLayout';
import { readStored, removePref, writeStored } from '@renderer/store/preferences/storage';
import type { Point } from '@shared/places/polygon';
import { createStore } from 'zustand';
import {
  fillView,
  fitView,
  type KeptView,
  keptView,
  type Size,
  type Transform,
  viewAgain,
  viewWith,
  zoomAbout,
} from './transform';

interface CameraState extends Transform {
  /** The scale at which the whole picture fits. */
  fitScale: number;
  frame: Size;
}

/** After the last change of a view, this long until it is stored. */
const STORED_AFTER_MS = 300;
const GLIDE_MS = 280;
/** What is nearer to the frame's edge is hardly in sight. */
const EDGE_PX = 60;
const NOTHING: Size = { width: 0, height: 0 };

/**
 * Which part of a map's picture its frame shows. What draws the map listens to `state`: a move changes
 * styles, and renders nothing.
 */
export class MapCamera {
  readonly state = createStore<CameraState>(() => ({
    scale: 1,
    x: 0,
    y: 0,
    fitScale: 1,
    frame: NOTHING,
  }));
  #element: HTMLElement | null = null;
  #isFocusAsked = false;
  #picture = NOTHING;
  #freeBelow = 0;
  /** Null once somebody has asked for the whole picture, undefined until somebody has moved it at all. */
  #view: KeptView | null | undefined;
  #followed: Point | null = null;
  #storing = 0;
  #gliding = 0;

  /** With a key, the view is kept on this computer. */
  constructor(private readonly key?: string) {
    this.#view = key ? readView(storageKey(key)) : undefined;
  }

  /** Follows the frame's size; answers what ends that. */
  watch(element: HTMLElement): () => void {
    this.#element = element;
    const observer = new ResizeObserver(() => this.#layOut());
    observer.observe(element);
    this.#layOut();
    if (this.#isFocusAsked) this.focus();
    return () => {
      observer.disconnect();
      clearTimeout(this.#storing);
      cancelAnimationFrame(this.#gliding);
    };
  }

  /** Gives the map the keys, as soon as it is there. */
  focus(): void {
    this.#isFocusAsked = !this.#element;
    this.#element?.focus({ preventScroll: true });
  }

  /** `freeBelow`: the screen pixels that stay free under the whole picture. */
  setPicture(picture: Size, freeBelow: number): void {
    this.#picture = picture;
    this.#freeBelow = freeBelow;
    this.#layOut();
  }

  /** Keeps a point of the picture in sight, until somebody moves the map. */
  follow(point: Point): void {
    if (this.#followed && this.#isInSight(point)) return;
    this.#followed = point;
    this.#layOut();
  }

  #isInSight([px, py]: Point): boolean {
    const { scale, x, y, frame } = this.state.getState();
    const isWithin = (at: number, room: number) => at > EDGE_PX && at < room - EDGE_PX;
    return isWithin(x + px * scale, frame.width) && isWithin(y + py * scale, frame.height);
  }

  #layOut(): void {
    const { clientWidth: width = 0, clientHeight: height = 0 } = this.#element ?? {};
    const frame = { width, height };
    const fit = fitView(this.#picture, { width, height: Math.max(40, height - this.#freeBelow) });
    const shown = this.#view
      ? viewAgain(this.#view, fit.scale, this.#picture, frame)
      : (this.#view === undefined && this.#firstView(frame)) || fit;
    this.state.setState({ ...shown, fitScale: fit.scale, frame });
  }

  #firstView(frame: Size): Transform | null {
    const { width, height } = this.#picture;
    const middle: Point = this.#followed ?? [width / 2, height / 2];
    return fillView(this.#picture, frame, middle, phoneLayout ? Infinity : undefined);
  }

  /** About a point of the window; without one, about the middle of the frame. */
  zoom(factor: number, clientPoint?: Point): void {
    const { frame, fitScale, ...view } = this.state.getState();
    const { left, top } = this.#corner();
    const at: Point = clientPoint
      ? [clientPoint[0] - left, clientPoint[1] - top]
      : [frame.width / 2, frame.height / 2];
    this.#show(zoomAbout(view, factor, at, fitScale));
  }

  panBy(dx: number, dy: number): void {
    const { scale, x, y } = this.state.getState();
    this.#show({ scale, x: x + dx, y: y + dy });
  }

  /** Brings a point of the picture to the middle. */
  centre([x, y]: Point): void {
    const { scale, frame } = this.state.getState();
    this.#show({ scale, x: frame.width / 2 - x * scale, y: frame.height / 2 - y * scale });
  }

  /** How wide a strip at the map's right side lies under that, or beyond it. */
  coveredAtRight(over: Element): number {
    const right = this.#element?.getBoundingClientRect().right ?? 0;
    return Math.max(0, right - over.getBoundingClientRect().left);
  }

  /**
   * Glides until all points are seen, with so many pixels free at the right. Answers what shows the view
   * before again, unless the map was moved meanwhile.
   */
  glideTo(points: readonly Point[], freeRight: number): () => void {
    const { frame, scale, x, y } = this.state.getState();
    const to = viewWith({ scale, x, y }, points, frame, { side: EDGE_PX, right: freeRight });
    if (to.scale === scale && to.x === x && to.y === y) return () => {};
    const before = this.#view;
    let glided = before;
    const duration = motionMs(GLIDE_MS);
    const start = performance.now();
    cancelAnimationFrame(this.#gliding);
    const step = (now: number) => {
      const t = duration === 0 ? 1 : Math.min(1, Math.max(0, (now - start) / duration));
      const share = 1 - (1 - t) ** 3;
      const between = (a: number, b: number) => a + (b - a) * share;
      this.#show(
        {
          scale: between(scale, to.scale),
          x: between(x, to.x),
          y: between(y, to.y),
        },
        false,
      );
      glided = this.#view;
      if (t < 1) this.#gliding = requestAnimationFrame(step);
    };
    step(start);
    return () => {
      cancelAnimationFrame(this.#gliding);
      if (this.#view === glided) this.#showKept(before);
    };
  }

  showAll(): void {
    this.#showKept(null);
  }

  #showKept(view: KeptView | null | undefined): void {
    this.#view = view;
    clearTimeout(this.#storing);
    if (this.key && view === undefined) removePref(storageKey(this.key));
    else if (this.key) writeStored(storageKey(this.key), view);
    this.#layOut();
  }

  /** A view that nobody chose is not the one that the map opens with the next time. */
  #show(view: Transform, isChosen = true): void {
    const { fitScale, frame } = this.state.getState();
    if (frame.width === 0) return;
    this.#view = keptView(view, fitScale, this.#picture, frame);
    this.state.setState(view);
    if (!this.key || !isChosen) return;
    clearTimeout(this.#storing);
    const key = storageKey(this.key);
    this.#storing = window.setTimeout(() => writeStored(key, this.#view), STORED_AFTER_MS);
  }

  /** The point of the picture under a point of the window. */
  toImage(clientX: number, clientY: number): Point {
    const { scale, x, y } = this.state.getState();
    const { left, top } = this.#corner();
    return [(clientX - left - x) / scale, (clientY - top - y) / scale];
  }

  /** The part of the picture that is seen in the window, in its pixels. */
  visible(): { x: number; y: number; w: number; h: number } {
    const box = this.#element?.getBoundingClientRect();
    if (!box) return { x: 0, y: 0, w: 0, h: 0 };
    const [x, y] = this.toImage(Math.max(0, box.left), Math.max(0, box.top));
    const [right, bottom] = this.toImage(
      Math.min(window.innerWidth, box.right),
      Math.min(window.innerHeight, box.bottom),
    );
    return { x, y, w: right - x, h: bottom - y };
  }

  #corner(): { left: number; top: number } {
    return this.#element?.getBoundingClientRect() ?? { left: 0, top: 0 };
  }
}

const storageKey = (map: string) => `cv.mapView.${map}`;

function readView(key: string): KeptView | null | undefined {
  const view = readStored<Partial<KeptView> | null | undefined>(key, undefined);
  const isWhole = [view?.z, view?.cx, view?.cy].every(Number.isFinite) && view!.z! > 0;
  if (isWhole) return view as KeptView;
  return view === null ? null : undefined;
}
