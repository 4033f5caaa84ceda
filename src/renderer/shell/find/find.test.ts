import type { EntityType } from '@shared/store/cardTypes';
import type { FindEntry } from '@shared/store/findEntry';
import { beforeEach, expect, test, vi } from 'vitest';
import type { ActionItem } from './paletteItem';
import { readRecent, rememberRecent } from './recentItems';
import { indexItems, searchItems } from './searchItems';

const card = (name: string, detail = '', type: EntityType = 'NPC'): FindEntry => ({
  kind: 'card',
  id: name,
  name,
  type,
  detail,
});
const action = (name: string): ActionItem => ({
  kind: 'action',
  id: name,
  name,
  detail: 'Clock',
  run: () => {},
});

const index = indexItems([
  card('Windmill'),
  card('Sara', 'Runs the mill'),
  card('Old Mill', 'A ruin by the grey armor smith', 'LOCATION'),
  card('Millicent'),
  card('The Mill Wheel'),
  action('Mill about'),
  card('Gray Gate', '#harbour'),
  { kind: 'secret', id: 's', name: 'Mill fire: Sara lit it', detail: '' },
  // Of a book that isn't here: after all that is.
  {
    kind: 'rule',
    id: 'r',
    name: 'Mill Ring',
    detail: 'Magic item',
    entry: { name: 'Mill Ring', text: '', isElsewhere: true },
    window: 'items',
    tab: 'items',
    entryKey: 'r',
  },
  { kind: 'table', id: 't', name: 'Loot', detail: 'Treasure' },
  card('Zoë’s Anchor'),
  card('Selling treasure'),
  card('Oona', 'Keeps treasure'),
  { ...card('Lantern'), tags: ['town', 'Harbour'] } as FindEntry,
]);

test.each([
  // The start of the name ("The" aside; things to do come last), of a word, anything in the name, then what is said about it.
  {
    query: 'mill',
    names: [
      'Millicent',
      'The Mill Wheel',
      'Mill about',
      'Old Mill',
      'Windmill',
      'Mill fire: Sara lit it',
      'Sara',
      'Mill Ring',
    ],
  },
  { query: '>', names: ['Mill about'] },
  { query: '@ mill', names: ['Millicent', 'The Mill Wheel', 'Old Mill', 'Windmill', 'Sara'] },
  { query: '#harb', names: ['Lantern', 'Gray Gate'] },
  { query: 'grey', names: ['Gray Gate', 'Old Mill'] },
  { query: 'armour', names: ['Old Mill'] },
  { query: 'treasure', names: ['Loot', 'Selling treasure', 'Oona'] },
  { query: "zoe's", names: ['Zoë’s Anchor'] },
  { query: 'dragon', names: [] },
])('"$query" finds $names', ({ query, names }) => {
  expect(searchItems(index, query).map(({ name }) => name)).toEqual(names);
});

const stored = new Map<string, string>();
beforeEach(() => {
  stored.clear();
  vi.stubGlobal('localStorage', {
    getItem: (key: string) => stored.get(key) ?? null,
    setItem: (key: string, value: string) => stored.set(key, value),
  });
});

test('the last five are remembered, each once; what cannot be read is none', () => {
  for (const name of ['a', 'b', 'c', 'a', 'd', 'e', 'f']) rememberRecent(card(name));
  expect(readRecent().map(({ id }) => id)).toEqual(['f', 'e', 'd', 'a', 'c']);

  for (const text of ['{', '{"a":1}', 'null']) {
    stored.set('cv.recent', text);
    expect(readRecent()).toEqual([]);
  }
  const broken = [null, 7, { kind: 'card', id: 'x', name: 'X' }, { ...card('x'), type: 'GHOST' }];
  stored.set('cv.recent', JSON.stringify([...broken, card('Mira')]));
  expect(readRecent().map(({ id }) => id)).toEqual(['Mira']);
});
