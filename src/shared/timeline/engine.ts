import { groupBy } from '@shared/basics/groupBy';
import type { StorylineStatus } from '@shared/store/story';
import type { TriggerEffect } from './triggers';

/** The plan, and the campaign minute up to which it is played through. */
export interface EngineInput {
  nowMin: number;
  storylines: { id: string; status: StorylineStatus }[];
  acts: PlannedAct[];
  /** In their order on screen: an act takes its first default. */
  outcomes: { id: string; actId: string; isDefault: boolean }[];
  /** The oldest first. */
  triggers: PlannedTrigger[];
}

export interface PlannedAct {
  id: string;
  storylineId: string;
  startMin: number;
  endMin: number;
  /** What the game master recorded. */
  chosenOutcomeId: string | null;
}

export interface PlannedTrigger {
  id: string;
  sourceActId: string;
  /** It fires when the source act ends so. */
  outcomeId: string;
  targetStorylineId: string;
  effect: TriggerEffect;
  /** The acts that were planned when it fired: it moves no others. Null while it hasn't. */
  actIds: readonly string[] | null;
}

/** "awaiting" is over, and the game master has to say how it ended. */
export type ActState = 'upcoming' | 'running' | 'awaiting' | 'resolved';

/** An act with everything that triggers did to it. */
export interface ProjectedAct {
  id: string;
  storylineId: string;
  startMin: number;
  endMin: number;
  /** What triggers asked for in sum, also where the act could not move that far. */
  shiftedBy: number;
  state: ActState;
  outcomeId: string | null;
  resolvedBy: 'dm' | 'trigger' | 'default' | null;
  forcedOutcomeId: string | null;
  defaultOutcomeId: string | null;
}

export interface FiredTrigger {
  triggerId: string;
  atMin: number;
}

/** What has happened by a campaign minute. */
export interface Projection {
  acts: Map<string, ProjectedAct>;
  storylineStatus: Map<string, StorylineStatus>;
  fired: FiredTrigger[];
}

/**
 * Plays the plan through up to `nowMin`. The acts end one after the other, and each can move, decide
 * or wake up others. Nothing reaches back: a trigger only touches what ends after it.
 */
export function projectTimeline(plan: EngineInput): Projection {
  const playthrough = new Playthrough(plan);
  playthrough.playTo(plan.nowMin);
  const { acts, storylineStatus, fired } = playthrough;
  return { acts, storylineStatus, fired };
}

class Playthrough {
  readonly acts: Map<string, ProjectedAct>;
  readonly storylineStatus: Map<string, StorylineStatus>;
  readonly fired: FiredTrigger[] = [];
  /** The acts that have not ended. */
  readonly #ahead: Set<ProjectedAct>;
  readonly #choices: Map<string, string | null>;
  readonly #outcomesOf: Map<string, EngineInput['outcomes']>;
  readonly #triggersOf: Map<string, PlannedTrigger[]>;

  constructor({ storylines, acts, outcomes, triggers }: EngineInput) {
    this.#outcomesOf = groupBy(outcomes, ({ actId }) => actId);
    this.#triggersOf = groupBy(triggers, ({ sourceActId }) => sourceActId);
    this.#choices = new Map(acts.map(({ id, chosenOutcomeId }) => [id, chosenOutcomeId]));
    this.storylineStatus = new Map(storylines.map(({ id, status }) => [id, status]));
    this.acts = new Map(acts.map((act) => [act.id, this.#untouched(act)]));
    this.#ahead = new Set(this.acts.values());
  }

  playTo(nowMin: number): void {
    for (let act = this.#next(nowMin); act; act = this.#next(nowMin)) {
      this.#ahead.delete(act);
      this.#end(act);
      if (!act.outcomeId) continue;
      for (const trigger of this.#triggersOf.get(act.id) ?? []) {
        if (trigger.outcomeId === act.outcomeId) this.#fire(trigger, act.endMin);
      }
    }
    for (const act of this.#ahead) {
      if (act.startMin <= nowMin && isInPlay(this.#statusOf(act))) act.state = 'running';
    }
  }

  /** The act that ends next. It is looked for afresh each time: triggers move the ends about. */
  #next(nowMin: number): ProjectedAct | undefined {
    let next: ProjectedAct | undefined;
    for (const act of this.#ahead) {
      if (act.endMin <= nowMin && (!next || endsBefore(act, next))) next = act;
    }
    return next;
  }

  #untouched({ id, storylineId, startMin, endMin }: PlannedAct): ProjectedAct {
    return {
      id,
      storylineId,
      startMin,
      endMin,
      shiftedBy: 0,
      state: 'upcoming',
      outcomeId: null,
      resolvedBy: null,
      forcedOutcomeId: null,
      defaultOutcomeId: this.#outcomesOf.get(id)?.find(({ isDefault }) => isDefault)?.id ?? null,
    };
  }

  #end(act: ProjectedAct): void {
    const status = this.#statusOf(act);
    const choice = this.#choices.get(act.id);
    const { forcedOutcomeId, defaultOutcomeId } = act;
    if (choice && this.#canEndWith(act, choice)) resolve(act, choice, 'dm');
    else if (forcedOutcomeId) resolve(act, forcedOutcomeId, 'trigger');
    else if (defaultOutcomeId && status === 'autonomous') resolve(act, defaultOutcomeId, 'default');
    else if (isInPlay(status)) act.state = 'awaiting';
  }

  #fire({ id, effect, targetStorylineId, actIds }: PlannedTrigger, atMin: number): void {
    this.fired.push({ triggerId: id, atMin });
    if (effect.type === 'set_status') {
      this.storylineStatus.set(targetStorylineId, effect.status);
      return;
    }
    const act = this.acts.get(effect.actId);
    if (!act) return;
    if (effect.type === 'force_outcome') {
      const isOpen = act.endMin > atMin && this.#canEndWith(act, effect.outcomeId);
      if (isOpen) act.forcedOutcomeId = effect.outcomeId;
    } else if (act.storylineId === targetStorylineId && act.startMin >= atMin) {
      const isPlanned = ({ id }: ProjectedAct) => actIds?.includes(id) ?? true;
      this.#shiftFrom(act, effect.minutes, atMin, isPlanned);
    }
  }

  /** Moves an act and the later ones of its storyline, but never to before `earliestMin`. */
  #shiftFrom(
    { storylineId, startMin }: ProjectedAct,
    byMin: number,
    earliestMin: number,
    isPlanned: (act: ProjectedAct) => boolean,
  ): void {
    for (const act of this.#ahead) {
      if (act.storylineId !== storylineId || act.startMin < startMin || !isPlanned(act)) continue;
      act.startMin = Math.max(earliestMin, act.startMin + byMin);
      act.endMin = Math.max(act.startMin, act.endMin + byMin);
      act.shiftedBy += byMin;
    }
  }

  #statusOf({ storylineId }: ProjectedAct): StorylineStatus {
    return this.storylineStatus.get(storylineId) ?? 'inactive';
  }

  #canEndWith(act: ProjectedAct, outcomeId: string): boolean {
    return this.#outcomesOf.get(act.id)?.some(({ id }) => id === outcomeId) ?? false;
  }
}

const COMPARED = ['outcomeId', 'startMin', 'endMin', 'state'] as const;

/** One thing about an act that comes out differently. */
export type ActChange = {
  [Field in (typeof COMPARED)[number]]: {
    actId: string;
    field: Field;
    before: ProjectedAct[Field];
    after: ProjectedAct[Field];
  };
}[(typeof COMPARED)[number]];

export interface ProjectionDiff {
  acts: ActChange[];
  storylines: { storylineId: string; before: StorylineStatus; after: StorylineStatus }[];
}

/** What would come out differently, up to the horizon, if an act ended with this outcome. */
export function whatIf(
  plan: EngineInput,
  actId: string,
  outcomeId: string,
  horizonMin = Number.MAX_SAFE_INTEGER,
): ProjectionDiff {
  const acts = plan.acts.map((act) =>
    act.id === actId ? { ...act, chosenOutcomeId: outcomeId } : act,
  );
  const before = projectTimeline({ ...plan, nowMin: horizonMin });
  const after = projectTimeline({ ...plan, acts, nowMin: horizonMin });
  const changesOf = (act: ProjectedAct) => {
    const other = after.acts.get(act.id)!;
    return COMPARED.filter((field) => act[field] !== other[field]).map(
      (field) => ({ actId: act.id, field, before: act[field], after: other[field] }) as ActChange,
    );
  };
  return {
    acts: [...before.acts.values()].flatMap(changesOf),
    storylines: plan.storylines.flatMap(({ id }) => {
      const status = before.storylineStatus.get(id)!;
      const other = after.storylineStatus.get(id)!;
      return status === other ? [] : [{ storylineId: id, before: status, after: other }];
    }),
  };
}

function resolve(
  act: ProjectedAct,
  outcomeId: string,
  resolvedBy: ProjectedAct['resolvedBy'],
): void {
  Object.assign(act, { state: 'resolved', outcomeId, resolvedBy });
}

const isInPlay = (status: StorylineStatus) => status === 'autonomous' || status === 'player_active';

function endsBefore(a: ProjectedAct, b: ProjectedAct): boolean {
  if (a.endMin !== b.endMin) return a.endMin < b.endMin;
  return a.startMin === b.startMin ? a.id < b.id : a.startMin < b.startMin;
}
