import { afterEach, expect, test, vi } from 'vitest';
import { fills, partOf } from './parts';

afterEach(() => vi.unstubAllGlobals());

test('a picture from a screen with other pixels is painted again', () => {
  const view = { x: 0, y: 0, zoom: 1, width: 800, height: 600 };
  vi.stubGlobal('devicePixelRatio', 1);
  const part = partOf(view);
  expect(fills(part, view, true)).toBe(true);
  vi.stubGlobal('devicePixelRatio', 1.5);
  expect(fills(part, view, true)).toBe(false);
});
