import { type Ground, type Painting, WIDTH } from './Painting';

/** Each in the fill or stroke colour that is set. */

export function pine(p: Painting, x: number, y: number, height: number): void {
  const { c } = p;
  const half = height * p.random(0.19, 0.25);
  const boughs = 5;
  c.beginPath();
  c.moveTo(x, y - height);
  for (const side of [1, -1]) {
    const steps = side === 1 ? [1, 2, 3, 4, 5] : [5, 4, 3, 2, 1];
    for (const step of steps) {
      const out = (half * step) / boughs;
      const down = y - height + (height * 0.94 * step) / boughs;
      const tip = [x + side * out * p.random(0.9, 1.1), down] as const;
      const notch = [x + side * out * 0.5, down - height * 0.035] as const;
      for (const [px, py] of side === 1 ? [tip, notch] : [notch, tip]) c.lineTo(px, py);
    }
  }
  c.fill();
  c.fillRect(x - height * 0.018, y - height * 0.1, height * 0.036, height * 0.12);
}

/** Trees along the ground, `gap` pixels apart. */
export function pines(p: Painting, ground: Ground, gap: number, height: number): void {
  for (let x = -gap; x < WIDTH + gap; x += gap * p.random(0.5, 1.3))
    pine(p, x, ground(x) + 2, height * p.random(0.6, 1.25));
}

/** A round crown on a thin trunk. */
export function leafTree(
  p: Painting,
  x: number,
  y: number,
  height: number,
  colours: { trunk: string; leaves: string; lit: string },
): void {
  const { c } = p;
  c.strokeStyle = colours.trunk;
  c.lineWidth = height * 0.055;
  c.beginPath();
  c.moveTo(x, y + 2);
  c.quadraticCurveTo(x + height * 0.03, y - height * 0.3, x, y - height * 0.55);
  c.stroke();
  c.lineWidth = height * 0.03;
  for (const side of [-1, 1]) {
    c.beginPath();
    c.moveTo(x, y - height * 0.32);
    c.quadraticCurveTo(
      x + side * height * 0.06,
      y - height * 0.45,
      x + side * height * 0.17,
      y - height * 0.55,
    );
    c.stroke();
  }
  const blobs = Array.from({ length: 26 }, () => {
    const angle = p.random(0, Math.PI * 2);
    const out = Math.sqrt(p.random()) * height * 0.25;
    return {
      x: x + Math.cos(angle) * out * 1.2,
      y: y - height * 0.7 + Math.sin(angle) * out * 0.85,
      radius: height * p.random(0.07, 0.12),
    };
  });
  c.fillStyle = colours.leaves;
  for (const blob of blobs) p.dot(blob.x, blob.y, blob.radius);
  c.fillStyle = colours.lit;
  for (const blob of blobs)
    if (blob.y < y - height * 0.7)
      p.dot(blob.x - height * 0.02, blob.y - height * 0.02, blob.radius * 0.7);
}

/** A leafless tree, bough by bough, in the stroke colour. */
export function bareTree(p: Painting, x: number, y: number, height: number, lean = 0): void {
  const { c } = p;
  const bough = (fromX: number, fromY: number, angle: number, length: number, width: number) => {
    const bend = angle + p.random(-0.25, 0.25);
    const toX = fromX + Math.sin(bend) * length;
    const toY = fromY - Math.cos(bend) * length;
    c.lineWidth = width;
    c.beginPath();
    c.moveTo(fromX, fromY);
    c.quadraticCurveTo(
      fromX + Math.sin(angle) * length * 0.5,
      fromY - Math.cos(angle) * length * 0.5,
      toX,
      toY,
    );
    c.stroke();
    if (length < height * 0.07) return;
    bough(toX, toY, bend - p.random(0.25, 0.75), length * p.random(0.62, 0.8), width * 0.64);
    bough(toX, toY, bend + p.random(0.25, 0.75), length * p.random(0.62, 0.8), width * 0.64);
  };
  bough(x, y + 3, lean, height * 0.32, height * 0.075);
}

/** The trunk of an old tree that leaves the picture at the top, with roots that grip the ground. */
export function oldTrunk(p: Painting, x: number, y: number, width: number): void {
  const { c } = p;
  const lean = p.random(-0.5, 0.5) * width;
  const half = width / 2;
  c.beginPath();
  c.moveTo(x - half * 0.8 + lean, -5);
  c.bezierCurveTo(
    x - half * 0.7,
    y * 0.4,
    x - half * 0.75,
    y * 0.75,
    x - half * 1.1,
    y - width * 0.3,
  );
  c.quadraticCurveTo(x - half * 1.6, y, x - half * 2.7, y + width * 0.12);
  c.lineTo(x + half * 2.7, y + width * 0.12);
  c.quadraticCurveTo(x + half * 1.6, y, x + half * 1.1, y - width * 0.3);
  c.bezierCurveTo(x + half * 0.75, y * 0.75, x + half * 0.7, y * 0.4, x + half * 0.8 + lean, -5);
  c.fill();
  const side = p.random() < 0.5 ? -1 : 1;
  c.beginPath();
  c.moveTo(x + side * half * 0.5, y * 0.5);
  c.quadraticCurveTo(x + side * width * 1.1, y * 0.36, x + side * width * 1.9, -6);
  c.lineTo(x + side * width * 1.6, -6);
  c.quadraticCurveTo(x + side * width * 0.8, y * 0.26, x + side * half * 0.5, y * 0.3);
  c.fill();
}

/** Blades along the ground, in the stroke colour. */
export function grass(p: Painting, ground: Ground, gap: number, height: number): void {
  const { c } = p;
  c.lineWidth = 1.2;
  for (let x = 0; x < WIDTH; x += gap * p.random(0.5, 1.5)) {
    const y = ground(x) + 2;
    c.beginPath();
    c.moveTo(x, y);
    c.quadraticCurveTo(
      x,
      y - height * 0.6,
      x + p.random(-0.5, 0.5) * height,
      y - height * p.random(0.6, 1.2),
    );
    c.stroke();
  }
}
