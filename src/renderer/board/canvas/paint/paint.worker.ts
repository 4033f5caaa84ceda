import { type Change, withChange } from '@shared/shell/viewChanges';
import type { Box } from '../boxes';
import { forgetTextWidths } from './farCards';
import type { PageFace } from './pageFaces';
import { paint } from './painter';
import { Portraits } from './portraits';
import type { Look, Part, Scene } from './scene';
import { type TiedString, tie } from './strings';

/** Comes first, while there is nothing to paint yet. */
export interface Preparation {
  faces: readonly PageFace[];
  /** What most texts are set in, to have ready for the first picture. */
  fonts: readonly string[];
  /** The size of the pictures to come, in pixels. */
  width: number;
  height: number;
}

/** Asks for a picture. A whole board would take long to send, so there is only what changed of it. */
export interface Order {
  part: Part;
  onPage: ReadonlySet<string>;
  things: Change;
  strings: Change;
  /** Left out when it stays as it was. */
  look?: Look;
}

export interface Painted {
  bitmap: ImageBitmap;
  part: Part;
  /** Where the labels of the strings are. */
  labels: ReadonlyMap<string, Box>;
}

/** A worker has faces of its own. */
declare const fonts: FontFaceSet;

const canvas = new OffscreenCanvas(1, 1);
const pen = canvas.getContext('2d', { willReadFrequently: true })!;
let isReady = false;

/** Paints for one board on the page, which sends its orders through a port of its own. */
class Easel {
  private order: Order | undefined;
  private scene = { things: [], strings: [] } as unknown as Scene;
  private strings: TiedString[] = [];

  constructor(private readonly port: MessagePort) {
    port.onmessage = ({ data }: MessageEvent<Order | null>) => {
      if (data) this.take(data);
      else this.rest();
    };
  }

  private take(order: Order): void {
    const { look = this.scene.look } = order;
    this.order = order;
    const things = withChange(this.scene.things, order.things) as Scene['things'];
    const strings = withChange(this.scene.strings, order.strings) as Scene['strings'];
    this.scene = { things, strings, look };
    if (order.things || order.strings) this.strings = tie(strings, things);
    if (isReady) this.paint();
  }

  /** The scene stays, for the next board has most often much of it. */
  private rest(): void {
    this.order = undefined;
    // The next board may be another campaign's, whose pictures have the same addresses.
    if (![...easels].some((easel) => easel.order)) portraits.forget();
  }

  paint(): void {
    if (!this.order) return;
    const { part, onPage } = this.order;
    const { things, look } = this.scene;
    const inTheWay = things.map(({ box }) => box);
    const labels = paint(
      pen,
      { things, strings: this.strings, inTheWay, look, onPage, portraits },
      part,
    );
    // A copy: to give the canvas away, and get a new one, means to wait for the page.
    void createImageBitmap(canvas).then((bitmap) =>
      this.port.postMessage({ bitmap, part, labels } satisfies Painted, [bitmap]),
    );
  }
}

const easels = new Set<Easel>();
const paintAll = () => {
  for (const easel of easels) easel.paint();
};

const portraits = new Portraits(paintAll);

addEventListener('message', ({ data, ports: [port] }: MessageEvent<Preparation>) => {
  if (port) easels.add(new Easel(port));
  else void prepare(data);
});

async function prepare({ faces, fonts: atOnce, width, height }: Preparation): Promise<void> {
  canvas.width = width;
  canvas.height = height;
  pen.fillRect(0, 0, 1, 1);
  for (const { family, source, ...more } of faces) fonts.add(new FontFace(family, source, more));
  await Promise.allSettled(atOnce.map((font) => fonts.load(font)));
  isReady = true;
  paintAll();
  // The faces of rare letters come when they are first needed.
  fonts.addEventListener('loadingdone', () => {
    forgetTextWidths();
    paintAll();
  });
}
