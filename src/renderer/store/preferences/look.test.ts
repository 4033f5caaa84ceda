import { beforeEach, expect, test, vi } from 'vitest';
import { gmWording } from './gmWording';
import { readSkin } from './skin';
import { readTextSize, setTextSize, stepTextSize } from './textSize';

const setZoom = vi.fn();
let stored: Map<string, string>;
vi.stubGlobal('window', { corvane: { setZoom }, dispatchEvent: vi.fn() });

beforeEach(() => {
  stored = new Map();
  vi.stubGlobal('localStorage', {
    getItem: (key: string) => stored.get(key) ?? null,
    setItem: (key: string, value: string) => stored.set(key, value),
  });
});

test.each([
  { was: '150', reads: 150 },
  { was: '105', reads: 100 },
  { was: 'big', reads: 100 },
  { was: undefined, reads: 100 },
])('a stored text size of $was reads $reads', ({ was, reads }) => {
  if (was) stored.set('cv.textSize', was);
  expect(readTextSize()).toBe(reads);
});

test('the text size goes step by step and stops at both ends', () => {
  stepTextSize(100, 1);
  expect(setZoom).toHaveBeenLastCalledWith(1.1);
  stepTextSize(200, 1);
  expect(readTextSize()).toBe(200);
  stepTextSize(50, -1);
  expect(readTextSize()).toBe(50);
  setTextSize(105);
  expect(stored.get('cv.textSize')).toBe('100');
});

test('a browser that stores nothing shows the usual look', () => {
  vi.stubGlobal('localStorage', undefined);
  expect(readSkin()).toBe('adventure');
  setTextSize(120);
  expect(setZoom).toHaveBeenLastCalledWith(1.2);
});

test.each([
  ["The DM's notes, the DMs’ table, a DM’s word", "The GM's notes, the GMs’ table, a GM’s word"],
  ['Dungeon Masters and DMs only (DM)', 'Game Masters and GMs only (GM)'],
  ['DMV, ADM and DMs2 stay', 'DMV, ADM and DMs2 stay'],
])('"%s" becomes "%s"', (said, reworded) => expect(gmWording(said)).toBe(reworded));
