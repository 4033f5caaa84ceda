import { expect, test } from 'vitest';
import { readRoute, routeFor, windowLook } from './windowKinds';

test.each([
  {
    opens: 'window:popScreen',
    input: { screen: 'timeline' },
    route: 'screen/timeline',
    shows: { kind: 'screen', screen: 'timeline' },
    look: { title: 'Corvane · Timeline', place: 'screen/timeline' },
  },
  {
    opens: 'window:focusScreen',
    input: { screen: 'timeline' },
    route: 'screen/timeline',
    shows: { kind: 'screen', screen: 'timeline' },
    look: {},
  },
  {
    opens: 'window:popScreen',
    input: { screen: 'desk-timer' },
    route: 'screen/desk-timer',
    shows: { kind: 'deskWindow', screen: 'desk-timer' },
    look: { title: 'Corvane · Desk', size: { width: 640, height: 520 } },
  },
  {
    opens: 'notes:popNote',
    input: { id: 'a-1' },
    route: 'note/a-1',
    shows: { kind: 'note', id: 'a-1' },
    look: { place: 'note', needsCampaign: true },
  },
  {
    opens: 'prep:popout',
    input: { number: 3, part: 'npc:a/1 %' },
    route: 'prep/3/npc%3Aa%2F1%20%25',
    shows: { kind: 'prep', number: '3', part: 'npc:a/1 %' },
    look: { place: 'prep/npc' },
  },
  { opens: 'players:popout', route: 'players', shows: { kind: 'players' }, look: {} },
  { opens: 'notes:popout', route: 'journal', shows: { kind: 'journal' }, look: {} },
])('$opens opens $route, which leads back to what was asked', (row) => {
  expect(routeFor(row.opens, row.input)).toBe(row.route);
  expect(readRoute(row.route)).toEqual(row.shows);
  expect(windowLook(row.route)).toMatchObject(row.look);
});

test.each(['', 'journal/2', 'prep/three/npc', 'prep/3/%', 'prep/3/%ff', 'note/', 'elsewhere'])(
  'the address "%s" leads to the main window',
  (route) => {
    expect(readRoute(route)).toEqual({ kind: 'main' });
  },
);

test('other requests open nothing', () => {
  expect(routeFor('entity:update', { id: 'a' })).toBeUndefined();
});
