import type { Campaign } from '@main/campaign';
import type { DraftInput } from '@shared/combat/creatureRequests';
import { openTestCampaign } from '@tests/campaign';
import { addCard, link } from '@tests/cards';
import { expect, test } from 'vitest';

const BOSS = 'srd-2024_goblin-boss';
const OGRE = 'srd-2024_ogre';

/** "4 Ogre, 1 Goblin Boss" */
const whoFights = (campaign: Campaign, id: string) =>
  campaign
    .encounterView(id)
    .creatures.map(({ count, name }) => `${count} ${name}`)
    .join(', ');

test('an encounter is measured against the characters who take part', () => {
  const campaign = openTestCampaign();
  const party = [3, 3, 4, 5].map((level) =>
    addCard(campaign, { type: 'PC', name: `Level ${level}`, attributes: { level } }),
  );
  const id = campaign.createEncounter('Ambush');
  campaign.addSrdToEncounter(id, [{ key: OGRE, count: 4 }]);
  expect(campaign.log.state().undoLabel).toBe('Added 4 × Ogre to Ambush');
  expect(campaign.encountersView()).toMatchObject({
    party: { level: 4, size: 4, fromSheets: true },
    encounters: [
      {
        difficulty: {
          totalXp: 1800,
          budgets: { low: 1050, moderate: 1575, high: 2400 },
          rating: 'high',
        },
      },
    ],
  });
  campaign.updateEncounter(id, { pcsOut: [party[3]!.id] });
  expect(campaign.encounterView(id).difficulty.rating).toBe('over_high');
  campaign.updateEncounter(id, { pcsOut: party.map((pc) => pc.id) });
  expect(campaign.encounterView(id).difficulty.budgets.low).toBe(250);
});

test('a creature made stronger is so in this encounter only, also when the encounter is saved as another', () => {
  const campaign = openTestCampaign();
  const [here, elsewhere] = ['Camp', 'Road'].map((name) => campaign.createEncounter(name));
  for (const id of [here!, elsewhere!]) campaign.addSrdToEncounter(id, [{ key: BOSS, count: 2 }]);
  const change = (id: string, step: 1 | -1) =>
    campaign.adjustEncounterCr(
      id,
      campaign.encounterView(id).creatures.map(({ entityId }) => entityId),
      step,
    );

  change(here!, 1);
  expect(whoFights(campaign, here!)).toBe('2 Goblin Boss (CR 2)');
  expect(whoFights(campaign, elsewhere!)).toBe('2 Goblin Boss');
  const cards = campaign.cardsInPlay().length;
  change(here!, 1);
  expect(campaign.cardsInPlay()).toHaveLength(cards);
  expect(whoFights(campaign, here!)).toBe('2 Goblin Boss (CR 3)');

  const copy = campaign.saveEncounterAs(here!, 'Camp at night');
  change(here!, 1);
  expect(whoFights(campaign, copy)).toBe('2 Goblin Boss (CR 3)');
  change(copy, -1);
  expect(whoFights(campaign, here!)).toBe('2 Goblin Boss (CR 4)');
  expect(whoFights(campaign, copy)).toBe('2 Goblin Boss (CR 2)');
});

test('creatures of the rules are copied once, and what is added again is counted', () => {
  const campaign = openTestCampaign();
  const id = campaign.createEncounter('Ambush');
  campaign.addSrdToEncounter(id, [
    { key: OGRE, count: 1 },
    { key: OGRE, count: 2 },
  ]);
  campaign.addSrdToEncounter(id, [{ key: OGRE, count: 90 }]);
  expect(whoFights(campaign, id)).toBe('93 Ogre');
  expect(() => campaign.addSrdToEncounter(id, [{ key: OGRE, count: 8 }])).toThrow('at most 100');
  expect(() => campaign.addSrdToEncounter(id, [{ key: 'gone', count: 1 }])).toThrow(
    'The rules have no entry gone',
  );

  const [ogre] = campaign.encounterView(id).creatures;
  campaign.setEntityStatus(ogre!.entityId, 'defunct');
  expect(campaign.encounterView(id)).toMatchObject({ creatures: [], difficulty: { totalXp: 0 } });
  campaign.addSrdToEncounter(id, [{ key: OGRE, count: 1 }]);
  expect(whoFights(campaign, id)).toBe('1 Ogre');
});

test('creatures that were only linked to their encounter get lines before the first change', () => {
  const campaign = openTestCampaign();
  const ambush = addCard(campaign, { type: 'ENCOUNTER', name: 'Ambush' });
  const wolf = addCard(campaign, { type: 'MONSTER', name: 'Wolf', attributes: { count: 4 } });
  const boar = addCard(campaign, { type: 'MONSTER', name: 'Boar' });
  for (const creature of [wolf, boar]) link(campaign, creature, ambush, 'IN_ENCOUNTER');
  expect(campaign.encounterView(ambush.id).creatures).toMatchObject([
    { rowId: null, name: 'Wolf', count: 4 },
    { rowId: null, name: 'Boar', count: 1 },
  ]);
  const copy = campaign.saveEncounterAs(ambush.id, 'Again');
  campaign.updateEncounterCreature(ambush.id, wolf.id, { count: 3 });
  expect(whoFights(campaign, ambush.id)).toBe('3 Wolf, 1 Boar');
  campaign.updateEncounterCreature(ambush.id, wolf.id, { count: 0 });
  campaign.removeEncounterCreature(ambush.id, boar.id);
  expect(whoFights(campaign, ambush.id)).toBe('');
  expect(whoFights(campaign, copy)).toBe('4 Wolf, 1 Boar');
});

test('a draft is kept with its place, its creatures and what is told of them; what is in History stays there', () => {
  const campaign = openTestCampaign();
  const quay = addCard(campaign, { type: 'LOCATION', name: 'Quay' });
  const mira = addCard(campaign);
  const gone = addCard(campaign, { name: 'Gone', status: 'defunct' });
  const draft: DraftInput = {
    name: 'Smugglers',
    scene: 'Fog',
    difficulty: 'high',
    tactics: 'They flee',
    source: null,
    locationId: quay.id,
    placeName: 'Quay',
    totalXp: 0,
    budget: 0,
    story: null,
    groups: [{ key: OGRE, name: 'Ogre', cr: '2', count: 2, xp: 450, notes: 'On the roof' }],
    include: [mira, gone].map(({ id, name }) => ({ entityId: id, name, cr: '', count: 1, xp: 0 })),
  };
  const id = campaign.keepEncounterDraft(draft, true);
  expect(campaign.log.state().undoLabel).toBe('Saved encounter: Smugglers');
  expect(campaign.encounterView(id)).toMatchObject({
    onBoard: false,
    locationName: 'Quay',
    target: 'high',
    scene: 'Fog',
    creatures: [
      { name: 'Ogre', count: 2, notes: 'On the roof', stashed: true },
      { name: 'Mira', count: 1, notes: '' },
    ],
  });
  expect(campaign.encounterView(campaign.keepEncounterDraft(draft, false)).onBoard).toBe(true);

  campaign.addEncounterProposals({
    encounterId: id,
    tactics: 'They fight',
    source: 'A model',
    items: [
      { srdKey: OGRE, name: 'Ogre', count: 1, notes: 'In the hold' },
      { name: 'Fog eel', count: 3, notes: 'Bites' },
    ],
  });
  expect(campaign.encounterView(id)).toMatchObject({
    tactics: 'They flee',
    creatures: [
      { name: 'Ogre', count: 3, notes: 'On the roof' },
      { name: 'Mira' },
      { name: 'Fog eel', count: 3, notes: 'Bites', stashed: true, aiMade: true },
    ],
  });
});

test('a fight is logged while a session is recorded, and shows up in what was played', () => {
  const campaign = openTestCampaign();
  const id = campaign.createEncounter('Ambush');
  campaign.addSrdToEncounter(id, [{ key: OGRE, count: 2 }]);
  expect(campaign.runEncounter(id)).toBeNull();
  campaign.startSession();
  expect(campaign.runEncounter(id)).toMatchObject({ kind: 'fight', text: 'Fought Ambush: 2 Ogre' });
  expect(campaign.encounterView(id).runs).toMatchObject([{ session: 1, feedback: null }]);
});
