import { useWindow } from '@renderer/store/useWindow';
import { nextQuestion } from '@tests/nextQuestion';
import { beforeEach, expect, test, vi } from 'vitest';
import { orderFor, plainBoxTitle, saveOrder, useBoxes } from './boxStore';
import { useOrderScope } from './orderScope';

test.each([
  ['3 Scenes', 'Scenes'],
  ['2 Scenes ⧉ Window', 'Scenes'],
  ['Scenes ⧉', 'Scenes'],
  ['1984', '1984'],
  ['At a glance', 'At a glance'],
])('a box headed "%s" is kept as "%s"', (heading, title) =>
  expect(plainBoxTitle(heading)).toBe(title),
);

const showSheet = (id: string) =>
  useWindow.setState({ screen: 'sheet', sheet: { entity: { id, type: 'NPC' } } as never });

let stored: Map<string, string>;
beforeEach(() => {
  stored = new Map();
  vi.stubGlobal('localStorage', {
    getItem: (key: string) => stored.get(key) ?? null,
    setItem: (key: string, value: string) => stored.set(key, value),
  });
  useBoxes.setState({ orders: {}, folds: [] });
});

test('a card keeps an order of its own until one for its type is saved on its sheet', async () => {
  showSheet('mira');
  useOrderScope.setState({ scope: 'card' });
  await saveOrder('sheet|main', ['B', 'A']);
  showSheet('pell');
  expect(orderFor('sheet|main')).toBeUndefined();
  useOrderScope.setState({ scope: 'type' });
  await saveOrder('sheet|main', ['C', 'A', 'B']);

  showSheet('mira');
  expect(orderFor('sheet|main')).toEqual(['B', 'A']);
  // Another tab's boxes stand in the same place, and keep their order.
  await saveOrder('sheet|main', ['D', 'A']);
  expect(orderFor('sheet|main')).toEqual(['D', 'A', 'B']);
  showSheet('pell');
  expect(orderFor('sheet|main')).toEqual(['D', 'A', 'B']);
});

test('a dismissed question saves nothing', async () => {
  showSheet('mira');
  useOrderScope.setState({ scope: null });
  const saved = saveOrder('sheet|main', ['B', 'A']);
  (await nextQuestion()).props.onAnswer(null);
  await saved;
  expect(orderFor('sheet|main')).toBeUndefined();
  expect(stored.size).toBe(0);
});
