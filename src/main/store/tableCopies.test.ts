import type { Campaign } from '@main/campaign';
import { openTestCampaign } from '@tests/campaign';
import { addCard, itemOf } from '@tests/cards';
import { expect, test } from 'vitest';

const TABLES = ['entity', 'board_item', 'relationship', 'secret'] as const;

test('tables in memory are what the file holds after every kind of edit, and unchanged rows stay the same objects', () => {
  const campaign = openTestCampaign();
  const cards = ['Mira', 'Dunstan', 'Hob', 'Wenna'].map((name) => addCard(campaign, { name }));
  const [mira, dunstan, hob, wenna] = cards.map(({ id }) => id) as [string, string, string, string];
  const ends = { sourceId: mira, targetId: hob };
  const rename = (id: string, name: string) => campaign.updateEntity(id, { name });
  const edits: Record<string, (campaign: Campaign) => unknown> = {
    link: () => campaign.createRelationship({ ...ends, type: 'KNOWS', isSecret: true }),
    rename: () => rename(dunstan, 'Dunstan the Elder'),
    'delete in the middle': () =>
      campaign.log.run('Deleted Mira', (write) => write.remove('entity', mira)),
    'undo, which puts back links and places': () => campaign.log.undo(),
    redo: () => campaign.log.redo(),
    'undo again': () => campaign.log.undo(),
    'an edit that fails half-way': () => {
      const fail = () =>
        campaign.log.run('Failed', (write) => {
          write.update('entity', hob, { name: 'Half' });
          expect(campaign.allRows('entity').map(({ name }) => name)).toContain('Half');
          throw new Error('Enough');
        });
      expect(fail).toThrow('Enough');
    },
    'a blank card that comes and goes': () => {
      const blank = addCard(campaign, { name: 'New' });
      campaign.allRows('entity');
      expect(campaign.discardIfBlank(blank.id)).toBe(true);
    },
    move: () => campaign.moveItems([{ itemId: itemOf(campaign, cards[2]!).id, x: 900, y: 40 }]),
  };
  for (const [edit, run] of Object.entries(edits)) {
    const before = campaign.allRows('entity').find(({ id }) => id === wenna);
    for (const table of TABLES) campaign.allRows(table);
    run(campaign);
    for (const table of TABLES) {
      expect(campaign.allRows(table), edit).toEqual(campaign.rows(table, '1 ORDER BY rowid'));
    }
    expect(campaign.allRows('entity').find(({ id }) => id === wenna)).toBe(before);
  }
  rename(wenna, 'Aldith');
  const names = ['Aldith', 'Dunstan the Elder', 'Hob', 'Mira'];
  expect(campaign.cardsByName().map(({ name }) => name)).toEqual(names);
});
