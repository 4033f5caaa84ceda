import { useWindow } from '@renderer/store/useWindow';
import { rectangle } from '@tests/outlines';
import { beforeEach, expect, test, vi } from 'vitest';
import { outline, useOutline } from './outline';
import { outlineWithoutRegion, stopOutline } from './stopOutline';

const square = rectangle(0, 0, 10, 10);
const corners = () => useOutline.getState().corners;
const picked = () => useOutline.getState().picked;

beforeEach(() => {
  outline.end();
  outline.begin({ mapId: 'coast', regionId: 'isle' }, square);
});

test('a corner that is dragged keeps its distance to the hand, and comes back in one step', () => {
  outline.hold(2, [11, 11]);
  outline.drag([15, 12]);
  outline.drag([31, 21]);
  outline.letGo();
  outline.drag([99, 99]);
  expect(corners()[2]).toEqual([30, 20]);
  outline.undo();
  expect(corners()).toEqual(square);
  outline.undo();
  expect(corners()).toEqual(square);
});

test('new corners go into the nearest edge, or half-way to the next one, and are picked', () => {
  outline.setAdding(true);
  outline.insert([5, 9]);
  expect(corners()[3]).toEqual([5, 9]);
  expect(useOutline.getState()).toMatchObject({ picked: [3], isAdding: false });
  outline.insertAfter(4);
  expect(corners().at(-1)).toEqual([0, 5]);
  expect(picked()).toEqual([5]);
});

test('picked corners go together, as long as an area is left', () => {
  outline.pickAlso(0);
  outline.pickAlso(2);
  outline.remove();
  expect(corners()).toBe(square);
  expect(useWindow.getState().message?.text).toBe('A region needs at least 3 corners.');
  outline.pickAlso(0);
  outline.remove();
  expect(corners()).toEqual([square[0], square[1], square[3]]);
  expect(picked()).toEqual([]);
});

test('an outline that was left, or whose region is gone, can be taken up again', () => {
  const sheet = { setMode: vi.fn(), pick: vi.fn() };
  outline.remove([3]);
  const three = corners();
  stopOutline(sheet);
  expect(corners()).toEqual([]);
  useWindow.getState().message!.action!.run();
  expect(corners()).toEqual(three);
  expect(sheet.pick).toHaveBeenCalledWith('isle');
  expect(sheet.setMode).toHaveBeenLastCalledWith('edit');

  outlineWithoutRegion(sheet);
  useWindow.getState().message!.action!.run();
  outline.begin({ mapId: 'coast', regionId: null });
  expect(corners()).toEqual(three);
  expect(sheet.setMode).toHaveBeenLastCalledWith('draw');
});
