import type { Line } from '@main/notes/files/pdf/lines';
import { expect, test } from 'vitest';
import { withMarginHeads, withRatedNames } from './marginHeads';

const line = (text: string, left: number, right: number, y: number): Line => ({
  text,
  left,
  right,
  y,
  size: 10,
  face: text[0] === '#' ? 'heading 1' : 'text',
  fonts: [],
});

test('a name in the margin stands above the text beside it, and one within the text stays', () => {
  const page = [
    line('A story ends.', 170, 300, 100),
    line('Large giant', 170, 260, 130),
    line('AC 11', 170, 220, 142),
    line('## Brine', 80, 158, 131),
    line('## Ogre', 110, 158, 143),
  ];
  expect(withMarginHeads(page).map(({ text }) => text)).toEqual([
    'A story ends.',
    '## Brine Ogre',
    'Large giant',
    'AC 11',
  ]);
  const plain = [line('A story ends.', 70, 300, 100), line('## Ogre', 110, 158, 120)];
  expect(withMarginHeads(plain)).toEqual(plain);
});

test('a rating at the other end of the line stands behind the name, however long that is', () => {
  const page = [
    line('# CR 14', 270, 300, 101),
    line('# Brine Ogre', 70, 130, 100),
    line('[f1] Large giant', 70, 130, 112),
    line('# Brine Ogre of', 70, 150, 200),
    line('[f1] **CR 1/2**', 270, 300, 201),
    line('# the Marsh', 70, 120, 212),
    line('[f1] AC', 70, 90, 300),
    line('[f1] CR 3', 270, 300, 300),
  ];
  expect(withRatedNames(page).map(({ text }) => text)).toEqual([
    '# Brine Ogre CR 14',
    '[f1] Large giant',
    '# Brine Ogre of',
    '# the Marsh CR 1/2',
    '[f1] AC',
    '[f1] CR 3',
  ]);
});

test('a rating in the next column stays in its own block', () => {
  const page = [
    line('# Brine Ogre', 70, 130, 100),
    line('[f1] Large giant', 70, 130, 112),
    line('[f1] Languages Giant', 320, 420, 88),
    line('[f1] Challenge 5 (1,800 XP)', 320, 430, 100),
  ];
  expect(withRatedNames(page)).toEqual(page);
});
