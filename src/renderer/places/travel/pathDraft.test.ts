import { useWindow } from '@renderer/store/useWindow';
import { beforeEach, expect, test, vi } from 'vitest';
import { pathDraft } from './pathDraft';
import { openTravels, useTravels } from './travels';

const points = () => useTravels.getState().draft?.points;

beforeEach(() => {
  useTravels.setState({ mapId: 'coast', draft: null });
  pathDraft.begin();
  for (const x of [10, 10, 20, 30]) pathDraft.add([x, 0]);
});

test('a double click is one point, a drag one change, and each is taken back by itself', () => {
  pathDraft.finish();
  pathDraft.insert(1, [15, 5]);
  pathDraft.move(1, [15, 50]);
  pathDraft.letGo();
  pathDraft.move(1, [16, 60]);
  pathDraft.move(1, [17, 70]);
  expect(points()?.[1]).toEqual([17, 70]);
  pathDraft.undo();
  expect(points()?.[1]).toEqual([15, 50]);
  pathDraft.undo();
  expect(points()).toEqual([
    [10, 0],
    [20, 0],
    [30, 0],
  ]);
});

test('a path that was cancelled is taken up again, and outlives a look at another screen', () => {
  const goOn = vi.fn();
  pathDraft.cancel(goOn);
  expect(points()).toBeUndefined();
  useWindow.getState().message!.action!.run();
  expect(points()).toHaveLength(3);
  expect(goOn).toHaveBeenCalledOnce();
  openTravels('coast', 'sheet');
  expect(points()).toHaveLength(3);
  openTravels('city', 'sheet');
  expect(points()).toBeUndefined();
});
