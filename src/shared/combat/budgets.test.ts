import { expect, test } from 'vitest';
import { adaptation, type EncounterFeedback, encounterBudget, rateEncounter } from './budgets';

test('levels and party sizes that make no sense are taken for the nearest that do', () => {
  expect(encounterBudget(0, 0, 'low')).toBe(50);
  expect(encounterBudget(25, 2.4, 'high')).toBe(44_000);
});

const PARTY = [3, 3, 4, 5]; // 1,050 / 1,575 / 2,400

test.each([
  { cr: '', count: 9, xp: 0, rating: 'trivial' },
  { cr: '1/8', count: 20, xp: 500, rating: 'trivial' },
  { cr: '1/8', count: 21, xp: 525, rating: 'low' }, // exactly half of Low
  { cr: '2', count: 4, xp: 1800, rating: 'high' },
  { cr: '1', count: 12, xp: 2400, rating: 'high' },
  { cr: '1/8', count: 97, xp: 2425, rating: 'over_high' },
  { cr: '1', count: -2, xp: 0, rating: 'trivial' },
])('$count of CR "$cr" are $rating for levels 3, 3, 4 and 5', ({ cr, count, xp, rating }) => {
  expect(rateEncounter([{ cr, count }], PARTY, 0)).toEqual({
    totalXp: xp,
    budgets: { low: 1050, moderate: 1575, high: 2400 },
    rating,
    factor: 1,
  });
});

const times = (count: number, said: EncounterFeedback) => Array(count).fill(said);

test.each<{ said: EncounterFeedback[]; factor: number; explain: string }>([
  { said: [], factor: 1, explain: 'No rated fights yet: the 2024 budgets as written.' },
  {
    said: ['too_easy', 'too_easy', 'hard'],
    factor: 1.1,
    explain: 'From the last 3 rated fights (2 too easy, 1 hard): budgets raised 10%.',
  },
  {
    said: ['about_right'],
    factor: 1,
    explain: 'From the last 1 rated fight (1 about right): the budgets stay as written.',
  },
  {
    said: [...times(3, 'too_easy'), ...times(10, 'nearly_deadly')], // only the last ten count
    factor: 0.75,
    explain: 'From the last 10 rated fights (10 nearly deadly): budgets lowered 25%.',
  },
])('$explain', ({ said, factor, explain }) => {
  expect(adaptation(said)).toEqual({ factor, fights: Math.min(said.length, 10), explain });
});
