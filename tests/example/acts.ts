import { randomUUID } from 'node:crypto';
import type { Writer } from '@main/store/writer';

interface NewAct {
  title: string;
  summary?: string;
  /** Campaign minutes. */
  start: number;
  end: number;
  /** The first happens when nobody steps in. */
  outcomes: [label: string, description: string][];
}

/** Adds an act within the caller's step. */
export function insertAct(
  write: Writer,
  storyline_id: string,
  { title, summary, start: start_min, end: end_min, outcomes }: NewAct,
): { actId: string; outcomeIds: string[] } {
  const actId = randomUUID();
  write.insert('act', { id: actId, storyline_id, title, summary, start_min, end_min });
  const outcomeIds = outcomes.map(([label, description], sort) => {
    const id = randomUUID();
    const is_default = sort === 0;
    write.insert('act_outcome', { id, act_id: actId, label, description, is_default, sort });
    return id;
  });
  return { actId, outcomeIds };
}
