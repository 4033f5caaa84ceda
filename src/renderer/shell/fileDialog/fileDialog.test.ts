import type { FileQuestion, FoundPath } from '@shared/shell/fileDialog';
import { matchesFilter, withExtension } from '@shared/shell/fileDialog';
import { expect, test } from 'vitest';
import { nextStep } from './nextStep';

test.each<{ kind: FileQuestion['kind']; is: FoundPath['is']; step: string }>([
  { kind: 'open', is: 'file', step: 'choose' },
  { kind: 'open', is: 'folder', step: 'go in' },
  { kind: 'open', is: 'new', step: 'There is no file /x/a' },
  { kind: 'folder', is: 'folder', step: 'choose' },
  { kind: 'folder', is: 'file', step: 'There is no folder /x/a' },
  { kind: 'save', is: 'new', step: 'choose' },
  { kind: 'save', is: 'file', step: 'ask to replace' },
  { kind: 'save', is: 'folder', step: 'go in' },
  { kind: 'save', is: 'nowhere', step: 'There is no folder for /x/a' },
])('$kind with a name that is $is: $step', ({ kind, is, step }) => {
  const next = nextStep(kind, { path: '/x/a', is });
  expect('problem' in next ? next.problem : next.do).toBe(step);
});

test('a new file gets the extension of its kind, unless it was typed', () => {
  const images = { name: 'Images', extensions: ['png', 'jpg'] };
  expect(['map', 'map.JPG', 'map.v2'].map((name) => withExtension(name, images))).toEqual([
    'map.png',
    'map.JPG',
    'map.v2.png',
  ]);
  expect(matchesFilter('map.txt', { name: 'All', extensions: ['*'] })).toBe(true);
});
