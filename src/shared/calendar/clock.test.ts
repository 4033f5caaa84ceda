import { expect, test } from 'vitest';
import {
  clockShiftLabel,
  countdownText,
  dayOfMinutes,
  durationText,
  durationWords,
  formatClock,
  formatDayName,
  fromClockParts,
  parseClockShift,
  plainDayLabel,
  setDateFormatter,
  spanText,
  timeText,
  toClockParts,
} from './clock';

test('minutes become days, hours and minutes, and back', () => {
  expect(toClockParts(0)).toEqual({ day: 1, hour: 0, minute: 0 });
  expect(toClockParts(1439)).toEqual({ day: 1, hour: 23, minute: 59 });
  expect(fromClockParts(toClockParts(98_765))).toBe(98_765);
  expect(dayOfMinutes(-1)).toBe(-1);
  expect(timeText(-1)).toBe('23:59');
  expect(plainDayLabel(1440)).toBe('Day 2');
  for (const wrong of [-1, 1.5]) {
    expect(() => toClockParts(wrong)).toThrow(
      `Campaign time must be a whole number of minutes >= 0, got ${wrong}`,
    );
  }
});

test('clock texts show the calendar once one is in use', () => {
  expect(formatClock(540)).toBe('Day 1 · 09:00');
  setDateFormatter((day) => `Night ${day}`);
  expect(formatClock(1500)).toBe('Night 1 · 01:00');
  expect(formatDayName(-2)).toBe('Night -2');
});

test.each([
  [0, '0 min'],
  [59, '59 min'],
  [60, '1 h'],
  [63, '1.1 h'],
  [90, '1.5 h'],
  [1440, '1 day'],
  [1500, '25 h'],
  [2880, '2 days'],
])('%i minutes took "%s"', (spanMin, text) => {
  expect(spanText(spanMin)).toBe(text);
});

test('how long something takes, to the minute', () => {
  expect([0, 15, 60, 90].map(durationText)).toEqual(['0 min', '15 min', '1 h', '1 h 30 min']);
  expect([5, 120].map(countdownText)).toEqual(['0 h 5 min', '2 h 0 min']);
});

test('a duration is told in the largest unit of which there are two', () => {
  expect([0, 60, 90, 120, 2879, 2880].map(durationWords)).toEqual([
    '1 minute',
    '60 minutes',
    '90 minutes',
    '2 hours',
    '48 hours',
    '2 days',
  ]);
});

test.each([
  ['+2 d', 2880, 'Advance time 2 days'],
  [' advance 3 h ', 180, 'Advance time 3 h'],
  ['ADVANCE 1 HOUR', 60, 'Advance time 1 h'],
  ['+1440min', 1440, 'Advance time 1 day'],
  ['-90 min', -90, 'Move the clock back 90 min'],
  ['+0 h', 0, 'Advance time 0 days'],
])('"%s" moves the clock by %i', (text, shiftMin, label) => {
  expect(parseClockShift(text)).toBe(shiftMin);
  expect(clockShiftLabel(shiftMin)).toBe(label);
});

test.each(['3 h', '+12345 m', 'advance3 h', 'advance +3 h', '+3 h 20 min', '+3 weeks', ''])(
  '"%s" moves no clock',
  (text) => {
    expect(parseClockShift(text)).toBeUndefined();
  },
);
