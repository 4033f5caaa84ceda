import { writeFileSync } from 'node:fs';
import path from 'node:path';
import { findById } from '@shared/basics/findById';
import { openTestCampaign, testFolder } from '@tests/campaign';
import { addCard, itemOf, link } from '@tests/cards';
import sharp from 'sharp';
import { describe, expect, test } from 'vitest';

test('a board shows the cards in play and the links between them', () => {
  const campaign = openTestCampaign();
  const globalId = campaign.globalBoard().id;
  const mira = addCard(campaign);
  const brannoch = addCard(campaign, { name: 'Brannoch', status: 'resolved' });
  const stashed = addCard(campaign, { name: 'Ilvane', status: 'stashed' });
  const shown = link(campaign, mira, brannoch);
  link(campaign, mira, stashed);
  campaign.setHidden('entity', mira.id, true);
  const note = campaign.addNote({ boardId: globalId, position: { x: 0, y: 900 }, text: 'Tides' });

  const view = campaign.boardView(globalId);
  expect(view.entities.map(({ id }) => id)).toEqual([mira.id, brannoch.id]);
  expect(findById(view.entities, mira.id)!.hidden).toBe(true);
  expect(view.items.map(({ entityId }) => entityId)).toEqual([mira.id, brannoch.id, null]);
  expect(view.items.at(-1)).toEqual(note);
  expect(view.relationships.map(({ id }) => id)).toEqual([shown]);
  expect(campaign.info().undo).toEqual({ undoLabel: 'Added a note', redoLabel: null });
});

describe('an existing card on a board', () => {
  test('is shown where it is: on the campaign’s board, else on a storyline’s', () => {
    const campaign = openTestCampaign();
    const globalId = campaign.globalBoard().id;
    const mira = addCard(campaign);
    const { id: boardId } = campaign.createStoryline('The Heist');
    campaign.placeExisting(boardId, mira.id, { x: 0, y: 0 }, 'add');
    expect(campaign.boardShowing(mira.id)).toBe(globalId);
    campaign.setNoteStatus(itemOf(campaign, mira).id, 'defunct');
    expect(campaign.boardShowing(mira.id)).toBe(boardId);
  });

  test('"add" brings back what was taken off, else puts it there once more', () => {
    const campaign = openTestCampaign();
    const globalId = campaign.globalBoard().id;
    const mira = addCard(campaign);
    campaign.setNoteStatus(itemOf(campaign, mira).id, 'defunct');
    expect(campaign.log.state().undoLabel).toBe('Took Mira off the board');

    campaign.placeExisting(globalId, mira.id, { x: 70, y: 80 }, 'add');
    expect(campaign.cardItems(globalId, mira.id, true)).toMatchObject([{ x: 70, y: 80 }]);
    campaign.placeExisting(globalId, mira.id, { x: 700, y: 80 }, 'add');
    expect(campaign.cardItems(globalId, mira.id)).toHaveLength(2);
  });

  test('"add" on a storyline’s board puts it where one pointed, also when it was there before', () => {
    const campaign = openTestCampaign();
    const { id: boardId, storylineId } = campaign.createStoryline('Tide');
    const mira = addCard(campaign, { boardId, position: { x: 0, y: 0 } });
    campaign.removeFromStoryline(mira.id, storylineId!);
    campaign.placeExisting(boardId, mira.id, { x: 700, y: 80 }, 'add');
    expect(campaign.cardItems(boardId, mira.id, true)).toMatchObject([{ x: 700, y: 80 }]);
  });

  test('"mirror" and "copy" on a storyline board join the storyline', () => {
    const campaign = openTestCampaign();
    const { id: boardId, storylineId } = campaign.createStoryline('Tide');
    const mira = addCard(campaign, { boardId, position: { x: 0, y: 0 } });
    const position = { x: 300, y: 0 };

    campaign.placeExisting(boardId, mira.id, position, 'mirror');
    expect(campaign.cardItems(boardId, mira.id)).toHaveLength(2);

    const copy = campaign.placeExisting(boardId, mira.id, position, 'copy');
    expect(copy).toMatchObject({ name: 'Mira (copy)', storylineIds: [storylineId] });
    expect(itemOf(campaign, copy, boardId)).toMatchObject(position);
    expect(campaign.log.undo()).toBe('Copied Mira as a new card');
    expect(campaign.rows('entity')).toHaveLength(1);
  });
});

test('with linked positions a card has one place and size on all boards', () => {
  const campaign = openTestCampaign();
  const { id: boardId } = campaign.createStoryline('Tide');
  const mira = addCard(campaign, { boardId, position: { x: 0, y: 0 } });
  const global = itemOf(campaign, mira);
  const twin = itemOf(campaign, mira, boardId);
  campaign.moveItems([{ itemId: twin.id, x: 400, y: 0 }]);
  expect(campaign.itemRow(global.id).x).toBe(0);

  campaign.setLinkPositions(true, 'storyline');
  expect(campaign.itemRow(global.id).x).toBe(400);

  campaign.resizeItem(global.id, { w: 300.4, h: 200 }, { x: 9.6, y: 20 });
  expect(campaign.itemRow(twin.id)).toMatchObject({ x: 10, y: 20, w: 300, h: 200 });
  campaign.log.undo();
  expect(campaign.itemRow(twin.id)).toMatchObject({ x: 400, w: null });

  // A mirror stands beside the card: moved onto each other, one of them would be gone.
  campaign.placeExisting(twin.board_id, mira.id, { x: 900, y: 0 }, 'mirror');
  const [, mirror] = campaign.cardItems(twin.board_id, mira.id);
  campaign.moveItems([{ itemId: global.id, x: 70, y: 0 }]);
  campaign.setLinkPositions(false);
  campaign.setLinkPositions(true);
  campaign.moveItems([{ itemId: mirror!.id, x: 950, y: 0 }]);
  const places = [global, twin, mirror!].map(({ id }) => campaign.itemRow(id).x);
  expect(places).toEqual([70, 70, 950]);

  // Back on a board, it stands where it has been moved to meanwhile.
  campaign.removeFromStoryline(mira.id, campaign.boardRow(boardId).storyline_id!);
  campaign.moveItems([{ itemId: global.id, x: 500, y: 0 }]);
  campaign.addToStoryline(mira.id, campaign.boardRow(boardId).storyline_id!, { x: 0, y: 0 });
  expect(campaign.itemRow(twin.id).x).toBe(500);
});

test('pictures and notes lie on a board in their own words', async () => {
  const campaign = openTestCampaign();
  const folder = testFolder();
  const picture = path.join(folder, 'Harbour.JFIF');
  writeFileSync(
    picture,
    await sharp({ create: { width: 40, height: 20, channels: 3, background: '#345' } })
      .withMetadata({ orientation: 6 })
      .jpeg()
      .toBuffer(),
  );
  const boardId = campaign.globalBoard().id;
  const put = (file: string) => campaign.addBoardImage(boardId, { file }, { x: 5, y: 6 });

  const item = await put(picture);
  expect(campaign.log.state().undoLabel).toBe('Put the picture Harbour on the board');
  expect(item).toMatchObject({
    kind: 'image',
    w: 1200,
    h: 2400, // a photo taken upright, stored lying down
    content: { name: 'Harbour', image: expect.stringMatching(/^board\/[-\w]{36}\.jpg$/) },
  });
  campaign.updateBoardImage(item.id, { locked: true });
  expect(campaign.log.state().undoLabel).toBe('Locked a picture');
  expect(() => campaign.updateNote(item.id, 'x')).toThrow('Only notes have editable text');

  const mustBe = 'Pictures must be PNG, JPEG, WebP or GIF images';
  await expect(put(path.join(folder, 'Harbour.BMP'))).rejects.toThrow(`${mustBe} (got .bmp)`);
  await expect(put(path.join(folder, 'Harbour'))).rejects.toThrow(`${mustBe} (got no extension)`);

  await expect(put(path.join(folder, 'gone.png'))).rejects.toThrow('gone.png could not be copied');

  const broken = path.join(folder, 'broken.png');
  writeFileSync(broken, 'no picture');
  expect(await put(broken)).toMatchObject({ w: 1200, h: 800 });
});
