import type { Campaign } from '@main/campaign';
import type { TableRows } from '@main/store/tables';
import { findById } from '@shared/basics/findById';
import { groupBy } from '@shared/basics/groupBy';
import { Kept } from '@shared/basics/kept';
import type { HistoryView } from '@shared/store/history';
import { type EngineInput, projectTimeline } from '@shared/timeline/engine';
import { toEffect } from '@shared/timeline/triggers';
import type { ActView, OutcomeView, TimelineView } from '@shared/timeline/view';

const TIMELINE = Symbol('timeline');
const PLAN_VIEW = Symbol('plan');

export interface TimelineRows {
  storylines: TableRows['storyline'][];
  acts: TableRows['act'][];
  /** By their order on screen. */
  outcomes: TableRows['act_outcome'][];
  /** Every trigger ever made, the oldest first. */
  triggers: LabelledTrigger[];
}

type LabelledTrigger = TableRows['story_trigger'] & { label: string };

export const timelineViewOperations = {
  /** The plan as it stands at the campaign clock. */
  timeline(this: Campaign): TimelineView {
    return this.whileUnchanged(TIMELINE, () => {
      // Most edits are of cards, and leave the plan as it is.
      const plan = this.whileSame(PLAN, PLAN_VIEW, () => viewPlan(this));
      const cardsOf = groupBy(cardsInActs(this), ({ actId }) => actId);
      const acts = plan.acts.map((act) => withCards(act, cardsOf.get(act.id)));
      return { ...plan, acts };
    });
  },

  /** What is planned: the storylines that aren't in History, their acts and what belongs to them. */
  timelineRows(this: Campaign): TimelineRows {
    const storylines = this.rows('storyline', 'removed = 0 ORDER BY rowid');
    const storylineIds = new Set(storylines.map(({ id }) => id));
    const acts = this.rows('act', "status = 'active' ORDER BY rowid").filter((act) =>
      storylineIds.has(act.storyline_id),
    );
    const actIds = new Set(acts.map(({ id }) => id));
    const outcomes = this.rows('act_outcome', "status = 'active' ORDER BY sort, rowid").filter(
      (outcome) => actIds.has(outcome.act_id),
    );
    return { storylines, acts, outcomes, triggers: labelledTriggers(this) };
  },

  engineInput(this: Campaign, rows: TimelineRows, nowMin: number): EngineInput {
    const outcomeIds = new Set(rows.outcomes.map(({ id }) => id));
    const actIds = new Set(rows.acts.map(({ id }) => id));
    const storylineIds = new Set(rows.storylines.map(({ id }) => id));
    return {
      nowMin,
      storylines: rows.storylines.map(({ id, status }) => ({ id, status })),
      acts: rows.acts.map((act) => ({
        id: act.id,
        storylineId: act.storyline_id,
        startMin: act.start_min,
        endMin: act.end_min,
        chosenOutcomeId: outcomeIds.has(act.chosen_outcome_id ?? '') ? act.chosen_outcome_id : null,
      })),
      outcomes: rows.outcomes.map(toOutcomeView),
      triggers: rows.triggers
        .filter(
          (trigger) =>
            trigger.status === 'active' &&
            actIds.has(trigger.source_act_id) &&
            storylineIds.has(trigger.target_storyline_id),
        )
        .map((trigger) => ({
          id: trigger.id,
          sourceActId: trigger.source_act_id,
          outcomeId: trigger.outcome_id,
          targetStorylineId: trigger.target_storyline_id,
          effect: toEffect(trigger),
          actIds: trigger.acts,
        })),
    };
  },

  /** The removed acts, outcomes and triggers, as History lists them. */
  removedTimeline(
    this: Campaign,
  ): Pick<HistoryView, 'removedActs' | 'removedOutcomes' | 'removedTriggers'> {
    const titleOf = (actId: string) => this.row('act', actId)?.title ?? '?';
    return {
      removedActs: this.rows('act', IN_HISTORY).map(({ id, title, storyline_id }) => ({
        id,
        title,
        storylineTitle: this.row('storyline', storyline_id)?.title ?? '?',
      })),
      removedOutcomes: this.rows('act_outcome', IN_HISTORY).map(({ id, label, act_id }) => ({
        id,
        label,
        actTitle: titleOf(act_id),
      })),
      removedTriggers: labelledTriggers(this)
        .filter(({ status }) => status === 'defunct')
        .map(({ id, label, source_act_id }) => ({ id, label, actTitle: titleOf(source_act_id) })),
    };
  },
};

/** What the plan is made of. */
export const PLAN = [
  'storyline',
  'board',
  'act',
  'act_outcome',
  'story_trigger',
  'campaign_settings',
] as const;

const IN_HISTORY = "status = 'defunct' ORDER BY rowid";

function viewPlan(campaign: Campaign): TimelineView {
  const nowMin = campaign.clockMin();
  const rows = campaign.timelineRows();
  const projection = projectTimeline(campaign.engineInput(rows, nowMin));
  const numbers = new Map(campaign.numberedActs().map(({ id, number }) => [id, number]));
  const outcomesOf = groupBy(rows.outcomes.map(toOutcomeView), ({ actId }) => actId);
  const boardOf = new Map(campaign.boards().map(({ id, storylineId }) => [storylineId, id]));
  const firedAt = new Map(projection.fired.map(({ triggerId, atMin }) => [triggerId, atMin]));

  return {
    nowMin,
    moonOffsetDays: Number(campaign.setting('moon_offset_days') ?? 0),
    storylines: rows.storylines.map(({ id, is_major: isMajor, ...storyline }) => ({
      storylineId: id,
      boardId: boardOf.get(id) ?? '',
      title: storyline.title,
      status: storyline.status,
      projectedStatus: projection.storylineStatus.get(id)!,
      isMajor,
      emblem: storyline.emblem,
      colour: storyline.colour,
      banner: storyline.banner,
    })),
    acts: rows.acts
      .map((act) => ({
        title: act.title,
        summary: act.summary,
        number: numbers.get(act.id)!,
        plannedStartMin: act.start_min,
        plannedEndMin: act.end_min,
        chosenOutcomeId: act.chosen_outcome_id,
        outcomes: outcomesOf.get(act.id) ?? [],
        cards: [],
        // Last: fields added to an object after a spread take thirty times as long.
        ...projection.acts.get(act.id)!,
      }))
      .sort((a, b) => a.startMin - b.startMin),
    triggers: rows.triggers
      .filter(({ status, source_act_id }) => status === 'active' && numbers.has(source_act_id))
      .map((trigger) => ({
        id: trigger.id,
        label: trigger.label,
        sourceActId: trigger.source_act_id,
        outcomeId: trigger.outcome_id,
        targetStorylineId: trigger.target_storyline_id,
        effect: toEffect(trigger),
        note: trigger.note,
        firedAtMin: firedAt.get(trigger.id) ?? null,
      })),
  };
}

/** "T3" is the third trigger ever made, whatever became of those before it. */
function labelledTriggers(campaign: Campaign): LabelledTrigger[] {
  return campaign
    .rows('story_trigger', '1 ORDER BY created_at, rowid')
    .map((trigger, at) => ({ ...trigger, label: `T${at + 1}` }));
}

interface CardInAct {
  actId: string;
  card: { id: string; name: string };
}

/** The cards in play that take part in acts. */
function cardsInActs(campaign: Campaign): CardInAct[] {
  const inPlay = campaign.cardsInPlay();
  return campaign.allRows('act_entity').flatMap((mark) => {
    const card = mark.status === 'active' && findById(inPlay, mark.entity_id);
    if (!card) return [];
    const { id, name } = card;
    return marked.of(mark, [name], () => ({ actId: mark.act_id, card: { id, name } }));
  });
}
const marked = new Kept<TableRows['act_entity'], CardInAct>();

function withCards(act: ActView, inAct: CardInAct[] = []): ActView {
  return filled.of(act, [inAct.length, ...inAct], () => ({
    ...act,
    cards: inAct.map(({ card }) => card),
  }));
}
const filled = new Kept<ActView, ActView>();

function toOutcomeView(outcome: TableRows['act_outcome']): OutcomeView {
  const { id, act_id: actId, label, description, is_default: isDefault } = outcome;
  return { id, actId, label, description, isDefault };
}
