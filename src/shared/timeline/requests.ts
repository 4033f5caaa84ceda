import { request } from '@shared/basics/contract';
import { Id, Name, RowStatus } from '@shared/basics/schemas';
import { EventMinute } from '@shared/calendar/events';
import { z } from 'zod';
import { TriggerEffect } from './triggers';
import type { TimelineView, WhatIfView } from './view';

/** How long the text of an act, or of one of its outcomes, can be. */
export const ACT_TEXT_LENGTH = 20_000;
const ActText = z.string().max(ACT_TEXT_LENGTH);
const Note = z.string().max(2_000);

/** A story may have begun before Day 1, or have been left behind as that was moved. */
const Times = { startMin: EventMinute, endMin: EventMinute };

export const NewAct = z.object({ storylineId: Id, title: Name, ...Times });
export type NewAct = z.infer<typeof NewAct>;

export const ActPatch = z.object({ title: Name, summary: ActText, ...Times }).partial();
export type ActPatch = z.infer<typeof ActPatch>;

export const OutcomePatch = z
  .object({ label: Name, description: ActText, isDefault: z.boolean() })
  .partial();
export type OutcomePatch = z.infer<typeof OutcomePatch>;

export const NewTrigger = z.object({
  sourceActId: Id,
  outcomeId: Id,
  targetStorylineId: Id,
  effect: TriggerEffect,
  note: Note.optional(),
});
export type NewTrigger = z.infer<typeof NewTrigger>;

export const TriggerPatch = NewTrigger.omit({ sourceActId: true }).partial();
export type TriggerPatch = z.infer<typeof TriggerPatch>;

export const timelineRequests = {
  'timeline:view': request().answers<TimelineView>(),
  /** Changes nothing. */
  'timeline:whatIf': request(z.object({ actId: Id, outcomeId: Id })).answers<WhatIfView>(),

  /** Making one answers its id, here and below. */
  'act:create': request(NewAct).answers<string>(),
  'act:update': request(z.object({ id: Id, patch: ActPatch })),
  'act:setStatus': request(z.object({ id: Id, status: RowStatus })),
  /** Records how an act ended; null takes it back. */
  'act:chooseOutcome': request(z.object({ actId: Id, outcomeId: Id.nullable() })),
  /** The same in one's own words. */
  'act:endAs': request(z.object({ actId: Id, label: Name })),

  'outcome:add': request(z.object({ actId: Id, label: Name })).answers<string>(),
  'outcome:update': request(z.object({ id: Id, patch: OutcomePatch })),
  'outcome:setStatus': request(z.object({ id: Id, status: RowStatus })),

  'trigger:add': request(NewTrigger).answers<string>(),
  'trigger:update': request(z.object({ id: Id, patch: TriggerPatch })),
  'trigger:setStatus': request(z.object({ id: Id, status: RowStatus })),
};
