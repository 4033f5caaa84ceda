import { randomUUID } from 'node:crypto';
import type { Campaign } from '@main/campaign';
import { openTestCampaign } from '@tests/campaign';
import { beforeEach, describe, expect, test } from 'vitest';

let campaign: Campaign;
let boardId: string;
beforeEach(() => {
  campaign = openTestCampaign();
  boardId = campaign.globalBoard().id;
});

const addCard = (name: string) =>
  campaign.createEntity({ boardId, type: 'NPC', name, position: { x: 0, y: 0 } }).id;
const link = (sourceId: string, targetId: string) =>
  campaign.createRelationship({ sourceId, targetId, type: 'KNOWS', isSecret: false }).id;
const itemOf = (entityId: string) => campaign.rows('board_item', 'entity_id = ?', entityId)[0]!;
const labels = () => campaign.log.recent(20).map(({ label }) => label);

test('History lists what was removed, with what happened to it last', () => {
  const [mira, tom] = [addCard('Mira'), addCard('Tom')];
  const knows = link(mira, tom);
  campaign.setRelationshipStatus(knows, 'defunct');
  const note = campaign.addNote({ boardId, position: { x: 0, y: 0 }, text: 'Ask about the bell' });
  campaign.setNoteStatus(note.id, 'defunct');
  campaign.setNoteStatus(itemOf(tom).id, 'defunct');
  campaign.setEntityStatus(mira, 'defunct');

  const view = campaign.history();
  expect(view.removedEntities.map(({ name }) => name)).toEqual(['Mira']);
  expect(view.removedStrings).toMatchObject([{ id: knows, sourceName: 'Mira', targetName: 'Tom' }]);
  expect(view.removedNotes.map(({ text, boardName }) => [text, boardName])).toEqual([
    ['Card: Tom', 'Global'],
    ['Ask about the bell', 'Global'],
  ]);
  expect(view.log[0]).toMatchObject({ label: 'Moved Mira to History', undone: false });
  expect(view.removedOrder[mira]).toBeGreaterThan(view.removedOrder[note.id]!);
});

test('a card taken off the board of its storyline can be put back, one that left the storyline not', () => {
  const mira = addCard('Mira');
  const { id: board, storylineId } = campaign.createStoryline('The Ninth Bell');
  campaign.addToStoryline(mira, storylineId!, { x: 0, y: 0 });
  campaign.setNoteStatus(campaign.cardItems(board, mira)[0]!.id, 'defunct');
  const texts = () =>
    campaign.history().removedNotes.map(({ text, boardName }) => [text, boardName]);
  expect(texts()).toEqual([['Card: Mira', 'The Ninth Bell']]);
  campaign.removeFromStoryline(mira, storylineId!);
  expect(texts()).toEqual([]);
});

test('a card deleted for good comes back as it was, with its places and links', () => {
  const [mira, tom] = [addCard('Mira'), addCard('Tom')];
  link(mira, tom);
  campaign.setEntityStatus(mira, 'defunct');
  const everything = () => [
    campaign.rows('entity'),
    campaign.rows('board_item'),
    campaign.rows('relationship'),
  ];
  const before = everything();

  const items = [mira, tom].map((id) => ({ kind: 'entity' as const, id }));
  expect(campaign.forgetRemoved(items)).toBe(1);
  expect(campaign.rows('entity').map(({ name }) => name)).toEqual(['Tom']);
  expect(campaign.rows('relationship')).toEqual([]);
  expect(campaign.log.undo()).toBe('Deleted 1 thing from History for good');
  expect(everything()).toEqual(before);
});

test('a storyline deleted for good takes its board along', () => {
  const { storylineId } = campaign.createStoryline('The Ninth Bell');
  campaign.setStorylineRemoved(storylineId!, true);
  campaign.forgetRemoved([{ kind: 'storyline', id: storylineId! }]);
  expect(campaign.rows('board').map(({ name }) => name)).toEqual(['Global']);
});

describe('a new thing that nobody touched', () => {
  test('goes without a trace, also after it was moved, and can be brought back', () => {
    const tom = addCard('Tom');
    const blank = addCard('New card');
    const moves = [blank, tom].map((id) => ({ itemId: itemOf(id).id, x: 900, y: 40 }));
    campaign.moveItems(moves);
    const before = [campaign.rows('entity'), campaign.rows('board_item'), labels()];
    const { writes } = campaign.log;

    expect(campaign.discardIfBlank(blank)).toBe(true);
    expect(campaign.log.writes).toBeGreaterThan(writes);
    expect(campaign.row('entity', blank)).toBeNull();
    expect(labels()).not.toContain('Added npc New card');
    // Tom was moved in the same step: his part of it can still be undone.
    campaign.log.undo();
    expect(itemOf(tom).x).toBe(0);
    campaign.log.redo();

    expect(campaign.restoreDiscarded(blank)).toBe(true);
    expect([campaign.rows('entity'), campaign.rows('board_item'), labels()]).toEqual(before);
    expect(campaign.restoreDiscarded(blank)).toBe(false);
  });

  test.each([
    { but: 'it was renamed', done: (id: string) => campaign.updateEntity(id, { name: 'Mira' }) },
    { but: 'it was linked', done: (id: string) => link(id, addCard('Tom')) },
    {
      but: 'something is carried by it',
      done: (id: string) =>
        campaign.updateEntity(addCard('Bell'), { attributes: { carried_by: id } }),
    },
    { but: 'it was undone', done: () => campaign.log.undo() },
  ])('stays when $but', ({ done }) => {
    const blank = addCard('New card');
    done(blank);
    const before = [campaign.rows('entity'), labels()];
    expect(campaign.discardIfBlank(blank)).toBe(false);
    expect([campaign.rows('entity'), labels()]).toEqual(before);
  });

  test('stays away when what it belonged to is gone meanwhile', () => {
    const story = campaign.createStoryline('The Ninth Bell');
    const blank = campaign.createEntity({
      boardId: story.id,
      type: 'NPC',
      name: 'New card',
      position: { x: 0, y: 0 },
    });
    campaign.discardIfBlank(blank.id);
    campaign.log.undo();
    expect(() => campaign.restoreDiscarded(blank.id)).toThrow('belongs to is gone');
    expect(campaign.rows('entity')).toEqual([]);
    campaign.log.redo();
    expect(campaign.restoreDiscarded(blank.id)).toBe(true);
  });

  test('is unknown under another id', () => {
    expect(campaign.discardIfBlank(randomUUID())).toBe(false);
  });
});
