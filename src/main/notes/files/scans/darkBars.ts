import type { Canvas, ImageData } from '@napi-rs/canvas';

/** The picture is looked at in squares of so many dots. */
const SQUARE = 4;
const DARK = 128;
/** Points. A name in a bar has one line or two; what is higher or narrower is a drawing or a large letter. */
const [LOWEST, HIGHEST, NARROWEST] = [8, 45, 50];
/** So much of a bar is its ground. */
const GROUND = 0.55;

interface Bar {
  left: number;
  right: number;
  top: number;
  bottom: number;
  squares: number[];
}

/** Names in white letters on a dark bar become black on white. Each point takes `scale` dots of the picture. */
export function withoutDarkBars(picture: Canvas, scale: number): void {
  const context = picture.getContext('2d');
  const image = context.getImageData(0, 0, picture.width, picture.height);
  const bars = darkPartsOf(image).filter(({ left, right, top, bottom, squares }) => {
    const [width, height] = [right - left, bottom - top].map(
      (squares) => (squares * SQUARE) / scale,
    );
    const isFull = squares.length > GROUND * (right - left) * (bottom - top);
    return isFull && width! > NARROWEST && height! > LOWEST && height! < HIGHEST;
  });
  for (const bar of bars) turnLight(image, bar);
  if (bars.length > 0) context.putImageData(image, 0, 0);
}

/** Dark squares that hang together. */
function darkPartsOf({ width, height, data }: ImageData): Bar[] {
  const [across, down] = [Math.floor(width / SQUARE), Math.floor(height / SQUARE)];
  const isDark = Array.from({ length: across * down }, (_, place) => {
    const [left, top] = [(place % across) * SQUARE, Math.floor(place / across) * SQUARE];
    let sum = 0;
    for (let y = top; y < top + SQUARE; y++) {
      for (let x = left; x < left + SQUARE; x++) sum += data[(y * width + x) * 4]!;
    }
    return sum < DARK * SQUARE * SQUARE;
  });
  const parts: Bar[] = [];
  for (const [start, isFirst] of isDark.entries()) {
    if (!isFirst || !isDark[start]) continue;
    const part: Bar = { left: across, right: 0, top: down, bottom: 0, squares: [] };
    const open = [start];
    isDark[start] = false;
    for (let at = open.pop(); at !== undefined; at = open.pop()) {
      const [x, y] = [at % across, Math.floor(at / across)];
      part.squares.push(at);
      part.left = Math.min(part.left, x);
      part.right = Math.max(part.right, x + 1);
      part.top = Math.min(part.top, y);
      part.bottom = Math.max(part.bottom, y + 1);
      const beside = [x > 0 && at - 1, x < across - 1 && at + 1, at - across, at + across];
      for (const next of beside) {
        if (next === false || !isDark[next]) continue;
        isDark[next] = false;
        open.push(next);
      }
    }
    parts.push(part);
  }
  return parts;
}

/** Its ground becomes white, and what is lighter becomes dark. Nothing is left of its edges. */
function turnLight(
  { width, height, data }: ImageData,
  { left, right, top, bottom, squares }: Bar,
): void {
  const shades = squares
    .map((at) => {
      const across = Math.floor(width / SQUARE);
      const dot = Math.floor(at / across) * SQUARE * width + (at % across) * SQUARE;
      return data[dot * 4]!;
    })
    .sort((a, b) => a - b);
  const ground = shades[Math.floor(shades.length * 0.9)]!;
  for (let y = Math.max(0, top - 1) * SQUARE; y < Math.min(height, (bottom + 1) * SQUARE); y++) {
    for (let x = Math.max(0, left - 1) * SQUARE; x < Math.min(width, (right + 1) * SQUARE); x++) {
      const at = (y * width + x) * 4;
      const [row, column] = [Math.floor(y / SQUARE), Math.floor(x / SQUARE)];
      const isEdge = row <= top || row >= bottom - 1 || column <= left || column >= right - 1;
      const shade = isEdge ? 255 : (255 * (255 - data[at]!)) / (255 - ground);
      data[at] = data[at + 1] = data[at + 2] = shade;
    }
  }
}
