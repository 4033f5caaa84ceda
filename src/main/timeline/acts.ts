import { randomUUID } from 'node:crypto';
import type { Campaign } from '@main/campaign';
import type { RowStatus } from '@shared/basics/schemas';
import { checkSpan, DEFAULT_OUTCOME } from '@shared/timeline/acts';
import type { ActPatch, NewAct } from '@shared/timeline/requests';

export const actOperations = {
  /** An act comes with what happens if nobody does anything about it. */
  createAct(this: Campaign, { storylineId, title, startMin, endMin }: NewAct): string {
    const storyline = this.storylineRow(storylineId);
    checkSpan(startMin, endMin);
    const id = randomUUID();
    this.log.run(`Added act ${title} to ${storyline.title}`, (write) => {
      write.insert('act', {
        id,
        storyline_id: storylineId,
        title,
        start_min: startMin,
        end_min: endMin,
      });
      write.insert('act_outcome', {
        id: randomUUID(),
        act_id: id,
        label: DEFAULT_OUTCOME,
        is_default: true,
        sort: 0,
      });
    });
    return id;
  },

  updateAct(this: Campaign, id: string, patch: ActPatch): void {
    const act = this.actRow(id);
    const { title, summary, startMin, endMin } = patch;
    checkSpan(startMin ?? act.start_min, endMin ?? act.end_min);
    this.log.run(`Edited act ${title ?? act.title}`, (write) => {
      write.update('act', id, { title, summary, start_min: startMin, end_min: endMin });
    });
  },

  setActStatus(this: Campaign, id: string, status: RowStatus): void {
    const { title } = this.actRow(id);
    const label = status === 'defunct' ? `Moved act ${title} to History` : `Restored act ${title}`;
    this.log.run(label, (write) => {
      write.update('act', id, { status });
    });
  },

  /** Records how an act ended, or takes that back. */
  chooseOutcome(this: Campaign, actId: string, outcomeId: string | null): void {
    const act = this.actRow(actId);
    const label = outcomeId
      ? `${act.title} ended: ${this.outcomeOf(act, outcomeId).label}`
      : `Cleared the outcome of ${act.title}`;
    this.log.run(label, (write) => {
      write.update('act', actId, { chosen_outcome_id: outcomeId });
    });
  },

  /** An act ended as nobody had planned, or as one of its outcomes says. */
  endActAs(this: Campaign, actId: string, label: string): void {
    const { title } = this.actRow(actId);
    this.log.run(`${title} ended: ${label}`, () => {
      const isSame = "act_id = ? AND label = ? AND status = 'active'";
      const [known] = this.rows('act_outcome', isSame, actId, label);
      this.chooseOutcome(actId, known?.id ?? this.addOutcome(actId, label));
    });
  },
};
