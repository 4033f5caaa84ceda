import { clear, mix } from './colour';

export const WIDTH = 1440;
export const HEIGHT = 270;

/** Where the ground is at an x. */
export type Ground = (x: number) => number;

interface Ridge {
  /** Its middle height, in pixels from the top. */
  y: number;
  /** How far it rises and falls. */
  swing: number;
  /** How long a wave is. */
  wave: number;
  colour: string;
  /** What the colour turns into further down. */
  foot?: string;
  /** Few octaves make soft hills, many make rock. */
  octaves?: number;
  /** Peaks that rise from it: where, how wide to each side, how high. */
  peaks?: [x: number, half: number, height: number][];
}

/** A picture of flat layers, drawn from far to near. The same seed always draws the same. */
export class Painting {
  readonly canvas = document.createElement('canvas');
  readonly c: CanvasRenderingContext2D;
  private state: number;
  private readonly lattice: Float32Array;

  constructor(seed: number) {
    this.canvas.width = WIDTH;
    this.canvas.height = HEIGHT;
    this.c = this.canvas.getContext('2d', { willReadFrequently: true })!;
    this.c.lineCap = 'round';
    this.c.lineJoin = 'round';
    this.state = seed;
    this.lattice = Float32Array.from({ length: 4096 }, () => this.random());
  }

  /** From `from` to `to`, spread evenly. */
  random(from = 0, to = 1): number {
    this.state = (this.state + 0x6d2b79f5) | 0;
    let t = Math.imul(this.state ^ (this.state >>> 15), 1 | this.state);
    t = (t + Math.imul(t ^ (t >>> 7), 61 | t)) ^ t;
    return from + (((t ^ (t >>> 14)) >>> 0) / 4294967296) * (to - from);
  }

  /** A smooth line of chance, -1 to 1. */
  wander(x: number, octaves = 4): number {
    let [sum, total, weight, at] = [0, 0, 1, x];
    for (let octave = 0; octave < octaves; octave++) {
      const cell = Math.floor(at);
      const part = at - cell;
      const smooth = part * part * (3 - 2 * part);
      const a = this.lattice[cell & 4095]!;
      const b = this.lattice[(cell + 1) & 4095]!;
      sum += weight * (a + (b - a) * smooth);
      total += weight;
      weight *= 0.5;
      at = at * 2.03 + 17.3;
    }
    return (sum / total) * 2 - 1;
  }

  /** The sky, from the top down to `horizon`. */
  sky(colours: string[], horizon = HEIGHT * 0.75): void {
    const fill = this.c.createLinearGradient(0, 0, 0, horizon);
    for (const [at, colour] of colours.entries())
      fill.addColorStop(at / (colours.length - 1), colour);
    this.c.fillStyle = fill;
    this.c.fillRect(0, 0, WIDTH, HEIGHT);
  }

  stars(count: number, lowest: number, colour = '#fff6dc'): void {
    for (let star = 0; star < count; star++) {
      const y = this.random() ** 1.4 * lowest;
      this.c.fillStyle = clear(colour, this.random(0.2, 0.9) * (1 - y / lowest / 1.4));
      this.dot(this.random(0, WIDTH), y, this.random(0.4, 1.2));
    }
  }

  /** Light that shines over everything drawn so far. */
  glow(x: number, y: number, radius: number, colour: string, strength = 1): void {
    const light = this.c.createRadialGradient(x, y, 0, x, y, radius);
    light.addColorStop(0, clear(colour, strength));
    light.addColorStop(0.16, clear(colour, strength * 0.46));
    light.addColorStop(0.45, clear(colour, strength * 0.14));
    light.addColorStop(1, clear(colour, 0));
    this.c.save();
    this.c.globalCompositeOperation = 'screen';
    this.c.fillStyle = light;
    this.c.fillRect(x - radius, y - radius, radius * 2, radius * 2);
    this.c.restore();
  }

  dot(x: number, y: number, radius: number): void {
    this.c.beginPath();
    this.c.arc(x, y, radius, 0, Math.PI * 2);
    this.c.fill();
  }

  /** A young moon, open to the upper right. */
  crescent(x: number, y: number, radius: number): void {
    this.at(x, y, radius, () => this.shape('M0 -1A1 1 0 1 0 0.95 0.31A0.86 0.86 0 0 1 0 -1Z'));
  }

  /** Long thin clouds that lie in the sky. */
  streaks(count: number, top: number, bottom: number, colour: string, strength = 0.5): void {
    for (let streak = 0; streak < count; streak++) {
      const y = this.random(top, bottom);
      const half = this.random(4, 12);
      const fill = this.c.createLinearGradient(0, y - half, 0, y + half);
      fill.addColorStop(0, clear(colour, 0));
      fill.addColorStop(0.5, clear(colour, strength * this.random(0.5, 1)));
      fill.addColorStop(1, clear(colour, 0));
      this.c.fillStyle = fill;
      this.c.beginPath();
      this.c.ellipse(
        this.random(0, WIDTH),
        y,
        this.random(90, 300),
        half * 0.55,
        0,
        0,
        Math.PI * 2,
      );
      this.c.fill();
    }
  }

  /** A hill, a range or any other ground across the picture. Answers where it is. */
  ridge({ y, swing, wave, colour, foot = colour, octaves = 4, peaks = [] }: Ridge): Ground {
    const start = this.random(0, 900);
    const ground: Ground = (x) =>
      y -
      swing * this.wander(start + x / wave, octaves) -
      peaks.reduce((top, [at, half, height]) => {
        const near = Math.max(0, 1 - Math.abs(x - at) / half);
        return Math.max(top, near * height);
      }, 0);
    const fill = this.c.createLinearGradient(0, y - swing, 0, Math.min(HEIGHT, y + swing + 70));
    fill.addColorStop(0, colour);
    fill.addColorStop(1, foot);
    this.c.fillStyle = fill;
    this.area(ground);
    return ground;
  }

  /** Everything below a line. */
  area(ground: Ground, from = 0, to = WIDTH): void {
    this.c.beginPath();
    this.c.moveTo(from, HEIGHT);
    for (let x = from; x < to; x += 2) this.c.lineTo(x, ground(x));
    this.c.lineTo(to, ground(to));
    this.c.lineTo(to, HEIGHT);
    this.c.fill();
  }

  /** Mist that thickens downwards from `top` and ends at `bottom`. */
  mist(top: number, bottom: number, colour: string, strength = 0.5): void {
    const fill = this.c.createLinearGradient(0, top, 0, bottom);
    fill.addColorStop(0, clear(colour, 0));
    fill.addColorStop(1, clear(colour, strength));
    this.c.fillStyle = fill;
    this.c.fillRect(0, top, WIDTH, bottom - top);
  }

  /** Still water from `top` down, with light lying on it under `lightX`. */
  water(top: number, colours: [far: string, near: string], light: string, lightX: number): void {
    const fill = this.c.createLinearGradient(0, top, 0, HEIGHT);
    fill.addColorStop(0, colours[0]);
    fill.addColorStop(1, colours[1]);
    this.c.fillStyle = fill;
    this.c.fillRect(0, top, WIDTH, HEIGHT - top);
    for (let ripple = 0; ripple < 260; ripple++) {
      const depth = this.random() ** 1.5;
      const inLight = ripple % 2 === 0;
      const x = inLight ? lightX + this.random(-1, 1) * (16 + depth * 120) : this.random(0, WIDTH);
      const length = this.random(4, 10) + depth * this.random(8, 26);
      this.c.fillStyle = clear(light, (inLight ? 0.4 : 0.12) * (1 - depth * 0.5));
      this.c.fillRect(x - length / 2, top + depth * (HEIGHT - top), length, 1 + depth * 1.4);
    }
  }

  /** Draws with the origin at a point and everything `scale` times as large; -1 also turns it round. */
  at(x: number, y: number, scale: number, draw: () => void, facing: 1 | -1 = 1): void {
    this.c.save();
    this.c.translate(x, y);
    this.c.scale(scale * facing, scale);
    draw();
    this.c.restore();
  }

  /** Fills a shape that is written like an SVG path. */
  shape(path: string, colour?: string): void {
    if (colour) this.c.fillStyle = colour;
    this.c.fill(new Path2D(path));
  }

  line(path: string, width: number, colour?: string): void {
    if (colour) this.c.strokeStyle = colour;
    this.c.lineWidth = width;
    this.c.stroke(new Path2D(path));
  }

  /** A little grain, so that the picture sits on paper; darker towards the sides. */
  finish(grain = 8): void {
    const shade = this.c.createLinearGradient(0, 0, WIDTH, 0);
    for (const [at, strength] of [
      [0, 0.2],
      [0.14, 0],
      [0.86, 0],
      [1, 0.2],
    ] as const)
      shade.addColorStop(at, clear(mix('#1d140d', '#000000', 0.3), strength));
    this.c.fillStyle = shade;
    this.c.fillRect(0, 0, WIDTH, HEIGHT);
    const image = this.c.getImageData(0, 0, WIDTH, HEIGHT);
    for (let at = 0; at < image.data.length; at += 4) {
      const by = this.random(-0.5, 0.5) * grain;
      for (const channel of [at, at + 1, at + 2]) image.data[channel]! += by;
    }
    this.c.putImageData(image, 0, 0);
  }
}
