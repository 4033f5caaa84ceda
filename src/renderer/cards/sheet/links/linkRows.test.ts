import { openTestCampaign } from '@tests/campaign';
import { addCard, link } from '@tests/cards';
import { expect, test } from 'vitest';
import { linkRows } from './linkRows';

test('a secret over several cards is one row on the sheet of each, known on one when it is on the other', () => {
  const campaign = openTestCampaign();
  const [mira, tomas, kesh, aldric] = ['Mira', 'Tomas', 'Kesh', 'Aldric'].map((name) =>
    addCard(campaign, { name }),
  ) as [Card, Card, Card, Card];
  type Card = ReturnType<typeof addCard>;
  const debt = link(campaign, mira, tomas, 'OWES');
  campaign.saveSecret({
    id: null,
    kind: 'secret',
    text: 'They robbed the mint.',
    connections: [
      { sourceId: mira.id, targetId: kesh.id, type: 'KNOWS' },
      { sourceId: kesh.id, targetId: aldric.id, type: 'KNOWS' },
    ],
  });
  const rowsOf = (card: Card) =>
    linkRows(campaign.sheet(card.id)).map(({ kind, conns, known }) => [kind, conns.length, known]);

  campaign.setStringKnown(debt, true);
  for (const { relationship } of campaign.sheet(kesh.id).connections) {
    campaign.setStringKnown(relationship.id, true);
  }
  expect(rowsOf(kesh)).toEqual([['secret', 2, true]]);
  expect(rowsOf(mira)).toEqual([
    ['secret', 2, true],
    ['connection', 1, true],
  ]);

  campaign.updateRelationship(debt, { isSecret: true });
  expect(rowsOf(tomas)).toEqual([['secret', 1, true]]);

  campaign.setEntityStatus(mira.id, 'defunct'); // in History it keeps its secrets
  expect(rowsOf(mira)).toHaveLength(2);
});
