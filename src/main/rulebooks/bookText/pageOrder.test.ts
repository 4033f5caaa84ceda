import { expect, test } from 'vitest';
import { PageOrder } from './pageOrder';

const column = (left: number, from: number, ...texts: string[]) =>
  texts.map((text, at) => ({
    text: text.startsWith('#') ? text : `[f0] ${text}`,
    left,
    right: left + 240,
    y: from + 12 * at,
    size: 10,
    face: text.startsWith('#') ? 'heading 2' : 'text 0',
    fonts: [{ font: 'scan', text }],
  }));

test('a scanned stat block as wide as the page, with two columns, stands between the texts above and below it', () => {
  const page = [
    ...column(
      40,
      50,
      '## Salt Bell',
      'Wondrous item, rare',
      'It rings under water for whoever is',
      'lost there. You hear it for as long',
    ),
    ...column(
      320,
      50,
      'as you hold your breath. It never',
      'rings twice in one night.',
      '## Ferry Coin',
      'Ring, common',
    ),
    ...column(
      40,
      130,
      '## Brine Ogre',
      'Large giant, chaotic evil',
      'Armor Class 11',
      'Hit Points 68 (8d10 + 24)',
      'Speed 40 ft.',
    ),
    ...column(
      320,
      130,
      'Challenge 3 (700 XP)',
      'Actions',
      'Club. Melee Weapon Attack: +6 to hit,',
      'reach 5 ft., one target. Hit: 8',
      '(1d8 + 4) bludgeoning damage.',
    ),
    ...column(40, 230, '## The Last Ferry', 'It came home late.'),
    ...column(320, 230, 'Nobody asked it why.', 'It had salt on its boots.'),
  ];
  const order = new PageOrder()
    .nextOfScan(page, 600)
    .flatMap(({ lines }) => lines.map(({ text }) => text.replace('[f0] ', '')));
  expect(order.slice(3, 9)).toEqual([
    'lost there. You hear it for as long',
    'as you hold your breath. It never',
    'rings twice in one night.',
    '## Ferry Coin',
    'Ring, common',
    '## Brine Ogre',
  ]);
  expect(order.indexOf('Speed 40 ft.') + 1).toBe(order.indexOf('Challenge 3 (700 XP)'));
});
