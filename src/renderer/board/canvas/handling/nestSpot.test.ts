import { expect, test } from 'vitest';
import { type Box, overlap } from '../boxes';
import { nestBox } from '../content/frames';
import { NestingTree } from '../content/nesting';
import { roomOf, spotInNest } from './nestSpot';

const CARD = { w: 220, h: 60 };
const PLACES = ['town', 'inn', 'shop', 'quay'];

test('cards dropped into a building in a town lie on nothing, and no frame grows over a neighbour', () => {
  const inside = new Map<string, string>();
  const boxes = new Map<string, Box>([
    ['town', { x: 0, y: 0, ...CARD }],
    ['quay', { x: 0, y: 420, ...CARD }],
  ]);
  const nests = new Set(PLACES);
  const tree = () =>
    new NestingTree(
      [...boxes.keys()].map((id) => ({
        id,
        inside: inside.get(id),
        folded: false,
        nests: nests.has(id),
      })),
    );
  const drop = (id: string, homeId: string, h = CARD.h) => {
    const from = { x: 0, y: 0, w: CARD.w, h };
    const room = roomOf(id, { boxes: new Map([[id, from]]), nests, tree: tree() })!;
    const spot = spotInNest(room, { homeId, boxes, nests, tree: tree(), joined: new Map() });
    boxes.set(id, { ...from, x: spot.x - room.x, y: spot.y - room.y });
    inside.set(id, homeId);
  };
  drop('inn', 'town');
  drop('shop', 'town');
  drop('bea', 'inn', 80);

  const frame = (id: string) => nestBox(id, tree(), (other) => boxes.get(other))!;
  for (const [id, others] of [
    ['inn', ['town', 'shop', 'quay']],
    ['town', ['quay']],
  ] as const) {
    for (const other of others) expect(overlap(frame(id), boxes.get(other)!)).toBe(false);
  }
  // The frame of the town goes around that of the inn.
  expect(frame('town').x).toBeLessThan(frame('inn').x);
});
