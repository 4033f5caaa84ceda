import { openTestCampaign } from '@tests/campaign';
import { addCard, itemOf } from '@tests/cards';
import { expect, test } from 'vitest';
import { type HistorySort, removedThings, sortThings } from './removedThings';

test('removed things say what they are; the last one removed comes first', async () => {
  const campaign = openTestCampaign();
  const [mira, tom] = ['Mira', 'Tom'].map((name) => addCard(campaign, { name }));
  const boardId = campaign.globalBoard().id;
  const note = campaign.addNote({
    boardId,
    position: { x: 0, y: 0 },
    text: `Card: not one ${'y'.repeat(60)}`,
  });
  const secretId = campaign.saveLink({
    id: null,
    kind: 'clue',
    text: '',
    known: false,
    connections: [{ sourceId: mira!.id, targetId: tom!.id, type: 'ALLIED_WITH' }],
  });
  campaign.setNoteStatus(note.id, 'defunct');
  campaign.setPrepStatus(campaign.createPrep(4), 'defunct');
  const { id: log } = campaign.startSession();
  campaign.endSession(log);
  campaign.setSessionStatus(log, 'defunct');
  campaign.removeSecret(secretId);
  campaign.setNoteStatus(itemOf(campaign, tom!).id, 'defunct');
  campaign.setEntityStatus(mira!.id, 'defunct');

  campaign.log.run('Map', (write) =>
    write.insert('map', { id: 'coast', name: 'The coast', image_path: 'maps/coast.png' }),
  );
  const caravan = campaign.addGroup({ mapId: 'coast', x: 0, y: 0, name: 'Salt caravan' });
  campaign.updateGroup(caravan, { removed: true });

  const file = await campaign.createNoteDoc('House rules', Buffer.from('word'));
  campaign.setNoteDocStatus(file, 'defunct');

  const pack = { name: 'Salt', monsters: [], items: [], spells: [], rules: [], skipped: 0 };
  campaign.importHomebrew(pack, { id: 'salt', file: 'salt.json', prefer: [] });
  campaign.setHomebrewStatus('salt', 'defunct');

  const history = campaign.history();
  const listed = (sort: HistorySort) =>
    sortThings(removedThings(history), sort, history.removedOrder).map(
      ({ name, about }) => `${name} (${about})`,
    );
  expect(listed('recent')).toEqual([
    'Salt (Rule book)',
    'House rules (Notes file)',
    'Salt caravan (Map token · The coast)',
    'Mira (NPC)',
    'Card: Tom (Taken off the board · Global)',
    'Mira allied with Tom (Clue, with its links)',
    'Session 1 (Session log)',
    'Session 4 (Prep sheet)',
    `Card: not one ${'y'.repeat(46)}… (Note · Global)`,
  ]);
  expect(listed('type')).toEqual([
    'Mira allied with Tom (Clue, with its links)',
    'Salt caravan (Map token · The coast)',
    `Card: not one ${'y'.repeat(46)}… (Note · Global)`,
    'House rules (Notes file)',
    'Mira (NPC)',
    'Session 4 (Prep sheet)',
    'Salt (Rule book)',
    'Session 1 (Session log)',
    'Card: Tom (Taken off the board · Global)',
  ]);
});
