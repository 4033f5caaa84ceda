import { srdMonsterIndex } from '@main/rulebooks/srdView';
import { BANNERS } from '@shared/board/storylineBanners';
import themes from '@shared/combat/encounterThemes.json';
import { Generated } from '@shared/combat/generatorRequests';
import words from '@shared/combat/generatorWords.json';
import mysteries from '@shared/combat/quickMysteries.json';
import puzzles from '@shared/combat/quickPuzzles.json';
import { openTestCampaign } from '@tests/campaign';
import { addCard } from '@tests/cards';
import { expect, test } from 'vitest';
import { landsFromWords } from './landWords';
import { matchMonsters } from './suggestCreatures';

test.for([
  ['Millbrook', ['farmland']],
  ['Greenwood Pass', ['mountains']],
  ['The Passage', []],
  ['Ruins by the lakes', ['water', 'dungeon']],
] as const)('the name %s tells of its land', ([name, lands]) => {
  expect(landsFromWords(name)).toEqual(lands);
});

test('creatures are found by type, else by how a word of their text begins', () => {
  const names = (words: string) => matchMonsters(srdMonsterIndex(), words).map(({ name }) => name);
  expect(names('ogres')).toContain('Ogre');
  expect(names('goblins')).toEqual(names('goblin'));
  expect(names('wolves')).toContain('Wolf');
  expect(names('harpies')).toContain('Harpy');
  expect(names('monstrosities')).toEqual(names('monstrosity'));
  const undead = srdMonsterIndex().filter(
    ({ creatureType }) => creatureType.toLowerCase() === 'undead',
  );
  expect(undead.length).toBeGreaterThan(10);
  expect(names('undead')).toEqual(undead.map(({ name }) => name));
});

test('one character never meets more than four creatures, nor more than the budget', () => {
  const campaign = openTestCampaign();
  addCard(campaign, { type: 'PC', attributes: { level: 5 } });
  for (let times = 0; times < 50; times++) {
    const found = campaign.suggestEncounter('moderate', times % 2 ? 'beast' : '')!;
    const creatures = found.groups.reduce((sum, { count }) => sum + count, 0);
    expect(creatures).toBeGreaterThan(0);
    expect(creatures).toBeLessThanOrEqual(4);
    expect(found.totalXp).toBeLessThanOrEqual(750);
    expect(found.budget).toBe(750);
  }
});

test('a party of some experience is not sent against bandits where pirates land, too', () => {
  const campaign = openTestCampaign();
  for (let hero = 0; hero < 4; hero++) addCard(campaign, { type: 'PC', attributes: { level: 6 } });
  const coast = addCard(campaign, { type: 'LOCATION', attributes: { biome: 'coast' } });
  for (let times = 0; times < 20; times++) {
    const found = campaign.suggestEncounter('moderate', '', coast.id)!;
    expect([undefined, 'Pirate landing']).toContain(found.theme);
  }
});

test.each([1, 5, 7, 11, 20])(
  'what is suggested is a match for level %i, and walks ashore',
  (level) => {
    const campaign = openTestCampaign();
    for (let hero = 0; hero < 4; hero++) addCard(campaign, { type: 'PC', attributes: { level } });
    const coast = addCard(campaign, { type: 'LOCATION', attributes: { biome: 'coast' } });
    const swimmers = srdMonsterIndex().filter(({ onlySwims }) => onlySwims);
    expect(swimmers.map(({ name }) => name)).toContain('Reef Shark');
    for (let times = 0; times < 20; times++) {
      const found = campaign.suggestEncounter('moderate', '', coast.id)!;
      expect(found.totalXp / found.budget).toBeGreaterThan(0.7);
      expect(found.groups.filter(({ key }) => swimmers.some((one) => one.key === key))).toEqual([]);
    }
  },
);

test('where nothing fits the budget, the answer names the cheapest', () => {
  const campaign = openTestCampaign();
  const { note, groups } = campaign.suggestEncounter('low', 'ogres')!;
  expect(groups).toEqual([]);
  expect(note).toMatch(/^Ogre \(CR 2, 450 XP\)/);
  expect(note).toContain('more than the 200 XP budget');
  expect(campaign.suggestEncounter('low', 'zzz')!.note).toBe(
    'No monster in the rules mentions “zzz”.',
  );
});

test('a fight suits the place where the party is, and the cards that are to be in it', () => {
  const campaign = openTestCampaign();
  const attributes = { biome: 'forest', place_kind: 'village' };
  const town = addCard(campaign, { type: 'LOCATION', name: 'Millbrook', attributes });
  campaign.partyNow = () => ({ locationId: town.id, atMin: 0 }) as never;
  const suiting = themes.filter(({ lands }) =>
    lands.some((land) => ['forest', 'settlement', 'farmland'].includes(land)),
  );
  const ask = { difficulty: 'high', place: { locationId: null } } as const;
  let shown: string | undefined;
  for (let times = 0; times < 20; times++) {
    const draft = campaign.rollEncounter({ ...ask, include: [], instead: shown })!;
    expect(draft.name).not.toBe(shown);
    shown = draft.name;
    expect(suiting.map(({ name }) => `${name} at Millbrook`)).toContain(draft.name);
    expect(draft.totalXp).toBeLessThanOrEqual(draft.budget);
  }

  const oar = addCard(campaign, { type: 'BUILDING', name: 'The Oar' });
  const indoors = themes.filter(({ lands }) => lands.includes('settlement'));
  for (let times = 0; times < 20; times++) {
    const draft = campaign.rollEncounter({ ...ask, place: { locationId: oar.id }, include: [] })!;
    expect(indoors.map(({ name }) => `${name} at The Oar`)).toContain(draft.name);
  }

  const statblock = { cr: '20' };
  const dragon = addCard(campaign, { type: 'MONSTER', name: 'Ashwing', attributes: { statblock } });
  const include = [{ entityId: dragon.id, count: 1 }];
  expect(campaign.rollEncounter({ ...ask, include })).toMatchObject({
    name: 'Ashwing at Millbrook',
    groups: [],
    totalXp: 25_000,
  });
});

test('creatures at random are of the wanted type, and can be kept however many they are', () => {
  const campaign = openTestCampaign();
  for (let members = 0; members < 15; members++) {
    addCard(campaign, { type: 'PC', attributes: { level: 12 } });
  }
  const rolled = campaign.rollCreatures('low', 'beast')!;
  const types = new Map(srdMonsterIndex().map(({ key, creatureType }) => [key, creatureType]));
  expect(new Set(rolled.payload.groups.map(({ key }) => types.get(key)))).toEqual(
    new Set(['beast']),
  );
  const kept = Generated.parse(rolled);
  expect(campaign.keepGenerated(kept, true)).toHaveLength(1 + rolled.payload.groups.length);
  expect(campaign.rollCreatures('low', 'nobody')).toBeNull();
});

test('what is written for the spot is whole, and every creature it names is in the rules', () => {
  const known = new Set(srdMonsterIndex().map(({ name }) => name));
  const named = [
    ...themes.flatMap(({ leaders, troops }) => [...leaders, ...troops]),
    ...words.occupations.map(({ statblockName }) => statblockName),
  ];
  expect(named.filter((name) => !known.has(name))).toEqual([]);
  const painted: string[] = BANNERS.map(({ key }) => key);
  expect(themes.filter(({ banner }) => !painted.includes(banner))).toEqual([]);

  const sizes = [puzzles, mysteries].map((list) => {
    const checks = list.flatMap((entry) => entry.checks);
    return [list.length, checks.length, checks.flatMap(({ tiers }) => tiers).length];
  });
  expect(sizes).toEqual([
    [100, 401, 597],
    [24, 96, 142],
  ]);
});
