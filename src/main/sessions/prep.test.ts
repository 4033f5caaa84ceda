import { openTestCampaign } from '@tests/campaign';
import { addCard } from '@tests/cards';
import { expect, test } from 'vitest';

test('a session has one prep sheet, also when one comes back from History', () => {
  const campaign = openTestCampaign();
  expect(campaign.sessionNumbers()).toEqual({ openNumber: null, nextNumber: 1, currentNumber: 1 });
  const first = campaign.createPrep(3);
  expect(campaign.createPrep(3)).toBe(first);
  expect(campaign.log.recent(9)).toHaveLength(1);

  campaign.setPrepStatus(first, 'defunct');
  campaign.createPrep(3);
  expect(() => campaign.setPrepStatus(first, 'active')).toThrow(
    'Session 3 already has a prep sheet; change its number first',
  );
});

test('the open log says which sheet is played', () => {
  const campaign = openTestCampaign();
  campaign.createPrep(1);
  campaign.createPrep(3);
  expect(campaign.sessionNumbers()).toEqual({ openNumber: null, nextNumber: 4, currentNumber: 3 });
  campaign.startSession({ prepNumber: 1 });
  campaign.pauseSession(true);
  expect(campaign.sessionNumbers()).toEqual({ openNumber: 1, nextNumber: 4, currentNumber: 1 });
});

test('a line tied to a card is filled in from it', () => {
  const campaign = openTestCampaign();
  const sheet = campaign.createPrep(4);
  const { id: cardId } = addCard(campaign, {
    name: 'Dunstan Pell',
    attributes: {
      motivation: ' ',
      goal: 'Buy back his name',
      summary: 'Harbour clerk',
      quirk: 3,
    },
  });
  const line = campaign.addPrepItem(sheet, 'npc', { entityId: cardId, description: 'A clerk' });
  expect(campaign.log.state().undoLabel).toBe('Added a NPC to the prep for session 4');
  expect(campaign.prepItemRow(line)).toMatchObject({
    title: 'Dunstan Pell',
    role: 'Buy back his name',
    description: 'A clerk',
    body: '',
    sort: 1,
    scene_type: null,
  });

  campaign.setPrepItemStatus(line, 'defunct');
  expect(campaign.log.state().undoLabel).toBe('Removed NPC Dunstan Pell');
  expect(campaign.prepItemRow(campaign.addPrepItem(sheet, 'npc')).sort).toBe(2);
  expect(campaign.prepItemRow(campaign.addPrepItem(sheet, 'scene'))).toMatchObject({
    sort: 1,
    scene_type: 'exploration',
  });
});
