import { openTestCampaign } from '@tests/campaign';
import { addCard } from '@tests/cards';
import { expect, test } from 'vitest';
import { sceneCast } from './sceneCast';

test('scenes share the evening in steps of five minutes', () => {
  const campaign = openTestCampaign();
  const sheet = campaign.createPrep(1);
  const times = (scenes: number) => {
    while (campaign.prepView(sheet).items.length < scenes) campaign.addPrepItem(sheet, 'scene');
    campaign.spreadSceneTimes(sheet);
    return campaign.prepView(sheet).items.map((line) => [line.targetStart, line.targetEnd]);
  };
  expect(times(4)).toEqual([
    [0, 45],
    [45, 90],
    [90, 135],
    [135, 180],
  ]);
  expect(times(7).slice(0, 2)).toEqual([
    [0, 25],
    [25, 50],
  ]);
});

test('an archived scene gets no share of the evening', () => {
  const campaign = openTestCampaign();
  const sheet = campaign.createPrep(1);
  const [, aside] = [1, 2, 3].map(() => campaign.addPrepItem(sheet, 'scene'));
  campaign.archiveScene(aside!, true);
  campaign.spreadSceneTimes(sheet);
  expect(campaign.prepView(sheet).items.map(({ targetEnd }) => targetEnd)).toEqual([90, null, 180]);
});

test('a played scene is used again as an open copy; an open one moves', () => {
  const campaign = openTestCampaign();
  const [first, second] = [campaign.createPrep(2), campaign.createPrep(4)];
  const scene = campaign.addPrepItem(first, 'scene', { title: 'The ford' });
  campaign.setPrepDone(scene, true, { log: false, archive: true });
  campaign.copyScene(scene, second);
  expect(campaign.allScenes()).toMatchObject([
    { name: 'The ford', prepNumber: 2, done: true, archived: true },
    { name: 'The ford', prepNumber: 4, done: false, archived: false },
  ]);
  campaign.moveScene(scene, second);
  expect(campaign.allScenes()).toMatchObject([{ prepNumber: 4 }, { prepNumber: 4 }]);
  expect(campaign.prepItemRow(scene)).toMatchObject({ sort: 2, archived: false, done: true });
});

test('a scene that is an encounter has its name and place everywhere, in History, too', () => {
  const campaign = openTestCampaign();
  const mill = addCard(campaign, { type: 'LOCATION', name: 'The mill' }).id;
  const entityId = campaign.createEncounter('Wolves', mill);
  const scene = campaign.addPrepItem(campaign.createPrep(1), 'scene', { title: 'The ford' });
  campaign.updatePrepItem(scene, { entityId });
  campaign.updateEncounter(entityId, { name: 'Wolves at the mill' });
  const told = () => {
    const [line] = campaign.prepFor(1)!.items;
    const { title, locationId, locationName, encounter } = line!;
    expect(campaign.allScenes()).toMatchObject([{ name: title, locationId, locationName }]);
    return [title, locationName, encounter!.isInHistory];
  };
  expect(told()).toEqual(['Wolves at the mill', 'The mill', false]);
  campaign.setEntityStatus(entityId, 'defunct');
  expect(told()).toEqual(['Wolves at the mill', 'The mill', true]);
  campaign.setPrepDone(scene, true);
  expect(campaign.log.state().undoLabel).toBe('Played Wolves at the mill');
});

test('threads come from the last sheet that is there, once', () => {
  const campaign = openTestCampaign();
  const first = campaign.createPrep(1);
  campaign.setPrepStatus(campaign.createPrep(2), 'defunct');
  const third = campaign.createPrep(3);
  expect(() => campaign.bringThreads(first)).toThrow('No earlier prep sheet');
  campaign.updatePrep(first, { wantNext: 'Track the smuggler\n\n ' });
  campaign.addPrepItem(first, 'thread', { body: 'The abandoned mine' });
  campaign.setPrepDone(campaign.addPrepItem(first, 'thread', { body: 'Settled' }), true);
  campaign.addPrepItem(third, 'thread', { body: 'the abandoned MINE' });
  expect(campaign.bringThreads(third)).toBe(1);
  expect(campaign.log.state().undoLabel).toBe('Brought 1 loose thread from session 1');
  expect(campaign.prepView(third).items.map(({ body }) => body)).toEqual([
    'the abandoned MINE',
    'Track the smuggler',
  ]);
  expect(campaign.bringThreads(third)).toBe(0);
});

test.each([
  ['The dockworker is now named Pell.', 'The dockworker is now named Pell'],
  ['Pell - a dockworker', 'Pell'],
  ['(unnamed) well', '(unnamed) well'],
  ['x'.repeat(70), 'x'.repeat(60)],
])('the card of “%s” is called “%s”', (body, name) => {
  const campaign = openTestCampaign();
  const line = campaign.addPrepItem(campaign.createPrep(1), 'bible', { body });
  const card = campaign.entityRow(campaign.cardFromPrepLine(line, 'LOCATION'));
  expect(card).toMatchObject({ name, attributes: { bio: body } });
  expect(campaign.prepItemRow(line).entity_id).toBe(card.id);
});

test('a scene names people by whole names only', () => {
  const cards = ['Bryn', 'Bryndis', 'Al', 'Mother Thax'].map((name) => ({
    id: name,
    type: 'NPC' as const,
    name,
  }));
  const scene = {
    title: 'The gate',
    body: 'bryn’s lamp. Mother Thax and Al',
    entity_id: 'Bryndis',
  };
  expect(sceneCast(cards)(scene)).toEqual(['Bryndis', 'Bryn', 'Mother Thax']);
});
