import type { SearchFilters } from '@shared/cards/librarySearch';
import { openTestCampaign } from '@tests/campaign';
import { addCard } from '@tests/cards';
import { expect, test } from 'vitest';

const ALL = ['Cellar rat', 'Mira', 'Red Dragon Wyrmling', 'Saltmere'];

test.each<{ filters: Partial<SearchFilters>; found: string[] }>([
  { filters: {}, found: ALL },
  { filters: { query: ' RED dragon ' }, found: ['Red Dragon Wyrmling'] },
  { filters: { query: 'dragon red' }, found: [] },
  { filters: { query: 'fire breath' }, found: ['Red Dragon Wyrmling'] },
  { filters: { query: "zoe's barnacle" }, found: ['Saltmere'] },
  { filters: { type: 'MONSTER' }, found: ['Cellar rat', 'Red Dragon Wyrmling'] },
  { filters: { tag: 'coast' }, found: ['Mira', 'Saltmere'] },
  { filters: { tag: 'Coast' }, found: [] },
  { filters: { crMin: 0 }, found: ['Cellar rat', 'Red Dragon Wyrmling'] },
  { filters: { crMax: 0.25 }, found: ['Cellar rat'] },
  { filters: { crMin: 0.3, hpMax: 75 }, found: ['Red Dragon Wyrmling'] },
])('searching $filters finds $found', ({ filters, found }) => {
  const campaign = openTestCampaign();
  const tags = ['coast'];
  addCard(campaign, { status: 'stashed', tags, attributes: { location: 'The Anchor' } });
  addCard(campaign, {
    type: 'MONSTER',
    name: 'Red Dragon Wyrmling',
    attributes: { statblock: { cr: '4', hp: '75 (10d8 + 30)', size: 'Medium' } },
    abilities: [{ name: 'Fire Breath' }],
  });
  const rat = { statblock: { cr: '1/4', hp: '7' }, summary: 'Bites', location: 'Cellar' };
  addCard(campaign, { type: 'MONSTER', name: 'Cellar rat', attributes: rat });
  const stock = [{ name: 'Zoë’s barnacle soap' }];
  addCard(campaign, { type: 'LOCATION', name: 'Saltmere', tags, attributes: { stock } });
  addCard(campaign, { name: 'Dunstan', status: 'defunct', tags: ['gone'] });

  const { results, tags: inUse } = campaign.search({ query: '', ...filters });
  expect(results.map(({ entity }) => entity.name)).toEqual(found);
  expect(inUse).toEqual(['coast']);
  const lines = new Map(results.map(({ entity, line }) => [entity.name, line]));
  if (found === ALL) {
    expect([...lines.values()]).toEqual([
      'Bites · Cellar',
      'The Anchor',
      'Medium · CR 4 · HP 75',
      '',
    ]);
  }
});
