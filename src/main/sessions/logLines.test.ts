import type { Campaign } from '@main/campaign';
import { LOG_PAGE } from '@shared/sessions/sessionLog';
import { openTestCampaign } from '@tests/campaign';
import { addCard } from '@tests/cards';
import { expect, test } from 'vitest';

/** A campaign whose open log holds these notes after its "began" line. */
function openLog(...notes: string[]): { campaign: Campaign; log: string; ids: string[] } {
  const campaign = openTestCampaign();
  const log = campaign.startSession().id;
  for (const text of notes) campaign.addLog({ kind: 'note', text });
  return { campaign, log, ids: campaign.logRows(log).map(({ id }) => id) };
}
const texts = (campaign: Campaign, log: string) => campaign.logRows(log).map(({ text }) => text);

test('a line written by hand can take time, in the same step', () => {
  const campaign = openTestCampaign();
  expect(() => campaign.addLog({ kind: 'rest', text: 'Camp' })).toThrow('Start a session first');
  campaign.startSession();
  const line = campaign.addLog({ kind: 'rest', text: 'Camp', minutesTaken: 90 });
  expect(line).toMatchObject({ atMin: 540, minutesTaken: 90, entityName: null });
  expect(campaign.clockMin()).toBe(630);
  expect(campaign.log.undo()).toBe('Logged rest');
  expect(campaign.clockMin()).toBe(540);
  campaign.addLog({ kind: 'quest', text: '' });
  expect(campaign.log.undo()).toBe('Logged a delivered quest');
});

test('notes go between lines, at the time of the line before them', () => {
  const { campaign, log, ids } = openLog('one', 'two');
  campaign.shiftClock(60);
  campaign.addLogNote(log, ids[1]!, ' between ');
  campaign.addLogNote(log, null, 'last');
  const rows = campaign.logRows(log);
  expect(rows.map(({ text, pos, at_min }) => [text, pos, at_min])).toEqual([
    ['Session 1 began', 0, 540],
    ['one', 1, 540],
    ['between', 1.5, 540],
    ['two', 2, 540],
    ['Time passed: 1 h', 3, 540],
    ['last', 4, 540],
  ]);
  expect(() => campaign.addLogNote(log, log, 'lost')).toThrow('That line is gone');
  campaign.addLogNote(log, 'top', 'first');
  expect(texts(campaign, log)[0]).toBe('first');
});

test('a line moves to the top or after another, as often as one likes', () => {
  const { campaign, log, ids } = openLog('one', 'two', 'three');
  const [began, one, two, three] = ids as [string, string, string, string];
  campaign.moveLogLine(three, null);
  expect(texts(campaign, log)).toEqual(['three', 'Session 1 began', 'one', 'two']);
  const steps = campaign.log.recent(99).length;
  campaign.moveLogLine(one, one);
  expect(campaign.log.recent(99)).toHaveLength(steps);

  // Each move halves the room between two lines, until they have to be moved apart.
  for (let i = 0; i < 60; i++) campaign.moveLogLine(i % 2 ? one : two, began);
  expect(texts(campaign, log)).toEqual(['three', 'Session 1 began', 'one', 'two']);
});

test('a log shows its lines with their cards, also those put away', () => {
  const { campaign, log, ids } = openLog('one');
  const { id: cardId } = addCard(campaign, { name: 'Pell' });
  campaign.addLog({ kind: 'meeting', text: '', entityId: cardId });
  campaign.setLogStatus(ids[1]!, 'defunct');

  const view = campaign.sessionLog(null);
  expect(view.session).toMatchObject({ id: log, number: 1, ended: false });
  expect(view.sessions).toMatchObject([{ id: log, running: true, lines: 2 }]);
  expect(view.running).toMatchObject({ id: log, paused: false, prepNumber: null });
  expect(view.next).toBe(2);
  const { lines } = campaign.logPage(log, 0, true);
  expect(
    lines.map(({ text, entityName, removed, mine }) => [text, entityName, removed, mine]),
  ).toEqual([
    ['Session 1 began', null, false, false],
    ['one', null, true, true],
    ['', 'Pell', false, false],
  ]);
});

test('a long log is read page by page, with or without the lines that were put away', () => {
  const texts = Array.from({ length: LOG_PAGE }, (_, at) => `line ${at}`);
  const { campaign, log, ids } = openLog(...texts);
  const page = (from: number, gone: boolean) => campaign.logPage(log, from, gone);
  expect(page(0, true).lines).toHaveLength(LOG_PAGE);
  expect(page(LOG_PAGE, true).lines.map(({ text }) => text)).toEqual([texts.at(-1)]);
  const [began] = page(0, true).lines;
  expect([page(0, true).beforeMin, page(1, true).beforeMin]).toEqual([null, began!.atMin]);
  campaign.setLogStatus(ids[3]!, 'defunct');
  expect(page(LOG_PAGE, false).lines).toEqual([]);
});

test('a campaign without logs has an empty one to show', () => {
  const campaign = openTestCampaign();
  expect(campaign.sessionLog(crypto.randomUUID())).toEqual({
    session: null,
    sessions: [],
    running: null,
    scenes: null,
    next: 1,
  });
});
