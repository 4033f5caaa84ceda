import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { NudgeBatcher } from './NudgeBatcher';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => vi.useRealTimers());

/** A stored clock at that minute, whose moves are answered by `answer`. */
function clockAt(minute: number) {
  let stored = minute;
  const sent: number[] = [];
  let answerNext: (works: boolean) => void = () => {};
  const batcher = new NudgeBatcher(
    (deltaMin) => {
      sent.push(deltaMin);
      return new Promise((resolve) => {
        answerNext = (works) => {
          if (works) stored += deltaMin;
          resolve(works ? stored : undefined);
        };
      });
    },
    () => stored,
  );
  const answer = async (works = true) => {
    answerNext(works);
    await vi.advanceTimersByTimeAsync(0);
  };
  const moveElsewhere = (minutes: number) => {
    stored += minutes;
  };
  return { batcher, sent, answer, moveElsewhere };
}

test('a rest between the presses and their request takes nothing from either', async () => {
  const { batcher, sent, answer, moveElsewhere } = clockAt(600);
  batcher.nudge(60);
  batcher.nudge(60);
  moveElsewhere(480);
  vi.advanceTimersByTime(300);
  expect(sent).toEqual([120]);
  await answer();
  expect(batcher.shown()).toBe(1200);
});

test('a burst of presses shows at once and is sent as one move', async () => {
  const { batcher, sent, answer } = clockAt(600);
  const shown: number[] = [];
  batcher.subscribe(() => shown.push(batcher.shown()));
  for (const deltaMin of [15, 15, 60]) {
    batcher.nudge(deltaMin);
    vi.advanceTimersByTime(299);
  }
  expect([shown, sent]).toEqual([[615, 630, 690], []]);
  vi.advanceTimersByTime(1);
  expect(sent).toEqual([90]);
  await answer();
  expect(batcher.shown()).toBe(690);
});

test.each([
  { presses: [15, -15], from: 600, moves: [] },
  { presses: [-60], from: 30, moves: [-30] },
])('$presses from minute $from sends $moves', ({ presses, from, moves }) => {
  const { batcher, sent } = clockAt(from);
  for (const deltaMin of presses) batcher.nudge(deltaMin);
  vi.advanceTimersByTime(300);
  expect(sent).toEqual(moves);
  expect(batcher.shown()).toBe(Math.max(0, from + presses.reduce((sum, delta) => sum + delta)));
});

test('a press while a move is on its way follows it at once, or falls with it', async () => {
  const { batcher, sent, answer } = clockAt(600);
  batcher.nudge(60);
  void batcher.flush();
  batcher.nudge(15);
  vi.advanceTimersByTime(300);
  expect(sent).toEqual([60]);
  await answer();
  expect(sent).toEqual([60, 15]);

  batcher.nudge(15);
  await answer(false);
  expect(sent).toEqual([60, 15]);
  expect(batcher.shown()).toBe(660);
});
