import { expect, test } from 'vitest';
import { hm, parseHm, scenesMin } from './prepTimes';

test.each([
  ['1:30', 90],
  [' 1 h 30 ', 90],
  ['2h', 120],
  ['90', 90],
  ['0:75', 75],
  ['24:00', 1440],
  ['', null],
  ['25:00', undefined],
  ['soon', undefined],
  ['1:305', undefined],
])('“%s” is %s minutes', (text, minutes) => {
  expect(parseHm(text)).toBe(minutes);
});

test('only scenes with both times count', () => {
  const scene = (targetStart: number | null, targetEnd: number | null) => ({
    kind: 'scene',
    targetStart,
    targetEnd,
  });
  const lines = [scene(0, 30), scene(30, 90), scene(90, null), scene(null, 60), scene(60, 30)];
  expect(hm(scenesMin(lines))).toBe('1:30');
  expect(hm(null)).toBe('');
});
