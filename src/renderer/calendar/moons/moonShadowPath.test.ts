import sharp from 'sharp';
import { expect, test } from 'vitest';
import { moonShadowPath } from './moonShadowPath';

/** How much of the left and of the right half of the disc is lit, as drawn. */
async function litHalves(phase: number): Promise<[number, number]> {
  const path = moonShadowPath(phase, 50, 50, 50);
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" width="100" height="100"><path d="${path}"/></svg>`;
  const { data } = await sharp(Buffer.from(svg)).raw().toBuffer({ resolveWithObject: true });
  const lit = [0, 0];
  for (let pixel = 0; pixel < 10_000; pixel++) {
    lit[pixel % 100 < 50 ? 0 : 1]! += data[pixel * 4 + 3]! / 255;
  }
  const half = (Math.PI * 50 ** 2) / 2;
  return [lit[0]! / half, lit[1]! / half];
}

test.each([
  { phase: 0, left: 0, right: 0 },
  { phase: 0.125, left: 0, right: 0.29 },
  { phase: 0.25, left: 0, right: 1 },
  { phase: 0.375, left: 0.71, right: 1 },
  { phase: 0.5, left: 1, right: 1 },
  { phase: 0.625, left: 1, right: 0.71 },
  { phase: 0.75, left: 1, right: 0 },
  { phase: 0.875, left: 0.29, right: 0 },
])('phase $phase', async ({ phase, left, right }) => {
  const lit = await litHalves(phase);
  expect(lit[0]).toBeCloseTo(left, 1);
  expect(lit[1]).toBeCloseTo(right, 1);
});
