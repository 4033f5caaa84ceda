import type { Campaign } from '@main/campaign';
import { logSource } from '@main/store/logSources';
import type { TableRows } from '@main/store/tables';
import { upperFirst } from '@shared/basics/upperFirst';
import { formatClock } from '@shared/calendar/clock';
import { textOf } from '@shared/cards/cards';
import {
  type ActProposal,
  type DecisionView,
  type KnowledgeProposal,
  type ReviewCard,
  type ReviewConflict,
  type ReviewFight,
  type ReviewView,
  TOLD_BY_REVIEW,
} from '@shared/sessions/review';
import type { KnowledgeField } from '@shared/store/cardTypes';
import type { ActView, TimelineView, TriggerView } from '@shared/timeline/view';
import { actName } from '@shared/timeline/words';
import { sessionView } from '../sessionLogs';

const REVIEW = Symbol('review');

type Card = TableRows['entity'];
type LogRow = TableRows['log_entry'];
type Decisions = ReadonlyMap<string, DecisionView>;

export const reviewViewOperations = {
  /** What a session changed or left open. Looking at it changes nothing. */
  review(this: Campaign, sessionId: string): ReviewView {
    return this.whileUnchanged([REVIEW, sessionId], () => viewReview(this, sessionId));
  },
};

function viewReview(campaign: Campaign, sessionId: string): ReviewView {
  const session = campaign.sessionRow(sessionId);
  const endMin = session.end_min ?? campaign.clockMin();
  const decisions = decisionsOf(campaign, sessionId);
  const lines = campaign.toldLines(sessionId);
  const met = cardsMet(campaign, lines);
  return {
    session: sessionView(session),
    during: {
      startMin: session.start_min,
      endMin,
      entries: lines.length,
      meetings: new Set(met.map(({ card }) => card.id)).size,
    },
    conflicts: met
      .filter((meeting) => isConflict(campaign, meeting))
      .map(({ line, card }) => conflictOf(line, card, decisions)),
    proposals: [
      ...actProposals(
        campaign.timeline(),
        endMin,
        decisions,
        new Set(lines.map(({ source }) => source)),
      ),
      ...knowledgeProposals(campaign, met, decisions),
    ],
    fights: lines.filter(({ kind }) => kind === 'fight').map(toFight),
  };
}

function decisionsOf(campaign: Campaign, sessionId: string): Decisions {
  const rows = campaign.rows('review_decision', "session_id = ? AND status = 'active'", sessionId);
  return new Map(
    rows.map(({ item_key, decision, note, outcome_id: outcomeId }) => [
      item_key,
      { decision, note, outcomeId },
    ]),
  );
}

interface Meeting {
  line: LogRow;
  card: Card;
}

function cardsMet(campaign: Campaign, lines: readonly LogRow[]): Meeting[] {
  return lines.flatMap((line) => {
    const isMeeting = line.kind === 'meeting' && line.entity_id;
    const card = isMeeting ? campaign.row('entity', line.entity_id!) : null;
    return card ? [{ line, card }] : [];
  });
}

/** Whoever went to History after they met was there to be met: what came later is no conflict. */
function isConflict({ db }: Campaign, { line, card }: Meeting): boolean {
  if (card.status !== 'defunct') return false;
  const steps = `SELECT seq FROM command_row JOIN command USING (seq) WHERE row_id = ? AND state = 'done'`;
  const wasGone = db.prepare(`SELECT max(seq) < (${steps} ORDER BY seq LIMIT 1) FROM (${steps})`);
  return wasGone.pluck().get(line.id, card.id) === 1;
}

function conflictOf(line: LogRow, card: Card, decisions: Decisions): ReviewConflict {
  const { name } = card;
  const key = `history-meet:${line.id}`;
  return {
    key,
    card: toReviewCard(card),
    logId: line.id,
    text: `Your log says the party met ${name} at ${formatClock(line.at_min)}, but ${name} is in History.`,
    quote: line.text || null,
    options: [
      { action: 'revive', label: `The log is right: bring ${name} back` },
      { action: 'remove_entry', label: 'The log is wrong: remove the entry' },
    ],
    decision: decisions.get(key) ?? null,
  };
}

function toReviewCard({ id, name, type, attributes }: Card): ReviewCard {
  const { picture, picture_frame } = attributes;
  return { id, name, type, attributes: { picture, picture_frame } };
}

function toFight({ id, at_min, text, feedback }: LogRow): ReviewFight {
  return { logId: id, atMin: at_min, text, feedback };
}

/**
 * The acts that ended by then and still want the game master's word, and those that had it here or while
 * the session was played: `sources` are those of its log.
 */
function actProposals(
  timeline: TimelineView,
  endMin: number,
  decisions: Decisions,
  sources: ReadonlySet<string | null>,
): ActProposal[] {
  const storylines = new Map(timeline.storylines.map((story) => [story.storylineId, story]));
  const isOpen = (act: ActView) =>
    !act.chosenOutcomeId &&
    act.endMin <= endMin &&
    (act.state === 'awaiting' || (act.state === 'resolved' && act.resolvedBy !== 'dm'));

  return timeline.acts.flatMap((act) => {
    const key = `act:${act.id}`;
    const isSaid = act.chosenOutcomeId !== null && sources.has(logSource.act.of(act.id));
    const decision = decisions.get(key) ?? (isSaid ? SAID : null);
    if (!decision && !isOpen(act)) return [];
    const isApproved = decision?.decision === 'approved';
    const isAwaiting = act.state === 'awaiting';
    const { storylineId, title, emblem, colour } = storylines.get(act.storylineId)!;
    const name = `${title} · ${actName(act.number)}`;
    const outcome = act.outcomes.find(({ id }) => id === (act.chosenOutcomeId ?? act.outcomeId));
    return [
      {
        kind: 'act',
        key,
        actId: act.id,
        storyline: { id: storylineId, emblem, colour },
        name,
        what: `${name} outcome`,
        sub: isApproved ? whoDecided(act, decision) : whyProposed(act),
        before: isApproved ? 'Open' : isAwaiting ? 'Waiting' : 'In progress',
        after: outcome?.label ?? 'Choose an outcome',
        outcomeId: outcome?.id ?? null,
        outcomes: act.outcomes.map(({ id, label }) => ({ id, label })),
        ripples: timeline.triggers
          .filter(({ sourceActId, firedAtMin }) => sourceActId === act.id && firedAtMin !== null)
          .map((trigger) => `${trigger.label}: ${effectWords(trigger, timeline)}`),
        decision,
      },
    ];
  });
}

/** Said at the table, not decided in the review. */
const SAID: DecisionView = { decision: 'approved', note: '' };

function whoDecided({ chosenOutcomeId, outcomes }: ActView, decision: DecisionView): string {
  if (decision === SAID) return 'You said how it ended.';
  const { outcomeId } = decision;
  if (!outcomeId || outcomeId === chosenOutcomeId) return 'You decided this in the review.';
  const before = outcomes.find(({ id }) => id === outcomeId);
  return `Changed since: in the review it was “${before?.label ?? 'another outcome'}”.`;
}

function whyProposed({ state, resolvedBy }: ActView): string {
  if (state === 'awaiting') return 'The act has ended. The players were in it, so you decide.';
  if (resolvedBy === 'trigger') return 'A trigger decided this.';
  return 'Ignored by the players: ran on its own.';
}

/** "moves Tide · Act III (The empty chair) later by 6 h" */
function effectWords({ effect, targetStorylineId }: TriggerView, timeline: TimelineView): string {
  const titleOf = (id: string) =>
    timeline.storylines.find(({ storylineId }) => storylineId === id)?.title ?? '?';
  const nameOf = (actId: string) => {
    const act = timeline.acts.find(({ id }) => id === actId);
    return act ? `${titleOf(act.storylineId)} · ${actName(act.number)} (${act.title})` : 'an act';
  };
  switch (effect.type) {
    case 'shift_act': {
      const way = effect.minutes >= 0 ? 'later' : 'earlier';
      return `moves ${nameOf(effect.actId)} ${way} by ${Math.abs(effect.minutes) / 60} h`;
    }
    case 'force_outcome':
      return `decides how ${nameOf(effect.actId)} ends`;
    case 'set_status':
      return `sets ${titleOf(targetStorylineId)} to ${effect.status.replace('_', ' ')}`;
  }
}

/** What the party learns of somebody by meeting them. */
const LEARNT_BY_MEETING: KnowledgeField[] = ['name', 'location'];

const fieldList = (fields: readonly KnowledgeField[]): string => fields.map(upperFirst).join(', ');

function knowledgeProposals(
  campaign: Campaign,
  met: readonly Meeting[],
  decisions: Decisions,
): KnowledgeProposal[] {
  const known = campaign.knownOfCards();
  const places = campaign.believedPlaces();
  const wereThere = met.filter((meeting) => !isConflict(campaign, meeting));
  const cards = new Map(wereThere.map(({ card }) => [card.id, card]));
  return [...cards.values()].flatMap((card) => {
    const key = `know:${card.id}`;
    const decision = decisions.get(key) ?? null;
    // They may have met somebody elsewhere before.
    const isHere = places.get(card.id) === textOf(card.attributes, 'location').trim();
    const isKnown = (field: KnowledgeField) =>
      known.get(card.id)?.has(field) === true && (field !== 'location' || isHere);
    const unknown = LEARNT_BY_MEETING.filter((field) => !isKnown(field));
    if (unknown.length === 0 && !decision) return [];
    const fields = unknown.length > 0 ? unknown : LEARNT_BY_MEETING;
    const isApproved = decision?.decision === 'approved';
    return [
      {
        kind: 'knowledge',
        key,
        card: toReviewCard(card),
        name: card.name,
        what: `${card.name} · what the party knows`,
        sub: 'They met this session.',
        before: (!isApproved && fieldList(LEARNT_BY_MEETING.filter(isKnown))) || 'DM only',
        after: `Known to party: ${fieldList(isApproved ? TOLD_BY_REVIEW.filter(isKnown) : fields)}`,
        fields,
        decision,
      },
    ];
  });
}
