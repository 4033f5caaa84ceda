import { afterEach, expect, test, vi } from 'vitest';
import { singly } from './useOnce';

afterEach(() => {
  vi.unstubAllGlobals();
  vi.useRealTimers();
});

test('a double click is one press, even if the first half has been answered; later presses count', async () => {
  vi.useFakeTimers();
  const step = vi.fn(async () => {});
  const press = singly(step);
  const click = async (detail: number, afterMs: number) => {
    vi.advanceTimersByTime(afterMs);
    vi.stubGlobal('event', { detail });
    await press();
    return step.mock.calls.length;
  };
  expect(await click(1, 1000)).toBe(1);
  expect(await click(2, 250)).toBe(1);
  expect(await click(3, 250)).toBe(2);
  expect(await click(1, 50)).toBe(3);
});
