import type { CardBrief } from '@shared/sessions/wordLinks';
import { expect, test } from 'vitest';
import { shownCard, tabsOf, withCard, withoutCard, withoutParty } from './openCards';
import { foldOf, pickerGroups } from './pickerGroups';

test('tabs: the last one is shown when the one shown is closed, and a card that is asked for again goes last', () => {
  const open = { cardIds: ['a', 'b', 'c'], cardId: 'b', noParty: true };
  expect(withoutCard(open, 'b')).toMatchObject({ cardIds: ['a', 'c'], cardId: 'c' });
  expect(withoutCard(open, 'c')).toMatchObject({ cardIds: ['a', 'b'], cardId: 'b' });
  expect(withCard(open, 'a')).toMatchObject({ cardIds: ['b', 'c', 'a'], cardId: 'a' });
  const one = { cardIds: [], cardId: 'a', noParty: true };
  expect([tabsOf(one), shownCard(one)]).toEqual([['a'], 'a']);
  expect(shownCard(withoutCard(one, 'a'))).toBeUndefined();
});

test('the party’s place is shown until a card is, and the last card comes when it is closed', () => {
  const open = { cardIds: ['a', 'b'], cardId: '', noParty: false };
  expect(shownCard(open)).toBeUndefined();
  expect(withoutParty(open)).toMatchObject({ cardId: 'b', noParty: true });
  expect(withoutParty({ ...open, cardId: 'a' })).toMatchObject({ cardId: 'a' });
});

const card = (name: string, more: Partial<CardBrief> = {}): CardBrief =>
  ({ id: name, name, type: 'NPC', status: 'active', created: '', ...more }) as CardBrief;
const CARDS = [
  card('Dunstan Pell', { created: '2027-01-02' }),
  card('Jory Pell', { created: '2027-01-03' }),
  card('Old Ferry', { type: 'LOCATION' }),
  card('Vessary', { type: 'LOCATION' }),
  card('Captain Marr', { status: 'defunct' }),
];
const REGIONS = [{ id: 'Vessary', name: 'Vessary' }];

const lines = (more: Partial<Parameters<typeof pickerGroups>[2]> = {}) =>
  pickerGroups(CARDS, REGIONS, {
    sort: 'az',
    searched: '',
    unfolded: new Set(),
    openIds: ['Old Ferry'],
    hasParty: true,
    ...more,
  }).flatMap(({ title, items }) => [
    ...(title ? [`${title}:`] : []),
    ...items.map(({ label, hint }) => [label, hint].filter(Boolean).join(' | ')),
  ]);

test('the picker folds what there are many of, and lists the place of a region as that region', () => {
  expect(lines()).toEqual([
    '✓ Party location',
    '▸ NPCs | 2',
    '✓ Old Ferry | Location',
    'Vessary | Region',
  ]);
  expect(lines({ unfolded: new Set(['NPCs']), sort: 'new' }).slice(1, 4)).toEqual([
    '▾ NPCs | 2',
    'Jory Pell | NPC',
    'Dunstan Pell | NPC',
  ]);
  expect(lines({ searched: ' pell' })).toEqual(['NPCs:', 'Dunstan Pell | NPC', 'Jory Pell | NPC']);
  expect(lines({ searched: 'marr' })).toEqual([]);
  expect(foldOf('fold NPCs')).toBe('NPCs');
});
