import { expect, test } from 'vitest';
import { elapsedOf, timerFigures } from './timerRun';

test('the faces agree on the time, with more than 99 minutes as well', () => {
  const paused = elapsedOf({ base: 70_400, startedAt: 1000 }, 6000);
  expect(timerFigures(paused)).toEqual({
    clock: '01:15',
    tenth: 4,
    round: 13,
    spoken: '1 minutes 15 seconds',
  });
  expect(timerFigures(5999)).toMatchObject({ clock: '00:05', tenth: 9, round: 1 });
  expect(timerFigures(6_000_000).clock).toBe('100:00');
});

test('a computer clock that is set back takes no time away', () => {
  expect(elapsedOf({ base: 500, startedAt: 9000 }, 2000)).toBe(500);
});
