import { presetCalendar } from '@shared/calendar/presets';
import { openTestCampaign } from '@tests/campaign';
import { addCard } from '@tests/cards';
import { expect, test } from 'vitest';

test('a new campaign begins at nine in the morning', () => {
  const campaign = openTestCampaign();
  campaign.setClock(campaign.clockMin());
  expect(campaign.log.state().undoLabel).toBeNull();
  expect(campaign.clockMin()).toBe(540);
});

test('the clock never goes below Day 1, and a move that moves nothing is no step', () => {
  const campaign = openTestCampaign();
  expect(campaign.shiftClock(-600)).toBe(0);
  expect(campaign.log.state().undoLabel).toBe('Moved the clock back 9 h');
  expect(campaign.shiftClock(-600)).toBe(0);
  expect(campaign.log.recent(9)).toHaveLength(1);
  campaign.log.undo();
  expect(campaign.clockMin()).toBe(540);
});

test.each([
  { stored: 1e300, now: 1_000_000_000 },
  { stored: -5, now: 0 },
  { stored: 'noon', now: 0 },
])('a clock of $stored is read within its bounds', ({ stored, now }) => {
  const campaign = openTestCampaign();
  campaign.setSetting('clock_min', stored, 'Damaged');
  expect(campaign.info().clockMin).toBe(now);
  campaign.shiftClock(60);
  expect(campaign.log.state().undoLabel).not.toContain('NaN');
});

test.each([
  { minutes: 15, label: 'Moved the clock forward 0.25 h' },
  { minutes: -50, label: 'Moved the clock back 0.83 h' },
  { minutes: 2880, label: 'Moved the clock forward 48 h' },
])('$minutes minutes: "$label"', ({ minutes, label }) => {
  const campaign = openTestCampaign();
  campaign.shiftClock(minutes);
  expect(campaign.log.state().undoLabel).toBe(label);
});

test('setting the clock names the date, in the calendar the campaign has now', () => {
  const campaign = openTestCampaign();
  campaign.setClock(1440 + 61);
  expect(campaign.log.state().undoLabel).toBe('Set the clock to 2 Hammer 1492 DR · 01:01');

  campaign.setCalendar(presetCalendar('gregorian')!);
  campaign.setClock(0);
  expect(campaign.log.state().undoLabel).toBe('Set the clock to 1 January 2026 · 00:00');

  campaign.log.undo();
  campaign.log.undo();
  campaign.setClock(0);
  expect(campaign.log.state().undoLabel).toBe('Set the clock to 1 Hammer 1492 DR · 00:00');
});

test('the party arrives when the clock reaches the end of its trip', () => {
  const campaign = openTestCampaign();
  const quay = addCard(campaign, { type: 'LOCATION', name: 'Quay' });
  campaign.log.run('Set out', (write) => {
    write.insert('map', { id: 'map', name: 'The coast', image_path: 'maps/coast.png' });
    const trip = { map_id: 'map', x: 0, y: 0, created_at: '2026-03-05', arrived: false };
    write.insert('party_position', { ...trip, id: 'near', at_min: 600 });
    const far = { ...trip, id: 'far', at_min: 601, minutes: 61, location_id: quay.id };
    write.insert('party_position', far);
  });
  const onTheRoad = () => campaign.rows('party_position', 'arrived = 0').map(({ id }) => id);
  campaign.shiftClock(60);
  expect(onTheRoad()).toEqual(['far']);
  expect(campaign.partyNow()).toMatchObject({ locationId: null, atMin: 540 });
  campaign.log.undo();
  expect(onTheRoad()).toEqual(['near', 'far']);

  campaign.shiftClock(61);
  expect(campaign.sheet(quay.id).guide!.party).toEqual({ here: true, sinceMin: 601 });
});
