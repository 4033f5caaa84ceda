import type { RegionView } from '@shared/places/places';
import { rectangle } from '@tests/outlines';
import { expect, test } from 'vitest';
import { type LabelChoice, labelLayout } from './labelLayout';

function aPlace(name: string, x: number, y: number, more: Partial<RegionView> = {}): RegionView {
  return {
    id: name,
    locationId: `the card of ${name}`,
    name,
    polygon: rectangle(x - 10, y - 10, 20, 20),
    parentLocationId: null,
    colour: null,
    kind: 'town',
    biome: null,
    buildings: [],
    occupants: [],
    occupantTypes: [],
    ...more,
  };
}

const ALL: LabelChoice = {
  occupants: true,
  buildings: true,
  pickedId: null,
  party: null,
  hasTokens: true,
};

const said = (places: RegionView[], scale = 1, choice: Partial<LabelChoice> = {}) =>
  Object.fromEntries(
    labelLayout(places, scale, { ...ALL, ...choice }).map(
      ({ region, isShown, occupants, buildings }) => [
        region.name,
        isShown && [occupants, buildings],
      ],
    ),
  );

test('a village gives way to the city beside it, unless the party is there, and comes back nearby', () => {
  const city = aPlace('Vessary', 100, 100, { kind: 'city' });
  const village = aPlace('Old Ferry', 120, 105, { kind: 'village' });
  const places = [village, city];
  expect(said(places)).toMatchObject({ Vessary: expect.anything(), 'Old Ferry': false });
  expect(
    said(places, 1, { party: { x: 500, y: 500, locationId: village.locationId } })['Old Ferry'],
  ).toBeTruthy();
  expect(said(places, 8)['Old Ferry']).toBeTruthy();
});

test('two people are named where there is room, more are counted', () => {
  const two = aPlace('Fernholt', 100, 100, {
    occupants: ['Agnes Roe', 'Tobin Ashe'],
    occupantTypes: ['NPC', 'NPC'],
    buildings: ['Forge', 'Inn', 'Mill'],
  });
  const more = aPlace('Vessary', 400, 100, {
    occupants: ['Aldo', 'Bea', 'The toll'],
    occupantTypes: ['NPC', 'NPC', 'ENCOUNTER'],
  });
  expect(said([two, more])).toEqual({
    Fernholt: ['Agnes Roe · Tobin Ashe', 'Forge, Inn +1'],
    Vessary: ['2 NPCs · 1 Encounter', null],
  });
  const beside = aPlace('Saltmoor', 185, 125);
  expect(said([two, beside]).Fernholt).toEqual(['2 NPCs', 'Forge, Inn +1']);
});

test('a picked town and the land around it, where the party is, are both read', () => {
  const land = aPlace('The Marrow Coast', 104, 112, { kind: 'region', locationId: 'coast' });
  land.polygon = rectangle(64, 72, 80, 80);
  const town = aPlace('Vessary', 100, 100);
  const party = { x: 95, y: 100, locationId: 'coast' };
  const [first, second] = labelLayout([town, land], 1, { ...ALL, party, pickedId: town.id });
  const tops = [first!, second!].map(({ point, down }) => point[1] + down);
  expect([first!.region.name, first!.isShown, second!.isShown]).toEqual([land.name, true, true]);
  expect(Math.abs(tops[0]! - tops[1]!)).toBeGreaterThan(20);
});

test('the name of the place where the party stands is read below its token', () => {
  const [label] = labelLayout([aPlace('Vessary', 100, 100)], 1, {
    ...ALL,
    party: { x: 102, y: 95, locationId: null },
  });
  expect(label!.down).toBeGreaterThan(20);
  expect(label!.point).toEqual([100, 100]);
});

test('names stay clear of a caravan, too, on the nearer side of it', () => {
  const village = aPlace('Old Ferry', 100, 100, { kind: 'village' });
  const topWith = (others: [number, number][]) =>
    labelLayout([village], 1, { ...ALL, others })[0]!.down;
  const alone = topWith([]);
  expect(alone).toBeGreaterThan(0);
  expect(topWith([[300, 100]])).toBe(alone);
  expect(topWith([[110, 125]])).toBeLessThan(-20);
  expect(topWith([[110, 80]])).toBeGreaterThan(alone);
  // The date on a way stands above the place where the day begins.
  const [dated] = labelLayout([village], 1, { ...ALL, midnights: [[110, 150]] });
  expect(dated!.down).toBeLessThan(-20);
});

test('the names of places at the sides of a picture lie within it', () => {
  const places = [aPlace('The Ironfen Marsh', 20, 100), aPlace('The Sorrow Deep', 980, 200)];
  for (const { region, point } of labelLayout(places, 0.5, { ...ALL, width: 1000 })) {
    const half = region.name.length * 3;
    expect(point[0] * 0.5).toBeGreaterThan(half);
    expect(point[0] * 0.5).toBeLessThan(500 - half);
  }
});

test('a land whose name finds no way round the tokens goes without it', () => {
  const land = aPlace('Fernmark', 100, 100, { kind: 'region' });
  const party = { x: 100, y: 100, locationId: null };
  expect(said([land], 1, { party }).Fernmark).toBeTruthy();
  expect(said([land], 1, { party, others: [[100, 160]] }).Fernmark).toBe(false);
});
