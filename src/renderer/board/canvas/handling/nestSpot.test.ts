import { expect, test } from 'vitest';
import { type Box, overlap } from '../boxes';
import { nestBox } from '../content/frames';
import { NestingTree } from '../content/nesting';
import { spotInNest } from './nestSpot';

const item = (id: string, inside?: string) => ({ id, inside, folded: false, nests: true });
const CARD = { w: 220, h: 120 };
const at = (x: number, y: number): Box => ({ x, y, ...CARD });

test('a card dropped onto a building in a building lets neither grow over its neighbours', () => {
  const boxes = new Map([
    ['town', at(0, 0)],
    ['inn', at(0, 160)],
    ['shop', at(0, 320)],
    ['quay', at(0, 480)],
  ]);
  const tree = new NestingTree([
    item('town'),
    item('inn', 'town'),
    item('shop', 'town'),
    item('quay'),
  ]);
  const spot = spotInNest(at(10, 170), { homeId: 'inn', boxes, tree, joined: new Map() });
  boxes.set('cellar', { ...CARD, ...spot });
  const after = new NestingTree([
    item('town'),
    item('inn', 'town'),
    item('shop', 'town'),
    item('quay'),
    item('cellar', 'inn'),
  ]);
  const frame = (id: string) => nestBox(id, after, (other) => boxes.get(other))!;
  expect(overlap(frame('inn'), boxes.get('shop')!)).toBe(false);
  expect(overlap(frame('town'), boxes.get('quay')!)).toBe(false);
  // The frame of the town goes around that of the inn.
  expect(frame('town').x).toBeLessThan(frame('inn').x);
});
