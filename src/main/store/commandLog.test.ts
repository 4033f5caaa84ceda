import { randomUUID } from 'node:crypto';
import type { Campaign } from '@main/campaign';
import { expect, test } from 'vitest';
import { openTestCampaign } from '../../../tests/campaign';

function addCard(campaign: Campaign, name: string): string {
  const id = randomUUID();
  campaign.log.run(`Added ${name}`, (write) => {
    write.insert('entity', { id, type: 'NPC', name, created_at: '2026-01-01T00:00:00.000Z' });
  });
  return id;
}

test('a new change after an undo leaves nothing to redo', () => {
  const campaign = openTestCampaign();
  const mira = addCard(campaign, 'Mira');
  campaign.log.run('Renamed Mira', (write) => write.update('entity', mira, { name: 'Mirabel' }));
  expect(campaign.log.undo()).toBe('Renamed Mira');
  expect(campaign.row('entity', mira)?.name).toBe('Mira');
  addCard(campaign, 'Tom');
  expect(campaign.log.redo()).toBeNull();
  expect(campaign.log.state()).toEqual({ undoLabel: 'Added Tom', redoLabel: null });
});
