import { openTestCampaign } from '@tests/campaign';
import { addCard, link } from '@tests/cards';
import { expect, test } from 'vitest';

test('a new encounter is planned where the party is, unless it is given another place', () => {
  const campaign = openTestCampaign();
  const quay = addCard(campaign, { type: 'LOCATION', name: 'Quay' });
  const oar = addCard(campaign, { type: 'BUILDING', name: 'The Oar' });
  campaign.partyStop = () => ({ locationId: quay.id, atMin: 0 });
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
