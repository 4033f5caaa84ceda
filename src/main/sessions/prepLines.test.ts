import { openTestCampaign } from '@tests/campaign';
import { addCard } from '@tests/cards';
import { expect, test } from 'vitest';

test('a person on two sheets is the same everywhere, and one undo takes all of it back', () => {
  const campaign = openTestCampaign();
  const { id: bryn } = addCard(campaign, { type: 'NPC', name: 'Bryn' });
  const [here, there] = [1, 2].map((number) =>
    campaign.addPrepItem(campaign.createPrep(number), 'npc', { entityId: bryn }),
  ) as [string, string];
  const saying = () => [
    campaign.entityRow(bryn).name,
    ...[here, there].map((id) => campaign.prepItemRow(id).title),
  ];

  campaign.updatePrepItem(here, { title: 'Bryn Stroud', role: 'the gate shut' });
  expect(saying()).toEqual(['Bryn Stroud', 'Bryn Stroud', 'Bryn Stroud']);
  expect(campaign.entityRow(bryn).attributes.motivation).toBe('the gate shut');
  expect(campaign.prepItemRow(there).role).toBe('the gate shut');
  campaign.log.undo();
  expect(saying()).toEqual(['Bryn', 'Bryn', 'Bryn']);

  campaign.updatePrepItem(here, { title: ' ' });
  expect(saying()).toEqual(['Bryn', 'Bryn', 'Bryn']);
});

test('what was written of a one-time NPC moves to the card it is tied to', () => {
  const campaign = openTestCampaign();
  const sheet = campaign.createPrep(1);
  const fields = { title: 'Gate guard', body: 'Sleeps standing up', role: 'his supper' };
  const tied = campaign.addPrepItem(sheet, 'npc', fields);
  const { id: bryn } = addCard(campaign, {
    type: 'NPC',
    name: 'Bryn',
    attributes: { summary: 'A clerk' },
  });
  campaign.updatePrepItem(tied, { entityId: bryn });
  expect(campaign.prepItemRow(tied)).toMatchObject({ title: 'Bryn', description: 'A clerk' });
  const written = { flaws: 'Sleeps standing up', motivation: 'his supper' };
  expect(campaign.entityRow(bryn).attributes).toMatchObject(written);

  const made = campaign.cardFromPrepLine(campaign.addPrepItem(sheet, 'npc', fields), 'NPC');
  expect(campaign.entityRow(made)).toMatchObject({ name: 'Gate guard', attributes: written });
});

test('a line shares its text with the secret or clue card it is tied to', () => {
  const campaign = openTestCampaign();
  const sheet = campaign.createPrep(1);
  const first = campaign.addPrepSecret(sheet, 'secret');
  const { secret_id: secretId } = campaign.prepItemRow(first);
  const second = campaign.addPrepItem(sheet, 'discovery', { body: 'The mill is let' });
  campaign.updatePrepItem(second, { secretId });
  expect(campaign.prepItemRow(first).body).toBe('The mill is let');
  campaign.updatePrepItem(first, { body: 'The mill is sold' });
  expect(campaign.prepItemRow(second).body).toBe('The mill is sold');
  expect(campaign.row('secret', secretId!)?.text).toBe('The mill is sold');

  const attributes = { description: 'A wet glove' };
  const { id: clue } = addCard(campaign, { type: 'CLUE', name: 'Glove', attributes });
  const third = campaign.addPrepItem(sheet, 'discovery', { body: 'Something' });
  campaign.updatePrepItem(third, { entityId: clue });
  expect(campaign.prepItemRow(third).body).toBe('A wet glove');
  campaign.updatePrepItem(third, { body: 'A dry glove' });
  expect(campaign.entityRow(clue).attributes.description).toBe('A dry glove');
});

test('a line changes places with its neighbour, and stays at either end', () => {
  const campaign = openTestCampaign();
  const sheet = campaign.createPrep(1);
  const [a, b] = ['A', 'B'].map((body) => campaign.addPrepItem(sheet, 'thread', { body }));
  campaign.addPrepItem(sheet, 'bible', { body: 'Between' });
  const order = () =>
    campaign.prepView(sheet).items.flatMap(({ kind, body }) => (kind === 'thread' ? body : []));
  campaign.movePrepItem(a!, -1);
  expect(order()).toEqual(['A', 'B']);
  campaign.movePrepItem(b!, -1);
  expect(order()).toEqual(['B', 'A']);
});
