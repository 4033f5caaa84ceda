import { openTestCampaign } from '@tests/campaign';
import { addCard, itemOf, link } from '@tests/cards';
import { expect, test } from 'vitest';

test("a card made on a storyline's board stands on both boards; one undo removes all of it", () => {
  const campaign = openTestCampaign();
  const board = campaign.createStoryline('The Hollow Tide');
  const position = { x: 40, y: 60 };
  const tomas = addCard(campaign, {
    name: 'Tomas',
    boardId: board.id,
    position: { x: 400, y: 60 },
  });
  const mira = addCard(campaign, { boardId: board.id, position });

  expect(campaign.log.state().undoLabel).toBe('Added NPC Mira');
  expect(mira.storylineIds).toEqual([board.storylineId]);
  expect(itemOf(campaign, mira, board.id)).toMatchObject(position);
  // On the board of all cards they don't lie on each other.
  const [a, b] = [tomas, mira].map((card) => itemOf(campaign, card));
  expect(Math.abs(a!.x - b!.x) >= 250 || Math.abs(a!.y - b!.y) >= 170).toBe(true);

  campaign.log.undo();
  campaign.log.undo();
  for (const table of ['entity', 'board_item', 'storyline_entity'] as const) {
    expect(campaign.rows(table)).toEqual([]);
  }
});

test('a card for a board that is gone leaves nothing behind', () => {
  const campaign = openTestCampaign();
  const boardId = crypto.randomUUID();
  expect(() => addCard(campaign, { boardId })).toThrow('That board is gone');
  expect(campaign.rows('entity')).toEqual([]);
});

test.each([
  { from: 'active', to: 'resolved', label: 'Marked Mira resolved' },
  { from: 'active', to: 'defunct', label: 'Moved Mira to History' },
  { from: 'defunct', to: 'active', label: 'Revived Mira' },
  { from: 'resolved', to: 'active', label: 'Marked Mira active' },
  { from: 'active', to: 'stashed', label: 'Stashed Mira' },
] as const)('$from to $to is "$label"', ({ from, to, label }) => {
  const campaign = openTestCampaign();
  const { id } = addCard(campaign, { status: from });
  campaign.setEntityStatus(id, to);
  expect(campaign.log.state().undoLabel).toBe(label);
  expect(campaign.entityRow(id).status).toBe(to);
});

test('an edit keeps the fields it does not name, and an edit of nothing is no step', () => {
  const campaign = openTestCampaign();
  const { id } = addCard(campaign, { attributes: { summary: 'A smuggler', colour: '#112233' } });

  campaign.updateEntity(id, { name: 'Mirabel', attributes: { colour: null } });
  expect(campaign.log.state().undoLabel).toBe('Edited Mirabel');
  expect(campaign.entityRow(id).attributes).toEqual({ summary: 'A smuggler', colour: null });

  const { writes } = campaign.log;
  campaign.updateEntity(id, { name: 'Mirabel', attributes: { summary: 'A smuggler' } });
  expect(campaign.log.writes).toBe(writes);
});

test('values of the wrong form are refused in one sentence, and change nothing', () => {
  const campaign = openTestCampaign();
  const { id } = addCard(campaign);
  const edit = (attributes: Record<string, unknown>) => () =>
    campaign.updateEntity(id, { name: 'Mirabel', attributes });

  expect(edit({ summary: 7, current_hp: 'many' })).toThrow(
    /^A card value has the wrong type: summary \(.+\), current_hp \(.+\)$/,
  );
  expect(edit({ statblock: { str: 31 } })).toThrow(
    /^A card value has the wrong type: statblock.str \(.+\)$/,
  );
  expect(campaign.entityRow(id)).toMatchObject({ name: 'Mira', attributes: {} });

  edit({ statblock: { cr: '1/2' } })();
  expect(campaign.entityRow(id).attributes.statblock).toMatchObject({ cr: '1/2', str: 10 });
});

test('prep sheets follow what a card says', () => {
  const campaign = openTestCampaign();
  const sheet = campaign.createPrep(1);
  const mira = addCard(campaign);
  const clue = addCard(campaign, { type: 'CLUE', name: 'Wet boots' });
  const person = campaign.addPrepItem(sheet, 'npc', { entityId: mira.id });
  const secret = campaign.addPrepItem(sheet, 'discovery', { entityId: clue.id });

  campaign.updateEntity(mira.id, { name: 'Mirabel', attributes: { motivation: 'Revenge' } });
  campaign.updateEntity(clue.id, { attributes: { description: 'Salt on the stairs' } });
  campaign.updateEntity(mira.id, { attributes: { description: 'Tall' } });

  expect(campaign.prepItemRow(person)).toMatchObject({ title: 'Mirabel', role: 'Revenge' });
  expect(campaign.prepItemRow(secret).body).toBe('Salt on the stairs');
});

test('a copy has the fields and abilities of the card, and nothing else of it', () => {
  const campaign = openTestCampaign();
  const board = campaign.createStoryline('The Hollow Tide');
  const mira = addCard(campaign, {
    boardId: board.id,
    position: { x: 100, y: 100 },
    tags: ['harbour'],
    attributes: { summary: 'A smuggler' },
    abilities: [{ name: 'Hook' }, { name: 'Hide', kind: 'BONUS_ACTION' }],
  });
  link(campaign, mira, addCard(campaign, { name: 'Brannoch' }));
  const [, hide] = campaign.abilitiesOf(mira.id);
  campaign.updateEntity(mira.id, { attributes: { prepared: [hide!.id] } });

  const copy = campaign.duplicateEntity(mira.id);
  expect(campaign.log.state().undoLabel).toBe('Duplicated Mira');
  expect(copy).toMatchObject({ name: 'Mira (copy)', tags: ['harbour'], storylineIds: [] });
  const { x, y } = itemOf(campaign, mira);
  expect(itemOf(campaign, copy)).toMatchObject({ x: x + 40, y: y + 40 });
  const { abilities, connections } = campaign.sheet(copy.id);
  expect(copy.attributes.prepared).toEqual([abilities[1]!.id]);
  expect(abilities.map(({ name, kind }) => [name, kind])).toEqual([
    ['Hook', 'ACTION'],
    ['Hide', 'BONUS_ACTION'],
  ]);
  expect(connections).toEqual([]);
  // The second one doesn't hide the first.
  const second = campaign.duplicateEntity(mira.id);
  expect(itemOf(campaign, second)).toMatchObject({ x: x + 80, y: y + 80 });
});

test('a copied encounter has its creatures', () => {
  const campaign = openTestCampaign();
  const wolf = addCard(campaign, { type: 'MONSTER', name: 'Wolf' });
  const ambush = campaign.createEncounter('Ambush', null);
  campaign.addEncounterCreature(ambush, wolf.id, 3);
  const { id } = campaign.duplicateEntity(ambush);
  expect(campaign.encounterView(id).creatures).toMatchObject([{ entityId: wolf.id, count: 3 }]);
  expect(campaign.log.undo()).toBe('Duplicated Ambush');
  expect(campaign.row('entity', id)).toBeNull();
});

test('of several changes at once all are kept, or none', () => {
  const campaign = openTestCampaign();
  const mira = addCard(campaign);
  const gone = crypto.randomUUID();
  const resolve = { op: 'status', id: mira.id, status: 'resolved' } as const;

  expect(() =>
    campaign.many('Changed (2 cards)', [resolve, { op: 'hidden', id: gone, hidden: true }]),
  ).toThrow('That card is gone');
  expect(campaign.entityRow(mira.id).status).toBe('active');

  const colour = { op: 'colour', id: mira.id, colour: '#aa0000' } as const;
  campaign.many('Changed (2 cards)', [resolve, colour]);
  expect(campaign.log.undo()).toBe('Changed (2 cards)');
  expect(campaign.entityRow(mira.id)).toMatchObject({ status: 'active', attributes: {} });
});

test('who is at a place stays there when it is renamed, as one step', () => {
  const campaign = openTestCampaign();
  const inn = addCard(campaign, { type: 'BUILDING', name: 'The Oar' });
  const mira = addCard(campaign, {
    name: 'Mira',
    attributes: { location: ' the oar', notes: 'Limps' },
  });
  const locationOf = () => campaign.entityRow(mira.id).attributes;
  campaign.updateEntity(inn.id, { name: 'The Broken Oar' });
  expect(locationOf()).toEqual({ location: 'The Broken Oar', notes: 'Limps' });
  campaign.log.undo();
  expect(locationOf().location).toBe(' the oar');

  // Who is nowhere isn't at a place without a name.
  const nameless = addCard(campaign, { type: 'LOCATION', name: '' });
  const oriel = addCard(campaign, { name: 'Oriel' });
  campaign.updateEntity(nameless.id, { name: 'The Shelf' });
  expect(campaign.entityRow(oriel.id).attributes).toEqual({});

  // Nobody knows which of two she means.
  addCard(campaign, { type: 'LOCATION', name: 'The Oar' });
  campaign.updateEntity(inn.id, { name: 'The Broken Oar' });
  expect(locationOf().location).toBe(' the oar');
});

test('whom they met is called by the new name in the recaps, too, and nobody else is', () => {
  const campaign = openTestCampaign();
  const ann = addCard(campaign, { name: 'Änn' });
  const { id } = campaign.startSession();
  campaign.addLog({ kind: 'meeting', text: '', entityId: ann.id });
  const recap = '09:00: Met Änn\nThey met Ännchen. Änn is lost.';
  campaign.updateSession(id, { recap, playerRecap: '09:00: The party met Änn.' });
  campaign.updateEntity(ann.id, { name: 'Ada $& Co' });
  expect(campaign.sessionRow(id)).toMatchObject({
    recap: '09:00: Met Ada $& Co\nThey met Ännchen. Änn is lost.',
    player_recap: '09:00: The party met Ada $& Co.',
  });
});

test('whoever gets another location on their sheet has left the old one', () => {
  const campaign = openTestCampaign();
  const [inn, quay] = ['The Oar', 'Quay'].map((name) =>
    addCard(campaign, { type: 'BUILDING', name }),
  );
  const lodging = addCard(campaign, { type: 'LOCATION', name: 'Saltmere' });
  const mira = addCard(campaign, { attributes: { location: 'The Oar' } });
  link(campaign, mira, inn!, 'LOCATED_AT');
  link(campaign, mira, lodging, 'LOCATED_AT');
  const places = () => campaign.sheet(mira.id).connections.map(({ other }) => other.name);

  campaign.updateEntity(mira.id, { attributes: { summary: 'A smuggler' } });
  expect(places()).toEqual(['Saltmere', 'The Oar']);
  campaign.updateEntity(mira.id, { attributes: { location: quay!.name } });
  expect(places()).toEqual(['Quay', 'Saltmere']);
  campaign.updateEntity(mira.id, { attributes: { location: '' } });
  expect(places()).toEqual(['Saltmere']);

  // Nothing is written on it any more: the sheet shows where the link leads.
  campaign.updateEntity(mira.id, { attributes: { location: 'Quay' } });
  expect(places()).toEqual(['Quay']);

  const ambush = campaign.createEncounter('Ambush', inn!.id);
  expect(campaign.entityRow(ambush).attributes.location).toBe('The Oar');
  campaign.updateEntity(ambush, { attributes: { location: 'Quay' } });
  expect(campaign.encounterView(ambush).locationId).toBe(quay!.id);
  campaign.updateEncounter(ambush, { locationId: null });
  expect(campaign.entityRow(ambush).attributes).not.toHaveProperty('location');
});
