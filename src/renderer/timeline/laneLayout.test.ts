import type { ActView, TimelineStoryline, TimelineView } from '@shared/timeline/view';
import { expect, test } from 'vitest';
import { daysShown, fittingZoom, layOutLanes, ZOOM } from './laneLayout';

const HOUR = 60;
const DAY = 24 * HOUR;

function view(spans: [startMin: number, endMin: number][], nowMin = 0): TimelineView {
  return {
    nowMin,
    moonOffsetDays: 0,
    storylines: [{ storylineId: 'tide' } as TimelineStoryline],
    acts: spans.map(
      ([startMin, endMin]) =>
        ({
          storylineId: 'tide',
          startMin,
          endMin,
          plannedStartMin: startMin,
          plannedEndMin: endMin,
        }) as ActView,
    ),
    triggers: [],
  };
}

const SETTINGS = { folded: new Set<string>(), heights: {} };
const lanesOf = (all: TimelineView, settings = SETTINGS) =>
  layOutLanes(all, { firstDay: daysShown(all).firstDay, pxPerDay: 140 }, settings);

test('seven days are shown, or from the first act before Day 1 to the day after the last', () => {
  expect(daysShown(view([[0, DAY]], 2 * DAY))).toEqual({ firstDay: 0, days: 7 });
  expect(daysShown(view([[0, 19.5 * DAY]]))).toEqual({ firstDay: 0, days: 22 });
  expect(daysShown(view([[0, DAY]], 100_000 * DAY))).toEqual({ firstDay: 0, days: 100_002 });
  expect(daysShown(view([[-11.5 * DAY, -DAY]]))).toEqual({ firstDay: -12, days: 19 });
});

test('the zoom stays within bounds, and lower where an act lies a hundred thousand days away', () => {
  expect([41 / 1.4, 600 * 1.4, 140 * 1.4].map((px) => fittingZoom(px, 7))).toEqual([40, 800, 196]);
  expect([100_000, 1_300_000].map((days) => fittingZoom(ZOOM.max, days))).toEqual([320, 24]);
});

test.each<[string, [number, number][], object[], number]>([
  [
    'an act as long as it takes',
    [[DAY, 3 * DAY]],
    [{ left: 140, width: 276, top: 12, height: 96 }],
    120,
  ],
  [
    'short acts in rows, where they would cover each other',
    [
      [0, 6 * HOUR],
      [12 * HOUR, 18 * HOUR],
      [DAY, 2 * DAY],
    ],
    [
      { left: 0, width: 96, top: 12, height: 58 },
      { left: 70, width: 96, top: 74, height: 58 },
      { left: 140, width: 136, top: 12, height: 58 },
    ],
    148,
  ],
  [
    'what began before Day 1 on its own day',
    [
      [-3 * DAY, -2 * DAY],
      [-DAY, DAY],
    ],
    [
      { left: 0, width: 136 },
      { left: 280, width: 276 },
    ],
    120,
  ],
])('a lane shows %s', (_, spans, blocks, height) => {
  const [lane] = lanesOf(view(spans));
  expect(lane).toMatchObject({ blocks, height });
});

test('a folded lane is a thin row without acts, and the others move up', () => {
  const { storylines, ...rest } = view([[0, DAY]]);
  const both = {
    ...rest,
    storylines: [...storylines, { storylineId: 'crypt' } as TimelineStoryline],
  };
  const settings = { folded: new Set(['tide']), heights: { crypt: 300 } };
  expect(lanesOf(both, settings)).toMatchObject([
    { top: 0, height: 32, blocks: [] },
    { top: 32, height: 300 },
  ]);
});
