import { expect, test } from 'vitest';
import { openTestCampaign } from '../../../tests/campaign';
import { addCard, link } from '../../../tests/cards';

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
