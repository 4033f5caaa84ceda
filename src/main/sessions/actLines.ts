import type { Campaign } from '@main/campaign';
import { logSource } from '@main/store/logSources';
import type { TableRows } from '@main/store/tables';
import type { RowChange, Writer } from '@main/store/writer';
import type { TimelineRows } from '@main/timeline/timeline';
import { type Projection, projectTimeline } from '@shared/timeline/engine';

type SessionRow = TableRows['session'];

const PLAN: ReadonlySet<string> = new Set(['storyline', 'act', 'act_outcome', 'story_trigger']);

export const actLineOperations = {
  /**
   * A step may end acts: by the clock, by the game master's word, or by what triggers do of it. Within that
   * step the session logs come to say what the timeline does, and triggers keep what they moved.
   */
  followPlan(this: Campaign, write: Writer): void {
    const clockBefore = movedFrom(write.changes);
    if (clockBefore === null && !write.changes.some(({ table }) => PLAN.has(table))) return;
    const rows = this.timelineRows();
    if (rows.acts.length === 0) return;
    const projection = projectTimeline(this.engineInput(rows, this.clockMin()));
    this.keepWhatTriggersMoved(write, rows, projection);

    const endings = endingsOf(rows, projection);
    retellLines(this, write, projection, endings);
    const decided = new Set(
      write.changes.flatMap(({ table, id, after }) =>
        table === 'act' && after?.chosen_outcome_id ? id : [],
      ),
    );
    const now = this.clockMin();
    for (const ending of endings.values()) {
      const hasPassed = clockBefore !== null && clockBefore < ending.endMin && ending.endMin <= now;
      if (decided.has(ending.actId)) logEnding(this, write, ending, eveningOf(this, ending));
      else if (hasPassed) logEnding(this, write, ending, this.recording());
    }
  },
};

interface Ending {
  actId: string;
  endMin: number;
  text: string;
}

/** How the acts ended that are over, as far as that is known. */
function endingsOf(
  { storylines, acts, outcomes }: TimelineRows,
  projection: Projection,
): Map<string, Ending> {
  const titles = new Map(storylines.map(({ id, title }) => [id, title]));
  const labels = new Map(outcomes.map(({ id, label }) => [id, label]));
  return new Map(
    acts.flatMap(({ id: actId, storyline_id, title }) => {
      const { state, endMin, outcomeId } = projection.acts.get(actId)!;
      if (state !== 'resolved') return [];
      const text = `${titles.get(storyline_id)}, “${title}”: ${labels.get(outcomeId!)}`;
      return [[actId, { actId, endMin, text }] as const];
    }),
  );
}

/** Lines on acts that ended otherwise, after all, or haven't ended yet. */
function retellLines(
  campaign: Campaign,
  write: Writer,
  { acts }: Projection,
  endings: ReadonlyMap<string, Ending>,
): void {
  const openId = campaign.openSession()?.id;
  for (const line of campaign.rows('log_entry', logSource.act.isIt)) {
    const actId = logSource.act.idIn(line.source)!;
    const ending = endings.get(actId);
    if (ending) write.update('log_entry', line.id, { text: ending.text });
    // An evening that is over isn't changed by who looks back, only by who takes back the outcome.
    else if (
      acts.get(actId)?.state === 'awaiting' ||
      (line.session_id === openId && acts.has(actId))
    )
      write.remove('log_entry', line.id);
  }
}

/** The evening that an outcome belongs to: the one it is told on, else the first by whose end the act was over. */
function eveningOf(campaign: Campaign, { endMin }: Ending): SessionRow | null {
  const wasOver = "status = 'active' AND end_min >= ? ORDER BY end_min, number LIMIT 1";
  if (campaign.openSession()) return campaign.recording();
  return campaign.rows('session', wasOver, endMin)[0] ?? null;
}

function logEnding(
  campaign: Campaign,
  write: Writer,
  { actId, endMin, text }: Ending,
  session: SessionRow | null,
): void {
  const source = logSource.act.of(actId);
  if (!session || campaign.rows('log_entry', 'source = ?', source).length > 0) return;
  const atMin = Math.max(session.start_min, Math.min(endMin, session.end_min ?? endMin));
  campaign.insertLogLine(write, session.id, { kind: 'event', text, atMin, source });
}

/** What the clock said before the step; null when the step didn't move it. */
function movedFrom(changes: readonly RowChange[]): number | null {
  const move = changes.find(({ table, id }) => table === 'campaign_settings' && id === 'clock_min');
  return move?.before ? Number(JSON.parse(String(move.before.value))) : null;
}
