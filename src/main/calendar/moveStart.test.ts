import { formatDay } from '@shared/calendar/dates';
import { openTestCampaign } from '@tests/campaign';
import { anEvent } from '@tests/events';
import { expect, test } from 'vitest';

const NINE = 540;

function openWithPlans() {
  const campaign = openTestCampaign();
  for (const title of ['Fair', 'Wake']) {
    campaign.saveEvent(anEvent({ id: title, title, start: NINE }));
  }
  const storylineId = campaign.createStoryline('The ninth bell').storylineId!;
  const acts = ['Nine strokes', 'An empty chair'].map((title) =>
    campaign.createAct({ storylineId, title, startMin: NINE, endMin: NINE + 60 }),
  );
  const dates = () => {
    const { def, events, acts } = campaign.calendarView();
    const plans = [
      ...events.map(({ title, start }) => ({ title, start })),
      ...acts.map(({ title, startMin }) => ({ title, start: startMin })),
    ];
    return Object.fromEntries(
      plans.map(({ title, start }) => [title, formatDay(def, Math.floor(start / 1440))]),
    );
  };
  return { campaign, acts, dates };
}

test('Day 1 takes everything along but what keeps its date, as one step', () => {
  const { campaign, acts, dates } = openWithPlans();
  const before = dates();
  const start = { year: 1493, month: 0, day: 1 };
  campaign.moveCampaignStart({
    start,
    keepActs: [acts[0]!, crypto.randomUUID()],
    keepEvents: ['Fair', 'gone'],
    festivals: false,
  });
  expect(campaign.log.state().undoLabel).toBe('Moved the campaign to start on 1 Hammer 1493 DR');
  expect(dates()).toEqual({
    Fair: '1 Hammer 1492 DR',
    Wake: '1 Hammer 1493 DR',
    'Nine strokes': '1 Hammer 1492 DR',
    'An empty chair': '1 Hammer 1493 DR',
  });

  const steps = campaign.log.recent(99).length;
  campaign.moveCampaignStart({ start, keepActs: [], keepEvents: ['Fair'], festivals: true });
  expect(campaign.log.recent(99)).toHaveLength(steps);
  campaign.log.undo();
  expect(dates()).toEqual(before);
});

test('what would keep its date thousands of years from Day 1 stops the move', () => {
  const { campaign, acts, dates } = openWithPlans();
  const before = dates();
  const far = { start: { year: 9_000, month: 0, day: 1 }, festivals: true };
  const move = (keep: { keepActs?: string[]; keepEvents?: string[] }) => () =>
    campaign.moveCampaignStart({ ...far, keepActs: [], keepEvents: [], ...keep });
  expect(move({ keepEvents: ['Fair'] })).toThrow(/^“Fair” can’t keep its date/);
  expect(move({ keepActs: [acts[1]!] })).toThrow(/^“An empty chair” can’t keep its date/);
  expect(dates()).toEqual(before);
  move({})();
  expect(dates().Fair).toBe('1 Hammer 9000 DR');
});
