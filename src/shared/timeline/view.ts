import type { StorylineSummary } from '@shared/board/boards';
import type { StorylineStatus } from '@shared/store/story';
import type { ProjectedAct } from './engine';
import type { TriggerEffect } from './triggers';

/** The campaign's plan as it stands at the campaign clock. */
export interface TimelineView {
  nowMin: number;
  /** Where no calendar says otherwise, the moon was full so many days before Day 1. */
  moonOffsetDays: number;
  storylines: TimelineStoryline[];
  /** By projected start. */
  acts: ActView[];
  /** The oldest first. */
  triggers: TriggerView[];
}

export interface TimelineStoryline extends StorylineSummary {
  storylineId: string;
  boardId: string;
  /** The status after what triggers did to it. */
  projectedStatus: StorylineStatus;
}

export interface ActView extends ProjectedAct {
  title: string;
  summary: string;
  /** Its place, from 1, among the acts of its storyline by planned start. */
  number: number;
  plannedStartMin: number;
  plannedEndMin: number;
  chosenOutcomeId: string | null;
  outcomes: OutcomeView[];
  /** The cards that are part of it. */
  cards: { id: string; name: string }[];
}

export interface OutcomeView {
  id: string;
  actId: string;
  label: string;
  description: string;
  isDefault: boolean;
}

export interface TriggerView {
  id: string;
  /** "T3" for the third trigger ever made. */
  label: string;
  sourceActId: string;
  outcomeId: string;
  targetStorylineId: string;
  effect: TriggerEffect;
  note: string;
  firedAtMin: number | null;
}

/** What another outcome of an act would change, a sentence for each thing. */
export interface WhatIfView {
  actId: string;
  outcomeId: string;
  lines: string[];
}
