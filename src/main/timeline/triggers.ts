import { randomUUID } from 'node:crypto';
import type { Campaign } from '@main/campaign';
import type { TableRows } from '@main/store/tables';
import type { Writer } from '@main/store/writer';
import type { RowStatus } from '@shared/basics/schemas';
import type { Projection } from '@shared/timeline/engine';
import type { NewTrigger, TriggerPatch } from '@shared/timeline/requests';
import type { TriggerEffect } from '@shared/timeline/triggers';
import type { TimelineRows } from './timeline';

export const triggerOperations = {
  addTrigger(this: Campaign, trigger: NewTrigger): string {
    const { sourceActId, outcomeId, targetStorylineId, effect, note } = trigger;
    const act = this.actRow(sourceActId);
    this.outcomeOf(act, outcomeId);
    this.storylineRow(targetStorylineId);
    const id = randomUUID();
    this.log.run(`Added a trigger from ${act.title}`, (write) => {
      write.insert('story_trigger', {
        id,
        source_act_id: sourceActId,
        outcome_id: outcomeId,
        target_storyline_id: targetStorylineId,
        ...storedEffect(effect),
        note,
        created_at: new Date().toISOString(),
      });
    });
    return id;
  },

  updateTrigger(this: Campaign, id: string, patch: TriggerPatch): void {
    const trigger = triggerRow(this, id);
    const { outcomeId, targetStorylineId, effect, note } = patch;
    if (outcomeId) this.outcomeOf({ id: trigger.source_act_id }, outcomeId);
    if (targetStorylineId) this.storylineRow(targetStorylineId);
    this.log.run('Edited a trigger', (write) => {
      write.update('story_trigger', id, {
        outcome_id: outcomeId,
        target_storyline_id: targetStorylineId,
        ...(effect && storedEffect(effect)),
        note,
        // What is set anew holds for the plan as it is now.
        acts: effect && null,
      });
    });
  },

  /** A trigger moves what is planned when it fires, and nothing that is planned later. */
  keepWhatTriggersMoved(
    this: Campaign,
    write: Writer,
    { acts, triggers }: TimelineRows,
    { fired }: Pick<Projection, 'fired'>,
  ): void {
    const firedIds = new Set(fired.map(({ triggerId }) => triggerId));
    const added = new Set(write.changes.flatMap(({ id, before }) => (before ? [] : id)));
    for (const { id, acts: kept, effect_type, target_storyline_id } of triggers) {
      const hasFired = firedIds.has(id);
      if (effect_type !== 'shift_act' || hasFired === (kept !== null)) continue;
      const isPlanned = (act: TimelineRows['acts'][number]) =>
        act.storyline_id === target_storyline_id && !added.has(act.id);
      const planned = hasFired ? acts.filter(isPlanned).map((act) => act.id) : null;
      write.update('story_trigger', id, { acts: planned });
    }
  },

  setTriggerStatus(this: Campaign, id: string, status: RowStatus): void {
    triggerRow(this, id);
    this.log.run(status === 'defunct' ? 'Removed a trigger' : 'Restored a trigger', (write) => {
      write.update('story_trigger', id, { status });
    });
  },
};

function storedEffect({ type, ...payload }: TriggerEffect) {
  return { effect_type: type, payload };
}

function triggerRow(campaign: Campaign, id: string): TableRows['story_trigger'] {
  return campaign.existingRow('story_trigger', id, 'trigger');
}
