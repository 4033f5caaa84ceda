import { changeBetween } from '@shared/shell/viewChanges';
import { shallow } from 'zustand/shallow';
import { isReadable, type View } from './nearCards';
import type { Order, Painted } from './paint.worker';
import { openPainter, restPainter } from './paintWorker';
import { fills, partAround, place } from './parts';
import type { Part, Scene } from './scene';

export interface Picture {
  canvas: HTMLCanvasElement;
  part: Part;
  scene: Scene;
}

/**
 * The picture of what stands. A worker paints it, which may take several frames; until the new one is
 * there, the last is taken along with the view.
 */
export class StandingPicture {
  private readonly painter = openPainter();
  private shown: (Omit<Painted, 'bitmap'> & { scene: Scene }) | null = null;
  private knownOnPage: ReadonlySet<string> | null = null;
  private isAwaited = false;

  constructor(
    private readonly canvas: HTMLCanvasElement,
    /** Called when there is a new picture, for the next frame to show. */
    onPicture: () => void,
  ) {
    const screen = canvas.getContext('bitmaprenderer')!;
    this.painter.port.onmessage = ({ data: { bitmap, ...shown } }: MessageEvent<Painted>) => {
      screen.transferFromImageBitmap(bitmap);
      this.shown = { ...shown, scene: this.painter.known as Scene };
      this.isAwaited = false;
      onPicture();
    };
  }

  end(): void {
    restPainter(this.painter);
  }

  /** Where the labels of the strings are. */
  get labels(): Painted['labels'] {
    return this.shown?.labels ?? new Map();
  }

  get isReadable(): boolean {
    return this.shown !== null && isReadable(this.shown.part.zoom);
  }

  /** What is to be seen just now. The scene may have changed since it was painted. */
  get picture(): Picture | null {
    return this.shown && { canvas: this.canvas, ...this.shown };
  }

  /** Orders a new picture when the last one doesn't do. Answers whether it shows the scene as it is. */
  follow(scene: Scene, onPage: ReadonlySet<string>, view: View, isResting: boolean): boolean {
    const isKnown = shallow(scene, this.painter.known);
    // What was painted for the cards that came to the page meanwhile goes once the view rests.
    const isCurrent = isKnown && (!isResting || onPage === this.knownOnPage);
    if (!this.isAwaited && !(isCurrent && this.shown && fills(this.shown.part, view, isResting))) {
      this.order(scene, onPage, view);
    }
    if (this.shown) place(this.canvas, this.shown.part, view);
    return isKnown && !this.isAwaited;
  }

  private order(scene: Scene, onPage: ReadonlySet<string>, view: View): void {
    const { things = [], strings = [], look } = this.painter.known;
    this.painter.port.postMessage({
      part: partAround(view),
      onPage,
      things: changeBetween(things, scene.things),
      strings: changeBetween(strings, scene.strings),
      ...(scene.look !== look && { look: scene.look }),
    } satisfies Order);
    this.painter.known = scene;
    this.knownOnPage = onPage;
    this.isAwaited = true;
  }
}
