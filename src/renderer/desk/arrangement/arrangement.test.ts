import { beforeEach, expect, test, vi } from 'vitest';
import { inPixels } from '../geometry/rect';
import { DEFAULT_WINDOWS } from './defaultDesk';
import { commitDeskState, type DeskState, deskDefaults, withLayout } from './deskState';
import { type DeskWindow, withWindow } from './deskWindow';
import { fitDesk } from './fitDesk';
import { pageInView, windowsOn, withNewPage, withoutPage, withPages } from './pages';
import { loadDeskState, saveDeskState } from './storedDesk';

let stored: string | null;
const keep = (value: unknown) => {
  stored = typeof value === 'string' ? value : JSON.stringify(value);
};
beforeEach(() => {
  stored = null;
  vi.stubGlobal('localStorage', {
    getItem: () => stored,
    setItem: (_: string, text: string) => keep(text),
  });
});

const aWindow = (id: string, more: Partial<DeskWindow> = {}): DeskWindow => ({
  id,
  kind: 'party',
  x: 0.1,
  y: 0.1,
  w: 0.5,
  h: 0.5,
  ...more,
});
const aDesk = (more: Partial<DeskState>): DeskState => ({ ...deskDefaults(), fit: false, ...more });

/** Left edge and width, upper edge and height of what is shown, in whole pixels. */
const laidOut = (size: { w: number; h: number }, page = 0) =>
  Object.fromEntries(
    fitDesk([...DEFAULT_WINDOWS], size)
      .wins.filter(({ hidden, deskPage = 0 }) => !hidden && deskPage === page)
      .map((window) => {
        const { x, y, w, h } = inPixels(window, size);
        return [window.id, [x, w, y, h].map(Math.round)];
      }),
  );

test('a large desk is laid out by measure', () => {
  expect(laidOut({ w: 1920, h: 1000 })).toEqual({
    hour: [0, 296, 0, 216],
    moon: [296, 296, 0, 216],
    calendar: [593, 349, 0, 216],
    surroundings: [942, 482, 0, 216],
    party: [1424, 496, 0, 216],
    rules: [0, 356, 216, 784],
    map: [356, 1068, 216, 784],
    session: [1424, 496, 216, 419],
    card: [1424, 496, 635, 365],
  });
});

test('a desk of any size is full of windows, and has the rules on a page of it', () => {
  for (const [w, h] of [
    [1900, 900],
    [1200, 800],
    [1000, 700],
    [700, 900],
    [500, 800],
  ] as const) {
    const pages = [0, 1].map((page) => laidOut({ w, h }, page));
    for (const places of pages.map(Object.values<number[]>)) {
      const covered = places.reduce((sum, [, width, , height]) => sum + width! * height!, 0);
      if (places.length > 0) expect(covered / (w * h), `${w} × ${h}`).toBeCloseTo(1, 1);
    }
    expect(pages.some((page) => 'rules' in page)).toBe(true);
  }
});

test.each([
  { what: 'no JSON', was: '{"wins": [' },
  { what: 'no desk', was: '[1, 2]' },
  { what: 'no windows', was: { wins: 'many', fit: false } },
  { what: 'only windows that make no sense', was: { wins: [null, { id: 'a', kind: 'oracle' }] } },
  { what: 'the first desk of an earlier version', was: oldDesk(0.01) },
])('a stored desk with $what is a new desk', ({ was }) => {
  keep(was);
  expect(loadDeskState()).toMatchObject({ wins: DEFAULT_WINDOWS, fit: true, layout: 'My table' });
});

function oldDesk(x: number) {
  const map = { id: 'map', kind: 'map', x, y: 0.02, w: 0.58, h: 0.56 };
  return {
    fit: false,
    wins: [map, { ...map, id: 'hour', kind: 'hour', x: 0.01, y: 0.6, w: 0.19, h: 0.38 }],
  };
}

test('what can be read of a stored desk is kept, with its windows in reach', () => {
  keep({
    wins: [{ ...aWindow('party'), w: 3, h: 0, x: -5, y: -1 }, null, { ...aWindow('party') }],
    page: 1e9,
    ribbon: { tab: 'look', locked: true },
    look: { background: 'parchment', corners: 'round', gap: 6 },
    layouts: { Fight: [aWindow('party')], Broken: 'yes', 'My table': [] },
  });
  const desk = loadDeskState();
  expect(desk.wins).toEqual([{ ...aWindow('party'), w: 1, h: 0.1, x: -0.95, y: 0 }]);
  expect(desk).toMatchObject({
    fit: false,
    page: 0,
    ribbon: { tab: 'windows', locked: false },
    look: { background: 'parchment', corners: 'rounded' },
    gapWas: 6,
  });
  expect([...desk.layouts.keys()]).toEqual(['Fight']);
  keep(oldDesk(0.02));
  expect(loadDeskState().fit).toBe(false);
});

test.each(['Fight', '__proto__', 'constructor'])('a layout named %s comes back', (name) => {
  const saved = [aWindow('party', { deskPage: 1 })];
  saveDeskState(aDesk({ wins: saved, layouts: new Map([[name, saved]]), swipe: true, pages: 2 }));
  const desk = loadDeskState();
  const moved = commitDeskState(desk, { wins: withWindow(desk.wins, 'party', { hidden: true }) });
  expect(commitDeskState(moved, withLayout(moved, name)!).wins).toEqual(saved);
});

test('windows follow the size of the desk until somebody arranges it', () => {
  const fitted = deskDefaults();
  expect(commitDeskState(fitted, { grid: true }).fit).toBe(true);
  expect(commitDeskState(fitted, { swipe: true }).fit).toBe(false);
  expect(commitDeskState(fitted, withNewPage(fitted)).fit).toBe(false);
  const asked = commitDeskState(fitted, {
    wins: withWindow(fitted.wins, 'rules', { key: 'prone' }),
  });
  expect(asked.fit).toBe(true);
  saveDeskState(asked);
  expect(loadDeskState().wins.find(({ id }) => id === 'rules')).toMatchObject({ key: 'prone' });
  const small = fitDesk(asked.wins, { w: 1100, h: 700 });
  expect(small.wins.find(({ id }) => id === 'rules')).toMatchObject({ key: 'prone' });
  const moved = commitDeskState(fitted, { wins: withWindow(fitted.wins, 'map', { x: 0.2 }) });
  expect(moved.fit).toBe(false);
  expect(commitDeskState(moved, withLayout(moved, 'My table')!).fit).toBe(true);
});

test('what was looked up lies on the desk, large enough to read, and the desk goes on fitting itself', () => {
  const laptop = { w: 1376, h: 856 };
  const desk = { ...deskDefaults(), wins: fitDesk([...DEFAULT_WINDOWS], laptop).wins };
  const visit = { hidden: undefined, visits: true };
  const asked = commitDeskState(desk, { wins: withWindow(desk.wins, 'spells', visit) });
  expect(asked.fit).toBe(true);
  for (const size of [laptop, { w: 656, h: 400 }, { w: 2200, h: 1200 }]) {
    const spells = fitDesk(asked.wins, size).wins.find(({ id }) => id === 'spells')!;
    const { w, h } = inPixels(spells, size);
    expect(spells.hidden).toBeUndefined();
    expect(Math.min(w - 350, h - 300)).toBeGreaterThan(0);
  }
  const gone = withWindow(asked.wins, 'spells', { hidden: true, visits: undefined });
  expect(commitDeskState(asked, { wins: gone }).fit).toBe(true);
  const moved = withWindow(asked.wins, 'spells', { x: 0.1 });
  expect(commitDeskState(asked, { wins: moved }).fit).toBe(false);
});

test('pages lie below each other on a desk without pages, and are there again with them', () => {
  const wins = [aWindow('map'), aWindow('rules', { deskPage: 1 })];
  const paged = aDesk({ wins, swipe: true, pages: 2 });
  const sheet = commitDeskState(paged, withPages(paged, false));
  expect(windowsOn(sheet).map(({ id, y }) => [id, y])).toEqual([
    ['map', 0.1],
    ['rules', 1.1],
  ]);
  const again = commitDeskState(sheet, withPages(sheet, true));
  expect(windowsOn(again, 1).map(({ id }) => id)).toEqual(['rules']);
  expect(again.wins[1]!.y).toBeCloseTo(0.1);
  // So are those of a layout, where the desk has none.
  const saved = { ...sheet, layouts: new Map([['Small', wins]]) };
  expect(windowsOn(commitDeskState(saved, withLayout(saved, 'Small')!))).toHaveLength(1);
});

test('a window comes up on the page in view, and a page that goes leaves the view as it was', () => {
  const wins = [0, 2].map((deskPage) => aWindow(`on ${deskPage}`, { deskPage }));
  const desk = aDesk({ wins, swipe: true, page: 2, pages: 3 });
  const more = commitDeskState(desk, { wins: [...wins, aWindow('new')] });
  expect(windowsOn(more).map(({ id }) => id)).toEqual(['on 2', 'new']);
  const fewer = commitDeskState(more, withoutPage(more, 1));
  expect(pageInView(fewer)).toBe(1);
  expect(windowsOn(fewer).map(({ id }) => id)).toEqual(['on 2', 'new']);
});
