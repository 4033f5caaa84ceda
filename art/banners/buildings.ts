import { clear } from './colour';
import type { Ground, Painting } from './Painting';

/** Small lit windows in a wall. */
export function windows(
  p: Painting,
  box: { x: number; y: number; width: number; height: number },
  colour: string,
  size = 2.4,
  share = 0.5,
): void {
  for (let y = box.y + size * 1.4; y < box.y + box.height - size * 1.5; y += size * 2.6)
    for (let x = box.x + size; x < box.x + box.width - size * 1.5; x += size * 2.3)
      if (p.random() < share) {
        p.c.fillStyle = clear(colour, p.random(0.55, 1));
        p.c.fillRect(x, y, size * 0.9, size * 1.35);
      }
}

interface HouseLook {
  wall: string;
  roof: string;
  lit?: string;
}

/** A house with a steep roof, standing at `x`, `y` with its left corner. */
export function house(
  p: Painting,
  x: number,
  y: number,
  width: number,
  height: number,
  { wall, roof, lit }: HouseLook,
): void {
  const top = y - height;
  p.shape(`M${x} ${y + 4}V${top}H${x + width}V${y + 4}Z`, wall);
  const ridge = top - width * p.random(0.5, 0.75);
  p.shape(`M${x - 2} ${top}L${x + width / 2} ${ridge}L${x + width + 2} ${top}Z`, roof);
  if (p.random() < 0.4) {
    const chimney = x + width * p.random(0.62, 0.76);
    p.shape(`M${chimney} ${top}V${ridge + 2}h${width * 0.1}V${top}Z`, roof);
  }
  if (lit) windows(p, { x, y: top, width, height }, lit, Math.max(1.8, width * 0.1), 0.5);
}

/** Houses side by side along the ground. */
export function houses(
  p: Painting,
  ground: Ground,
  from: number,
  to: number,
  size: number,
  look: HouseLook,
): void {
  for (let x = from; x < to; ) {
    const width = size * p.random(0.7, 1.3);
    house(p, x, ground(x + width / 2) + 2, width, size * p.random(0.7, 1.5), look);
    x += width * p.random(0.9, 1.02);
  }
}

/** A round tower: with a pointed roof, or with battlements. */
export function tower(
  p: Painting,
  x: number,
  y: number,
  width: number,
  height: number,
  { wall, roof, lit }: { wall: string; roof?: string; lit?: string },
): void {
  const half = width / 2;
  const top = y - height;
  p.shape(
    `M${x - half} ${y + 5}L${x - half * 0.86} ${top}H${x + half * 0.86}L${x + half} ${y + 5}Z`,
    wall,
  );
  p.shape(`M${x - half * 1.14} ${top}h${width * 1.14}v${-width * 0.2}h${-width * 1.14}Z`, wall);
  if (roof) {
    const tip = top - width * 1.75;
    p.shape(
      `M${x - half * 1.25} ${top - width * 0.18}L${x} ${tip}L${x + half * 1.25} ${top - width * 0.18}Z`,
      roof,
    );
    p.line(`M${x} ${tip}v${-width * 0.3}`, Math.max(0.8, width * 0.05), roof);
  } else {
    for (let tooth = 0; tooth < 4; tooth++)
      p.shape(
        `M${x - half * 1.14 + tooth * width * 0.325} ${top - width * 0.19}v${-width * 0.19}h${width * 0.17}v${width * 0.19}Z`,
        wall,
      );
  }
  if (lit)
    for (let slit = 0; slit < 3; slit++)
      if (p.random() < 0.75) {
        p.c.fillStyle = clear(lit, p.random(0.6, 1));
        p.c.fillRect(
          x - width * 0.07 + p.random(-0.16, 0.16) * width,
          top + height * (0.12 + slit * 0.22),
          width * 0.12,
          width * 0.26,
        );
      }
}

/** A wall with battlements from `from` to `to`, its top at `top`. */
export function battlements(
  p: Painting,
  from: number,
  to: number,
  top: number,
  bottom: number,
  tooth: number,
  colour: string,
): void {
  p.c.fillStyle = colour;
  p.c.fillRect(from, top, to - from, bottom - top);
  for (let x = from; x < to; x += tooth * 1.8) p.c.fillRect(x, top - tooth * 0.8, tooth, tooth);
}

/** A column, broken off at its height when `whole` is false. */
export function column(
  p: Painting,
  x: number,
  y: number,
  width: number,
  height: number,
  { stone, shade, whole = true }: { stone: string; shade: string; whole?: boolean },
): void {
  const half = width / 2;
  const top = y - height;
  const end = whole
    ? `V${top}H${x + half}`
    : `V${top + width * 0.5}L${x} ${top - width * 0.1}L${x + half * 0.4} ${top + width * 0.7}L${x + half} ${top + width * 0.3}`;
  p.shape(`M${x - half} ${y}${end}V${y}Z`, stone);
  p.shape(`M${x + half * 0.1} ${y}V${top + width * (whole ? 0 : 0.75)}H${x + half}V${y}Z`, shade);
  p.shape(`M${x - half * 1.5} ${y + 3}v${-width * 0.3}h${width * 1.5}v${width * 0.3}Z`, stone);
  if (whole)
    p.shape(`M${x - half * 1.5} ${top}v${-width * 0.34}h${width * 1.5}v${width * 0.34}Z`, stone);
}
