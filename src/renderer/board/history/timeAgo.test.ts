import { expect, test } from 'vitest';
import { timeAgo } from './timeAgo';

const SECOND = 1000;
const MINUTE = 60 * SECOND;
const HOUR = 60 * MINUTE;
const now = Date.parse('2026-03-14T12:00:00Z');

test.each([
  { ms: 44 * SECOND, text: 'just now' },
  { ms: 45 * SECOND, text: '1 min ago' },
  { ms: 59 * MINUTE + 29 * SECOND, text: '59 min ago' },
  { ms: 59 * MINUTE + 30 * SECOND, text: '1 h ago' },
  { ms: 23 * HOUR + 29 * MINUTE, text: '23 h ago' },
  { ms: 23 * HOUR + 30 * MINUTE, text: new Date(now - 23.5 * HOUR).toLocaleDateString() },
])('$ms ms ago is "$text"', ({ ms, text }) => {
  expect(timeAgo(new Date(now - ms).toISOString(), now)).toBe(text);
});
