import type { Campaign } from '@main/campaign';
import { calendarRequests } from '@shared/calendar/requests';
import { openTestCampaign } from '@tests/campaign';
import { addCard } from '@tests/cards';
import { anEvent } from '@tests/events';
import { expect, test } from 'vitest';

const market = anEvent({ id: 'market', start: 600, notes: '  Bring\n  your own salt ' });

const undoLabel = ({ log }: ReturnType<typeof openTestCampaign>) => log.state().undoLabel;

test('an event is added, changed, moved to History and back, each as one step', () => {
  const campaign = openTestCampaign();
  const shown = () => campaign.calendarView().events.map(({ title }) => title);
  campaign.saveEvent(market);
  expect(undoLabel(campaign)).toBe('Added the event Salt market (1 Hammer 1492 DR)');
  campaign.setEventRemoved('market', true);
  expect(undoLabel(campaign)).toBe('Moved the event Salt market to History');
  expect(shown()).toEqual([]);
  expect(campaign.history().removedEvents).toEqual([
    { id: 'market', title: 'Salt market', when: '1 Hammer 1492 DR' },
  ]);
  campaign.saveEvent({ ...market, title: 'Salt fair' });
  expect(undoLabel(campaign)).toBe('Changed the event Salt fair (1 Hammer 1492 DR)');
  expect(shown()).toEqual(['Salt fair']);
  campaign.log.undo();
  campaign.log.undo();
  expect(shown()).toEqual(['Salt market']);
  expect(() => campaign.setEventRemoved('fair', true)).toThrow('That event is gone');
});

test.each([
  { wrong: { title: '  ' }, says: 'an event needs a title' },
  { wrong: { end: 599 }, says: 'it lies before the start' },
  { wrong: { start: 2e9 }, says: 'too far after Day 1' },
])('an event is refused with a reason: $says', ({ wrong, says }) => {
  const read = calendarRequests['calendar:saveEvent'].input.safeParse({ ...market, ...wrong });
  expect(read.error?.issues.map(({ message }) => message)).toEqual([says]);
});

test.each<{ by: string; move: (campaign: Campaign) => unknown; told: string }>([
  { by: 'hand', move: (campaign) => campaign.shiftClock(180), told: 'Time passed: 3 h' },
  { by: 'a rest', move: (campaign) => campaign.rest('short'), told: 'Short rest' },
  {
    by: 'a note that took time',
    move: (campaign) => campaign.addLog({ kind: 'note', text: 'Searched', minutesTaken: 90 }),
    told: 'Searched',
  },
])('what begins while the clock is moved by $by stands in the log after that', ({ move, told }) => {
  const campaign = openTestCampaign();
  const { id } = campaign.startSession();
  campaign.saveEvent(market);
  move(campaign);
  const lines = campaign.logRows(id).slice(-2);
  expect(lines.map(({ at_min, text }) => [at_min, text])).toEqual([
    [540, told],
    [600, 'Salt market: Bring your own salt'],
  ]);
  campaign.log.undo();
  expect(campaign.logRows(id).map(({ text }) => text)).not.toContain(told);
});

test('a log that is started right after a rest begins with the rest', () => {
  const campaign = openTestCampaign();
  campaign.saveEvent(market);
  campaign.rest('long');
  expect(campaign.takePending()?.text).toBe('Long rest');
});

test('a day has the weather that the game master gives it, until it is rolled again', () => {
  const campaign = openTestCampaign();
  const weather = () => campaign.calendarView().weather;
  campaign.setWeatherSpans(2, [
    { from: 840, type: 'rain' },
    { from: 360, type: 'fog' },
  ]);
  expect(undoLabel(campaign)).toBe('Set the weather on 3 Hammer 1492 DR');
  expect(weather()).toEqual({
    2: [
      { from: 0, type: 'fog' },
      { from: 840, type: 'rain' },
    ],
  });
  campaign.setWeather(2, null);
  expect(undoLabel(campaign)).toBe('Weather on 3 Hammer 1492 DR back to rolled');
  expect(weather()).toEqual({});
});

test('a phrase that is no date is kept once, in small letters', () => {
  const campaign = openTestCampaign();
  const { id } = addCard(campaign);
  campaign.setDateWordOff(id, 'Next Week');
  expect(undoLabel(campaign)).toBe('“Next Week” is not a date');
  campaign.setDateWordOff(id, 'next week');
  expect(campaign.calendarView().dateWordsOff).toEqual({ [id]: ['next week'] });
});

test('a moon goes to History with its place', () => {
  const campaign = openTestCampaign();
  campaign.setMoonRemoved(0, true);
  expect(undoLabel(campaign)).toBe('Moved the moon Selûne to History');
  expect(campaign.history().removedMoons).toEqual([{ index: 0, name: 'Selûne' }]);
  expect(() => campaign.setMoonRemoved(3, true)).toThrow('That moon is gone');
});

test('the calendar shows the acts of storylines in play, with their number and cards', () => {
  const campaign = openTestCampaign();
  const { id: cardId } = addCard(campaign);
  const [gone, kept] = ['The tithe', 'The ninth bell'].map(
    (title) => campaign.createStoryline(title).storylineId!,
  );
  const act = { title: 'Nine strokes', startMin: 1440, endMin: 2000 };
  campaign.createAct({ ...act, storylineId: gone! });
  campaign.createAct({ ...act, startMin: 0, storylineId: kept! });
  const actId = campaign.createAct({ ...act, storylineId: kept! });
  campaign.setActMark(cardId, actId, true);
  const shown = () =>
    campaign.calendarView().acts.map((act) => [act.storyTitle, act.number, act.cardIds]);
  expect(shown()).toEqual([
    ['The ninth bell', 1, []],
    ['The tithe', 1, []],
    ['The ninth bell', 2, [cardId]],
  ]);
  campaign.setStorylineRemoved(gone!, true);
  expect(shown().map(([story]) => story)).toEqual(['The ninth bell', 'The ninth bell']);
});
