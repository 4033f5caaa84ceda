import { openTestCampaign } from '@tests/campaign';
import { addCard } from '@tests/cards';
import { expect, test } from 'vitest';

test('History tells the edits of one card apart, and knows a new one by its name', () => {
  const campaign = openTestCampaign();
  const { id } = addCard(campaign, { name: 'New NPC' });
  const label = (patch: Parameters<typeof campaign.updateEntity>[1]) => {
    campaign.updateEntity(id, patch);
    return campaign.log.state().undoLabel;
  };
  expect(campaign.log.state().undoLabel).toBe('Added a new NPC');
  expect(label({ name: 'Ysolde' })).toBe('Renamed New NPC to Ysolde');
  expect(label({ attributes: { motivation: 'Revenge' } })).toBe('Edited Ysolde: motivation');
  expect(label({ attributes: { motivation: 'Revenge', notes: 'Lies' } })).toBe(
    'Edited Ysolde: DM Notes',
  );
  expect(label({ attributes: { current_hp: 4 } })).toBe('Edited Ysolde');
});
