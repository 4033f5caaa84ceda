import type { Campaign } from '@main/campaign';
import { openTestCampaign } from '@tests/campaign';
import { addCard, itemOf } from '@tests/cards';
import { expect, test } from 'vitest';

test('a storyline renames its board, and takes it off the list while in History', () => {
  const campaign = openTestCampaign();
  const board = campaign.createStoryline('Tide');
  const storylineId = board.storylineId!;

  campaign.updateStoryline(storylineId, { title: 'The Hollow Tide', isMajor: true });
  const [, listed] = campaign.boards();
  expect(listed).toMatchObject({
    id: board.id,
    name: 'The Hollow Tide',
    storyline: { isMajor: true, status: 'inactive' },
  });
  campaign.log.undo();
  expect(campaign.boardRow(board.id).name).toBe('Tide');

  campaign.setStorylineRemoved(storylineId, true);
  expect(campaign.boards().map(({ name }) => name)).toEqual(['Global']);
  expect(campaign.boardView(board.id).board).toMatchObject({ name: 'Tide', storyline: null });
});

test('new storylines are told apart by their colours', () => {
  const campaign = openTestCampaign();
  const titles = ['Tide', 'Crypt', 'Heir', 'Debt', 'Road', 'Bell'];
  const colours = titles.map((title) => campaign.createStoryline(title).storyline!.colour);
  expect(new Set(colours).size).toBe(titles.length);
});

test('a card taken off a storyline comes back to its old place', () => {
  const campaign = openTestCampaign();
  const board = campaign.createStoryline('Tide');
  const storylineId = board.storylineId!;
  const mira = addCard(campaign);
  campaign.addToStoryline(mira.id, storylineId, { x: 10, y: 20 });
  campaign.removeFromStoryline(mira.id, storylineId);
  expect(campaign.entityView(mira.id).storylineIds).toEqual([]);

  campaign.addToStoryline(mira.id, storylineId, { x: 500, y: 500 });
  expect(campaign.log.state().undoLabel).toBe('Added Mira to Tide');
  expect(itemOf(campaign, mira, board.id)).toMatchObject({ x: 10, y: 20 });
  expect(campaign.rows('storyline_entity')).toHaveLength(1);
});

test('cards that join a storyline at the same point don’t hide each other', () => {
  const campaign = openTestCampaign();
  const board = campaign.createStoryline('Tide');
  const places = ['Mira', 'Brannoch', 'Ilvane'].map((name) => {
    const card = addCard(campaign, { name });
    campaign.addToStoryline(card.id, board.storylineId!, { x: 10, y: 20 });
    const { x, y } = itemOf(campaign, card, board.id);
    return [x, y];
  });
  expect(places).toEqual([
    [10, 20],
    [50, 60],
    [90, 100],
  ]);
});

function addAct(campaign: Campaign, storylineId: string, title: string, startMin: number): string {
  return campaign.createAct({ storylineId, title, startMin, endMin: startMin + 60 });
}

test('acts are numbered by planned start, each storyline by itself', () => {
  const campaign = openTestCampaign();
  const tide = campaign.createStoryline('Tide').storylineId!;
  const crypt = campaign.createStoryline('Crypt').storylineId!;
  addAct(campaign, tide, 'Bells', 900);
  addAct(campaign, crypt, 'Door', 300);
  const storm = addAct(campaign, tide, 'Storm', 600);
  addAct(campaign, tide, 'Flood', 900);

  const numbers = () => campaign.numberedActs().map(({ number, title }) => `${number} ${title}`);
  expect(numbers()).toEqual(['1 Door', '1 Storm', '2 Bells', '3 Flood']);

  campaign.setStorylineRemoved(crypt, true);
  campaign.setActStatus(storm, 'defunct');
  expect(numbers()).toEqual(['1 Bells', '2 Flood']);
});

test('a card put in an act joins the storyline and stays there', () => {
  const campaign = openTestCampaign();
  const { id: boardId, storylineId } = campaign.createStoryline('Tide');
  const act = addAct(campaign, storylineId!, 'Bells', 900);
  const mira = addCard(campaign, { place: false });
  addCard(campaign, { name: 'Brannoch', position: { x: 0, y: 0 } });

  campaign.setActMark(mira.id, act, true);
  expect(campaign.log.state().undoLabel).toBe('Put Mira in act Bells');
  expect(campaign.entityView(mira.id)).toMatchObject({
    storylineIds: [storylineId],
    acts: [{ actId: act, storylineId, number: 1, title: 'Bells' }],
  });
  expect(itemOf(campaign, mira, boardId)).toMatchObject({ x: -250, y: -170 });

  const { writes } = campaign.log;
  campaign.setActMark(mira.id, act, true);
  expect(campaign.log.writes).toBe(writes);

  campaign.setActMark(mira.id, act, false);
  expect(campaign.entityView(mira.id)).toMatchObject({ storylineIds: [storylineId], acts: [] });
  campaign.setActMark(mira.id, act, true);
  expect(campaign.rows('act_entity')).toHaveLength(1);
});
