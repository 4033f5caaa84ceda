import type { StorylineStatus } from '@shared/store/story';
import { dice } from '@tests/dice';
import { expect, test } from 'vitest';
import {
  type EngineInput,
  type PlannedAct,
  type PlannedTrigger,
  type Projection,
  projectTimeline,
  whatIf,
} from './engine';
import type { TriggerEffect } from './triggers';

interface Act extends Partial<PlannedAct> {
  id: string;
  /** The first is the default. */
  outcomes?: string[];
}

type Trigger = Partial<PlannedTrigger> & { effect: TriggerEffect };

/** Each act "a" ends at `endMin` with "a-default", or "a-other" where something decides so. */
function plan(
  nowMin: number,
  acts: Act[],
  triggers: Trigger[] = [],
  storylines: Record<string, StorylineStatus> = { tide: 'autonomous' },
): EngineInput {
  return {
    nowMin,
    storylines: Object.entries(storylines).map(([id, status]) => ({ id, status })),
    acts: acts.map(
      ({ id, storylineId = 'tide', startMin = 0, endMin = startMin + 60, ...act }) => ({
        id,
        storylineId,
        startMin,
        endMin,
        chosenOutcomeId: act.chosenOutcomeId ?? null,
      }),
    ),
    outcomes: acts.flatMap(({ id, outcomes = [`${id}-default`, `${id}-other`] }) =>
      outcomes.map((outcomeId, at) => ({ id: outcomeId, actId: id, isDefault: at === 0 })),
    ),
    triggers: triggers.map((trigger, at) => ({
      id: `T${at + 1}`,
      sourceActId: 'source',
      outcomeId: 'source-default',
      targetStorylineId: 'tide',
      actIds: null,
      ...trigger,
    })),
  };
}

const shift = (actId: string, minutes: number): TriggerEffect => ({
  type: 'shift_act',
  actId,
  minutes,
});
const force = (actId: string): TriggerEffect => ({
  type: 'force_outcome',
  actId,
  outcomeId: `${actId}-other`,
});
const wake = (status: StorylineStatus): TriggerEffect => ({ type: 'set_status', status });

function spans(input: EngineInput): Record<string, [number, number]> {
  const { acts } = projectTimeline(input);
  return Object.fromEntries([...acts.values()].map((act) => [act.id, [act.startMin, act.endMin]]));
}

test.each<[StorylineStatus, Partial<Act>, object]>([
  ['autonomous', {}, { state: 'resolved', outcomeId: 'a-default', resolvedBy: 'default' }],
  ['autonomous', { outcomes: [] }, { state: 'awaiting', outcomeId: null, resolvedBy: null }],
  ['player_active', {}, { state: 'awaiting', outcomeId: null }],
  ['inactive', {}, { state: 'upcoming' }],
  ['concluded', {}, { state: 'upcoming' }],
  ['inactive', { chosenOutcomeId: 'a-other' }, { state: 'resolved', resolvedBy: 'dm' }],
  ['autonomous', { chosenOutcomeId: 'elsewhere' }, { outcomeId: 'a-default' }],
  ['player_active', { endMin: 101 }, { state: 'running' }],
  ['player_active', { startMin: 100 }, { state: 'running' }],
  ['player_active', { startMin: 101 }, { state: 'upcoming' }],
  ['inactive', { endMin: 101 }, { state: 'upcoming' }],
])('at minute 100 an act of a storyline that is %s, %o, is %o', (status, act, expected) => {
  const input = plan(100, [{ id: 'a', endMin: act.startMin ? 200 : 100, ...act }], [], {
    tide: status,
  });
  expect(projectTimeline(input).acts.get('a')).toMatchObject(expected);
});

test('a shift moves an act and the later ones of its storyline', () => {
  const acts = [540, 600, 660, 900].map((startMin) => ({ id: `at${startMin}`, startMin }));
  const input = plan(
    560,
    [{ id: 'source', endMin: 560 }, ...acts],
    [{ effect: shift('at600', 120) }],
  );
  expect(spans(input)).toMatchObject({
    at540: [540, 600],
    at600: [720, 780],
    at660: [780, 840],
    at900: [1020, 1080],
  });
});

test.each([
  ['earlier', 580, [600, 720], -60, [580, 660], 'running'],
  ['to nothing, which is over at once', 590, [600, 640], -120, [590, 590], 'resolved'],
  ['not at all once it has begun', 610, [600, 700], 60, [600, 700], 'running'],
] as const)('an act moves %s', (_, firedAt, [startMin, endMin], by, moved, state) => {
  const acts = [
    { id: 'source', endMin: firedAt },
    { id: 'a', startMin, endMin },
  ];
  const input = plan(firedAt, acts, [{ effect: shift('a', by) }]);
  expect(spans(input).a).toEqual(moved);
  const { acts: projected, fired } = projectTimeline(input);
  expect(projected.get('a')).toMatchObject({ state });
  expect(fired).toEqual([{ triggerId: 'T1', atMin: firedAt }]);
});

test('a trigger forces how an act ends, unless it is over or the game master chose', () => {
  const acts = [
    { id: 'source', endMin: 100 },
    { id: 'over', endMin: 100 },
    { id: 'chosen', endMin: 200, chosenOutcomeId: 'chosen-default' },
    { id: 'forced', endMin: 200 },
  ];
  const effects = ['over', 'chosen', 'forced'].map((id) => ({ effect: force(id) }));
  const { acts: projected } = projectTimeline(plan(300, acts, effects));
  expect(
    [...projected.values()].map(({ outcomeId, resolvedBy }) => [outcomeId, resolvedBy]),
  ).toEqual([
    ['source-default', 'default'],
    ['over-default', 'default'],
    ['chosen-default', 'dm'],
    ['forced-other', 'trigger'],
  ]);
});

test('a storyline that a trigger wakes up goes on by itself, and its own triggers fire', () => {
  const acts = [
    { id: 'source', endMin: 100 },
    { id: 'before', storylineId: 'crypt', endMin: 90 },
    { id: 'door', storylineId: 'crypt', endMin: 150 },
  ];
  const triggers = [
    { effect: wake('autonomous'), targetStorylineId: 'crypt' },
    { effect: wake('concluded'), sourceActId: 'door', outcomeId: 'door-default' },
    { effect: wake('inactive'), sourceActId: 'door', outcomeId: 'door-other' },
  ];
  const input = plan(200, acts, triggers, { tide: 'autonomous', crypt: 'inactive' });
  const { acts: projected, storylineStatus, fired } = projectTimeline(input);
  expect(projected.get('before')).toMatchObject({ state: 'upcoming' });
  expect(projected.get('door')).toMatchObject({ state: 'resolved', resolvedBy: 'default' });
  expect([...storylineStatus]).toEqual([
    ['tide', 'concluded'],
    ['crypt', 'autonomous'],
  ]);
  expect(fired).toEqual([
    { triggerId: 'T1', atMin: 100 },
    { triggerId: 'T2', atMin: 150 },
  ]);
});

test('triggers that move their own act, or each other in a ring, fire once each', () => {
  const acts = [
    { id: 'a', startMin: 0, endMin: 100 },
    { id: 'b', startMin: 100, endMin: 200 },
  ];
  const triggers = [
    { sourceActId: 'a', outcomeId: 'a-default', effect: shift('a', 60) },
    { sourceActId: 'a', outcomeId: 'a-default', effect: shift('b', 60) },
    { sourceActId: 'b', outcomeId: 'b-default', effect: shift('a', 60) },
  ];
  const input = plan(1_000, acts, triggers);
  expect(spans(input)).toEqual({ a: [0, 100], b: [160, 260] });
  expect(projectTimeline(input).fired.map(({ triggerId }) => triggerId)).toEqual([
    'T1',
    'T2',
    'T3',
  ]);
});

test('what-if tells what another outcome changes, and nothing for the one that was chosen', () => {
  const acts = [
    { id: 'source', endMin: 100, chosenOutcomeId: 'source-default' },
    { id: 'later', startMin: 200, endMin: 300 },
  ];
  const triggers = [{ effect: shift('later', 60) }, { effect: wake('player_active') }];
  const input = plan(0, acts, triggers);
  expect(whatIf(input, 'source', 'source-default')).toEqual({ acts: [], storylines: [] });
  expect(whatIf(input, 'source', 'source-other')).toEqual({
    acts: [
      { actId: 'source', field: 'outcomeId', before: 'source-default', after: 'source-other' },
      { actId: 'later', field: 'outcomeId', before: null, after: 'later-default' },
      { actId: 'later', field: 'startMin', before: 260, after: 200 },
      { actId: 'later', field: 'endMin', before: 360, after: 300 },
      { actId: 'later', field: 'state', before: 'awaiting', after: 'resolved' },
    ],
    storylines: [{ storylineId: 'tide', before: 'player_active', after: 'autonomous' }],
  });
});

function randomPlan(seed: number): EngineInput {
  const below = dice(seed);
  const statuses: StorylineStatus[] = ['inactive', 'autonomous', 'player_active', 'autonomous'];
  const storylines = ['s0', 's1', 's2'];
  const acts = Array.from({ length: 12 }, (_, at) => {
    const startMin = below(60);
    const chosenOutcomeId = below(4) === 0 ? `${at}-other` : null;
    const endMin = startMin + 1 + below(30);
    return {
      id: String(at),
      storylineId: storylines[below(3)]!,
      startMin,
      endMin,
      chosenOutcomeId,
    };
  });
  const effects = [
    () => shift(String(below(12)), below(60) - 30),
    () => force(String(below(12))),
    () => wake(statuses[below(4)]!),
  ];
  const triggers = Array.from({ length: 12 }, () => {
    const sourceActId = String(below(12));
    const effect = effects[below(3)]!();
    const target =
      'actId' in effect ? acts[Number(effect.actId)]!.storylineId : storylines[below(3)]!;
    const outcomeId = `${sourceActId}-${below(3) === 0 ? 'other' : 'default'}`;
    return { sourceActId, outcomeId, effect, targetStorylineId: target };
  });
  return plan(0, acts, triggers, {
    s0: statuses[below(4)]!,
    s1: 'autonomous',
    s2: 'player_active',
  });
}

test('minute by minute, everything that has happened stays as it was', () => {
  const over = ({ acts }: Projection, nowMin: number, from = acts) =>
    [...acts.values()].filter(({ endMin }) => endMin <= nowMin).map(({ id }) => from.get(id));
  for (let seed = 1; seed <= 100; seed++) {
    const input = randomPlan(seed);
    const inOneJump = projectTimeline({ ...input, nowMin: 200 });
    for (let nowMin = 0; nowMin < 200; nowMin++) {
      const then = projectTimeline({ ...input, nowMin });
      expect(then.fired).toEqual(inOneJump.fired.filter(({ atMin }) => atMin <= nowMin));
      expect(over(then, nowMin)).toEqual(over(then, nowMin, inOneJump.acts));
    }
  }
});
