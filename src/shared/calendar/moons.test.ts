import { expect, test } from 'vitest';
import { dayOfDate } from './dates';
import type { MoonLook } from './definition';
import { lookLabel, lookOn, putLook, tintByLook } from './moonLooks';
import { moonAt, moonFrom, nextPhaseDay } from './moons';
import { presetCalendar } from './presets';

test.each([
  { daysSinceFull: 0, name: 'Full moon', illumination: 1, nightsUntilFull: 0 },
  { daysSinceFull: 1, name: 'Full moon', illumination: 0.989, nightsUntilFull: 0 },
  { daysSinceFull: -1, name: 'Full moon', illumination: 0.989, nightsUntilFull: 1 },
  { daysSinceFull: 14.75, name: 'New moon', illumination: 0, nightsUntilFull: 15 },
  {
    daysSinceFull: 14.75 + 29.5 / 16,
    name: 'Waxing crescent',
    illumination: 0.038,
    nightsUntilFull: 13,
  },
  { daysSinceFull: 7.5, name: 'Last quarter', illumination: 0.487, nightsUntilFull: 22 },
])('$daysSinceFull days after full it is $name', ({ daysSinceFull, illumination, ...state }) => {
  const moon = moonFrom(daysSinceFull, 29.5);
  expect(moon).toMatchObject(state);
  expect(moon.illumination).toBeCloseTo(illumination, 3);
});

test('a moon is full at midnight of its full date, and a cycle later', () => {
  const harptos = presetCalendar('harptos')!;
  const selune = harptos.moons[0]!;
  const fullDay = dayOfDate(harptos, selune.full);
  expect(moonAt(harptos, selune, fullDay * 1440).phase).toBe(0.5);

  const krynn = presetCalendar('krynn')!;
  const nuitari = krynn.moons[2]!;
  expect(nextPhaseDay(krynn, nuitari, 1)).toBe(8);
  expect(nextPhaseDay(krynn, nuitari, 8)).toBe(8);
  // New at midnight of day 4: the turn lies at the end of day 3.
  expect(nextPhaseDay(krynn, nuitari, 0, 'new')).toBe(3);
});

const aLook = (look: Partial<MoonLook>): MoonLook => ({
  look: 'blood',
  colour: '#b3261e',
  strength: 60,
  shape: 'round',
  from: 0,
  to: null,
  ...look,
});

test('a new look cuts its nights out of the looks before it', () => {
  const nights = (looks: MoonLook[]) => looks.map(({ look, from, to }) => [look, from, to]);
  const withBlood = putLook([aLook({ look: 'fey', from: 5 })], aLook({ from: 10, to: 12 }));
  expect(nights(withBlood)).toEqual([
    ['fey', 5, 9],
    ['blood', 10, 12],
    ['fey', 13, null],
  ]);
  const normalAgain = putLook(withBlood, aLook({ look: 'normal', colour: null, from: 11, to: 11 }));
  expect(nights(normalAgain)).toEqual([
    ['fey', 5, 9],
    ['blood', 10, 10],
    ['blood', 12, 12],
    ['fey', 13, null],
  ]);
  expect(lookOn(normalAgain, 12)).toEqual(aLook({ from: 12, to: 12 }));
  expect(lookOn(normalAgain, 11)).toBeUndefined();
});

test('a shape shows without a colour; a colour without strength does not', () => {
  const shattered = aLook({ shape: 'shattered', colour: null });
  expect(lookOn([shattered], 3)).toBe(shattered);
  expect(lookOn([aLook({ strength: 0 })], 3)).toBeUndefined();
});

test('looks tint the moon and say how long they last', () => {
  expect(tintByLook('#f3ead2', aLook({}))).toBe('#c3574b');
  expect(tintByLook('#f3ead2', aLook({ strength: 85 }))).toBe('#b3261e');
  const label = (look: Partial<MoonLook>) => lookLabel(aLook(look), 3, (day) => `day ${day}`);
  expect(label({})).toBe('Blood moon · for good');
  expect(label({ to: 3 })).toBe('Blood moon · tonight only');
  expect(label({ look: 'own', to: 5 })).toBe('Own look · until day 5');
});
