import type { Campaign } from '@main/campaign';
import { findById } from '@shared/basics/findById';
import { wholeWithin } from '@shared/basics/numbers';
import { dayOfMinutes, MINUTES_PER_DAY } from '@shared/calendar/clock';
import type { LivePc, LiveView } from '@shared/sessions/live';
import type { LogView } from '@shared/sessions/sessionLog';
import { actName } from '@shared/timeline/words';
import { advise, type Evening } from './advisor';
import { TOLD_ORDER } from './logOrder';
import { sessionView } from './sessionLogs';

const LIVE_VIEW = Symbol('live');

export const liveViewOperations = {
  live(this: Campaign): LiveView {
    return this.whileUnchanged(LIVE_VIEW, () => viewLive(this));
  },
};

function viewLive(campaign: Campaign): LiveView {
  const nowMin = campaign.clockMin();
  const open = campaign.openSession();
  const today = todayOf(campaign, nowMin);
  const party = partyOf(campaign);
  const health = healthOfAll(party);
  const lastRest = campaign.setting('last_long_rest_min');
  return {
    session: open && sessionView(open),
    nextNumber: campaign.nextLogNumber(),
    sessions: campaign
      .rows('session', "status = 'active' ORDER BY number DESC")
      .map(sessionView)
      .map(({ id, number, startMin, endMin, ended }) => ({ id, number, startMin, endMin, ended })),
    takenBack: campaign.takenBack(),
    log: open ? linesOf(campaign, open.id) : [],
    today,
    party,
    health,
    advisor: advise({
      nowMin,
      fightsToday: today.fight.count,
      healthPercent: health.percent,
      restedMin: typeof lastRest === 'number' ? lastRest : (open?.start_min ?? null),
      acts: actsPlayed(campaign),
      notStarted: notStarted(campaign),
    }),
    people: campaign
      .cardsByName()
      .filter(({ type, status }) => status === 'active' && CAN_BE_MET.has(type))
      .map(({ id, type, name }) => ({ id, type, name })),
  };
}

const CAN_BE_MET: ReadonlySet<string> = new Set(['NPC', 'MONSTER', 'FACTION']);

/** A log can have thousands of lines: they are read straight as they are shown. */
const linesOf = ({ db }: Campaign, sessionId: string): LogView[] =>
  db
    .prepare<[string], LogView>(
      `SELECT id, at_min AS atMin, kind, text, entity_id AS entityId,
         (SELECT name FROM entity WHERE entity.id = entity_id) AS entityName,
         minutes_taken AS minutesTaken
       FROM log_entry WHERE session_id = ? AND status = 'active' ORDER BY ${TOLD_ORDER}`,
    )
    .all(sessionId)
    .reverse();

function todayOf({ db }: Campaign, nowMin: number): LiveView['today'] {
  const today: LiveView['today'] = {
    fight: { count: 0, last: null },
    meeting: { count: 0, last: null },
    quest: { count: 0, last: null },
  };
  const midnight = dayOfMinutes(nowMin) * MINUTES_PER_DAY;
  const lines = db
    .prepare<[number, number], { id: string; kind: keyof LiveView['today'] }>(
      `SELECT id, kind FROM log_entry
       WHERE status = 'active' AND kind IN ('fight', 'meeting', 'quest') AND at_min >= ? AND at_min < ?
       ORDER BY at_min, created_at, rowid`,
    )
    .all(midnight, midnight + MINUTES_PER_DAY);
  for (const { id, kind } of lines) today[kind] = { count: today[kind].count + 1, last: id };
  return today;
}

function partyOf(campaign: Campaign): LivePc[] {
  const cards = campaign.cardsInPlay();
  return campaign.partyHealth().map((pc) => {
    const { picture, picture_frame, exhaustion } = findById(cards, pc.id)!.attributes;
    const tired = wholeWithin(exhaustion, 0, 6);
    const all = [tired ? `Exhaustion ${tired}` : '', pc.conditions];
    const conditions = all.filter(Boolean).join(', ');
    return { ...pc, conditions, portrait: { attributes: { picture, picture_frame } } };
  });
}

/** Whoever has no maximum yet counts in neither sum. */
function healthOfAll(party: LivePc[]): LiveView['health'] {
  const known = party.filter(({ maxHp }) => maxHp > 0);
  const hp = known.reduce((sum, pc) => sum + pc.hp, 0);
  const maxHp = known.reduce((sum, pc) => sum + pc.maxHp, 0);
  return { hp, maxHp, percent: maxHp ? Math.round((hp / maxHp) * 100) : null };
}

/** What is going on in the storylines that the players are in. What the review put aside isn't asked again. */
function actsPlayed(campaign: Campaign): Evening['acts'] {
  const { storylines, acts } = campaign.timeline();
  const titles = new Map(
    storylines
      .filter(({ projectedStatus }) => projectedStatus === 'player_active')
      .map(({ storylineId, title }) => [storylineId, title]),
  );
  const isRejected = "decision = 'rejected' AND status = 'active'";
  const rejected = new Set(
    campaign.rows('review_decision', isRejected).map(({ item_key }) => item_key),
  );
  return acts
    .filter(({ storylineId, state }) => titles.has(storylineId) && state !== 'resolved')
    .filter(({ id, state }) => state !== 'awaiting' || !rejected.has(`act:${id}`))
    .map(({ id, storylineId, number, title, endMin, state }) => ({
      id,
      title: `${titles.get(storylineId)} · ${actName(number)} (${title})`,
      endMin,
      isAwaiting: state === 'awaiting',
    }));
}

/** One that a trigger starts waits for it. */
function notStarted(campaign: Campaign): Evening['notStarted'] {
  const { nowMin, storylines, acts, triggers } = campaign.timeline();
  const begun = new Set(
    acts.filter(({ startMin }) => startMin <= nowMin).map((act) => act.storylineId),
  );
  const triggered = new Set(triggers.map(({ targetStorylineId }) => targetStorylineId));
  return storylines
    .filter(({ storylineId: id, projectedStatus }) => {
      return projectedStatus === 'inactive' && begun.has(id) && !triggered.has(id);
    })
    .map(({ storylineId: id, title }) => ({ id, title }));
}
