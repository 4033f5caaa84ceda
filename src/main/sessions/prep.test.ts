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
  expect(campaign.log.state().undoLabel).toBe('Added an NPC to the prep for session 4');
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

test('a sheet is saved as the next one with nothing ticked, in the same folder', () => {
  const campaign = openTestCampaign();
  const sheet = campaign.createPrep(2);
  campaign.createPrep(5);
  campaign.updatePrep(sheet, { title: 'The mill', playDate: '2027-01-08' });
  const thread = campaign.addPrepItem(sheet, 'thread', { body: 'The crest' });
  campaign.setPrepDone(thread, true);
  campaign.editFolder('session', 'add', 'Act II');
  campaign.moveToFolder('session', [sheet], 'Act II');

  expect(campaign.savePrepAs(sheet)).toBe(6);
  const copy = campaign.prepFor(6)!;
  expect(copy).toMatchObject({ title: 'The mill', playDate: null });
  expect(copy.items).toMatchObject([{ body: 'The crest', done: false, doneAtMin: null }]);
  expect(campaign.prepSheets().folders.of[copy.id]).toBe('Act II');
  expect(campaign.prepView(sheet).items).toMatchObject([{ done: true }]);

  expect(() => campaign.updatePrep(sheet, { number: 5 })).toThrow(
    'Session 5 already has a prep sheet',
  );
});

test('the sheet that was worked on last comes first, whatever else happened since', () => {
  const campaign = openTestCampaign();
  expect(campaign.lastPrepNumber()).toBe(1);
  const sheet = campaign.createPrep(2);
  const { id: entityId } = addCard(campaign, { name: 'Mira' });
  campaign.addPrepItem(campaign.createPrep(3), 'npc', { entityId });
  campaign.addPrepItem(sheet, 'thread');
  campaign.updateEntity(entityId, { name: 'Mirabel' }); // on the other sheet, too
  campaign.setPrepStatus(campaign.createPrep(7), 'defunct');
  campaign.setSetting('name', 'Another', 'Renamed');
  expect(campaign.lastPrepNumber()).toBe(2);
});

test('a sheet that gets another number is still the one that is played, and was', () => {
  const campaign = openTestCampaign();
  const sheet = campaign.createPrep(5);
  const { id } = campaign.startSession();
  campaign.updatePrep(sheet, { number: 6 });
  expect(campaign.prepFor()).toMatchObject({ id: sheet, number: 6 });

  campaign.updateSession(id, { recap: 'They burned it.' });
  campaign.endSession(id);
  campaign.updatePrep(sheet, { number: 7 });
  expect(campaign.prepFor(7)!.session).toEqual({ id, recap: 'They burned it.' });
  expect(campaign.sessionLog(null).session!.number).toBe(1);
  expect(campaign.sessionLog(null).sessions).toMatchObject([{ prepNumber: 7 }]);
});

test('an evening without a sheet gets the one that is made for it, and each keeps its own recap', () => {
  const campaign = openTestCampaign();
  const play = (recap: string, during = () => {}) => {
    const { id, number } = campaign.startSession();
    during();
    campaign.updateSession(id, { recap });
    campaign.endSession(id);
    return number;
  };
  campaign.createPrep(1);
  play('One');
  // The last sheet was played, and is still there to look at until the next one is made.
  expect(campaign.prepFor()!.number).toBe(1);
  play('Two', () => {
    expect(campaign.prepFor()).toBeNull();
    expect(campaign.sessionNumbers().nextNumber).toBe(2);
    campaign.createPrep(2);
    expect(campaign.prepFor()!.number).toBe(2);
    campaign.log.undo();
    expect(campaign.prepFor()).toBeNull();
    campaign.log.redo();
  });
  play('Three');
  // Two sheets were prepared ahead.
  expect(campaign.sessionNumbers()).toMatchObject({ nextNumber: 4, currentNumber: 2 });
  campaign.createPrep(4);
  campaign.createPrep(5);
  expect(campaign.prepFor()!.number).toBe(4);
  play('Four');
  expect(campaign.prepFor()!.number).toBe(5);

  campaign.createPrep(3);
  campaign.setSessionDate(campaign.sessionLog(null).session!.id, '2027-01-08');
  const told = [1, 2, 3, 4, 5].map((number) => campaign.prepFor(number)!);
  expect(told.map(({ session }) => session?.recap)).toEqual([
    'One',
    'Two',
    'Three',
    'Four',
    undefined,
  ]);
  expect(told.map(({ playDate }) => playDate)).toEqual([null, null, null, '2027-01-08', null]);
});

test('an evening can play what was left of an older sheet', () => {
  const campaign = openTestCampaign();
  for (const number of [1, 2]) campaign.createPrep(number);
  campaign.endSession(campaign.startSession().id);
  const { id } = campaign.startSession();
  expect(campaign.prepFor()).toBeNull();
  campaign.continueSession(id, { prepNumber: 2 });
  expect(campaign.log.state().undoLabel).toBe('Session 2 plays Session Prep 2');
  expect(campaign.prepFor()!.number).toBe(2);
});
