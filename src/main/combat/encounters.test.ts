import { openTestCampaign } from '@tests/campaign';
import { addCard, link } from '@tests/cards';
import { expect, test } from 'vitest';

test('a new encounter is planned where the party is, unless it is given another place', () => {
  const campaign = openTestCampaign();
  const quay = addCard(campaign, { type: 'LOCATION', name: 'Quay' });
  const oar = addCard(campaign, { type: 'BUILDING', name: 'The Oar' });
  campaign.partyNow = () => ({ locationId: quay.id, atMin: 0 }) as never;
  campaign.createEncounter('A');
  campaign.createEncounter('B', oar.id);
  campaign.createEncounter('C', null);
  expect(campaign.log.state().undoLabel).toBe('Planned encounter C');
  expect(campaign.encountersView().encounters).toMatchObject([
    { name: 'A', onBoard: false, locationName: 'Quay' },
    { name: 'B', locationName: 'The Oar' },
    { name: 'C', locationName: null },
  ]);
});

test('encounters are listed with their place, and go on a prep sheet once', () => {
  const campaign = openTestCampaign();
  const quay = addCard(campaign, { type: 'LOCATION', name: 'Quay' });
  const ambush = addCard(campaign, { type: 'ENCOUNTER', name: 'Ambush', place: false });
  link(campaign, ambush, quay, 'LOCATED_AT');
  const attributes = { encounter: true, target: 'high' };
  addCard(campaign, { type: 'SCENE', name: 'Old fight', attributes });
  addCard(campaign, { type: 'SCENE', name: 'Dinner' });

  expect(campaign.encountersView().encounters).toMatchObject([
    { name: 'Ambush', onBoard: false, locationName: 'Quay', target: 'moderate' },
    { name: 'Old fight', onBoard: true, locationId: null, target: 'high' },
  ]);
  expect(campaign.encounterToPrep(ambush.id)).toEqual({ number: 1, added: true });
  expect(campaign.log.state().undoLabel).toBe('Added Ambush to the prep for session 1');
  expect(campaign.encounterToPrep(ambush.id)).toEqual({ number: 1, added: false });
});

test('an untouched encounter goes when its line takes another; one with a name stays', () => {
  const campaign = openTestCampaign();
  const sheet = campaign.createPrep(1);
  const ambush = campaign.createEncounter('Ambush');
  const names = () => campaign.encountersView().encounters.map(({ name }) => name);
  const planned = (name?: string) => {
    const line = campaign.addPrepEncounter(sheet);
    const made = campaign.prepItemRow(line).entity_id!;
    if (name) campaign.updateEntity(made, { name });
    campaign.updatePrepItem(line, { entityId: ambush });
  };
  planned();
  expect(names()).toEqual(['Ambush']);
  campaign.log.undo();
  expect(names()).toHaveLength(2);
  campaign.log.redo();
  planned('Toll');
  expect(names()).toEqual(expect.arrayContaining(['Ambush', 'Toll']));
});

test('an encounter tells who fights in it: its creatures, and the party but for who was left out', () => {
  const campaign = openTestCampaign();
  const [tamsin, kesh] = ['Tamsin', 'Kesh'].map((name) => addCard(campaign, { type: 'PC', name }));
  const ringer = addCard(campaign, { type: 'MONSTER', name: 'The Drowned Ringer' });
  const attributes = { pcs_out: [kesh!.id] };
  const { id } = addCard(campaign, { type: 'ENCOUNTER', name: 'Ambush', attributes });
  campaign.log.run('Added creatures', (write) => {
    const line = { encounter_id: id, entity_id: ringer.id, count: 1, sort: 1 };
    write.insert('encounter_creature', { ...line, id: 'there' });
    write.insert('encounter_creature', { ...line, id: 'taken out', status: 'defunct' });
  });
  expect(campaign.encountersView().encounters).toMatchObject([
    {
      creatures: [{ entityId: ringer.id }],
      pcs: [
        { id: tamsin!.id, in: true },
        { id: kesh!.id, in: false },
      ],
    },
  ]);
});

test('an encounter is edited, moved, saved as another and put on the board, a step each', () => {
  const campaign = openTestCampaign();
  const quay = addCard(campaign, { type: 'LOCATION', name: 'Quay' });
  const id = campaign.createEncounter('Ambush', quay.id);
  const undoLabel = () => campaign.log.state().undoLabel;
  campaign.updateEncounter(id, { name: 'Trap', notes: 'At dawn', scene: 'Fog' });
  expect(undoLabel()).toBe('Edited encounter Trap');
  campaign.moveToFolder('encounter', [id], 'Act 1');
  const copy = campaign.saveEncounterAs(id, 'Trap 2');
  expect(undoLabel()).toBe('Saved Trap as Trap 2');
  expect(campaign.itemFolders('encounter').of[copy]).toBe('Act 1');

  campaign.updateEncounter(id, { locationId: null, scene: '' });
  expect(campaign.encounterView(id)).toMatchObject({
    locationId: null,
    scene: '',
    notes: 'At dawn',
  });
  expect(campaign.encounterView(copy)).toMatchObject({ locationName: 'Quay', scene: 'Fog' });

  campaign.encounterToBoard(copy);
  expect(campaign.encounterView(copy).onBoard).toBe(true);
  const { writes } = campaign.log;
  campaign.encounterToBoard(copy);
  campaign.updateEncounter(copy, { scene: 'Fog' });
  expect(undoLabel()).toBe('Put Trap 2 on the board');
  expect(campaign.log.writes).toBe(writes);

  // The board of a removed storyline is none to be shown on.
  const { id: boardId, storylineId } = campaign.createStoryline('The Heist');
  campaign.placeExisting(boardId, id, { x: 0, y: 0 }, 'add');
  expect(campaign.encounterView(id).onBoard).toBe(true);
  campaign.setStorylineRemoved(storylineId!, true);
  expect(campaign.encounterView(id).onBoard).toBe(false);
});

test('a line of the story becomes a card once', () => {
  const campaign = openTestCampaign();
  const id = campaign.createEncounter('Ambush');
  const { story } = campaign.encounterView(id);
  const crates = { id: 'crates', name: 'Crates', count: 3, notes: 'dented', parentId: null };
  campaign.updateEncounter(id, { story: { ...story, items: [{ ...crates, entityId: null }] } });
  const card = campaign.encounterStoryCard(id, 'item', 'crates');
  expect(campaign.entityRow(card)).toMatchObject({
    type: 'ITEM',
    attributes: { summary: '3 × dented' },
  });
  expect(campaign.encounterStoryCard(id, 'item', 'crates')).toBe(card);
  expect(() => campaign.encounterStoryCard(id, 'npc', 'crates')).toThrow('no longer');
});

test('people of the story are called as their cards are by now', () => {
  const campaign = openTestCampaign();
  const id = campaign.createEncounter('Ambush');
  const { story } = campaign.encounterView(id);
  const wen = { id: 'wen', name: 'Old Wen', notes: '', entityId: null };
  campaign.updateEncounter(id, { story: { ...story, npcs: [wen] } });
  const card = campaign.encounterStoryCard(id, 'npc', 'wen');
  campaign.updateEntity(card, { name: 'Wenna Stroud' });
  expect(campaign.encounterView(id).story.npcs).toMatchObject([{ name: 'Wenna Stroud' }]);
});

test('a card knows the encounters it fights in or is the place of', () => {
  const campaign = openTestCampaign();
  const quay = addCard(campaign, { type: 'LOCATION', name: 'Quay' });
  const ringer = addCard(campaign, { type: 'MONSTER', name: 'The Drowned Ringer' });
  const kesh = addCard(campaign, { type: 'PC', name: 'Kesh' });
  const ambush = campaign.createEncounter('Ambush', quay.id);
  const trap = campaign.createEncounter('A trap', null);
  campaign.addEncounterCreature(trap, ringer.id, 1);
  campaign.updateEncounter(trap, { pcsOut: [kesh.id] });
  const namesOf = (card: { id: string }) => campaign.encountersOf(card.id).map(({ name }) => name);
  expect([quay, ringer, kesh].map(namesOf)).toEqual([['Ambush'], ['A trap'], ['Ambush']]);
  campaign.updateEncounter(trap, { pcsOut: [] });
  expect(namesOf(kesh)).toEqual(['A trap', 'Ambush']);
  campaign.setEntityStatus(ambush, 'defunct');
  expect(namesOf(quay)).toEqual([]);
});
