import { expect, test } from 'vitest';
import { ambientLight, isDaytime, skyAt } from './sky';

const at = (hour: number, minute = 0) => hour * 60 + minute;

test.each([
  [at(6), 'sun', 0, 'dawn'],
  [at(7), 'sun', 1 / 12, 'daylight'],
  [at(17, 59), 'sun', 719 / 720, 'dusk'],
  [at(18), 'moon', 0, 'dusk'],
  [at(18, 45), 'moon', 1 / 16, 'night'],
  [at(0), 'moon', 0.5, 'night'],
  [at(-1), 'moon', 5 / 12, 'night'],
  [at(5, 15), 'moon', 15 / 16, 'dawn'],
])('at minute %i the %s is %d on its way, by %s', (minutes, body, progress, light) => {
  expect(skyAt(minutes)).toMatchObject({ body, light });
  expect(skyAt(minutes).progress).toBeCloseTo(progress, 10);
  expect(isDaytime(minutes)).toBe(body === 'sun');
});

test('the room darkens from 17:00 to 20:00 and brightens from 05:00 to 07:00', () => {
  expect(ambientLight(at(12))).toEqual({ darkness: 0, twilight: 0, candlesLit: false });
  expect(ambientLight(at(22))).toEqual({ darkness: 1, twilight: 0, candlesLit: true });
  expect(ambientLight(at(6))).toMatchObject({ darkness: 0.5, twilight: 1, candlesLit: true });
  expect(ambientLight(at(18)).twilight).toBe(1);

  const darkness = (minutes: number) => ambientLight(minutes).darkness;
  for (let minutes = at(17); minutes < at(20); minutes++) {
    expect(darkness(minutes + 1)).toBeGreaterThan(darkness(minutes));
  }
  for (let minutes = at(5); minutes < at(7); minutes++) {
    expect(darkness(minutes + 1)).toBeLessThan(darkness(minutes));
  }
});
