import type { Campaign } from '@main/campaign';
import type { Writer } from '@main/store/writer';
import { PREP_LABELS } from '@shared/sessions/prep';
import type { LogLineInput } from '@shared/sessions/sessionLog';
import type { PrepKind } from '@shared/store/sessionKinds';
import type { PrepItemRow } from './prepLines';

interface TickOptions {
  /** `false` keeps it out of the session log. */
  log?: boolean;
  /** Takes a scene off the lists of scenes. */
  archive?: boolean;
}

/** What ticking a line says in History, and unticking it. */
const VERBS: Partial<Record<PrepKind, [tick: string, untick: string]>> = {
  discovery: ['Revealed', 'Unrevealed'],
  scene: ['Played', 'Unplayed'],
  thread: ['Followed up', 'Reopened'],
};
const FOUND: [string, string] = ['Found', 'Unfound'];

export const prepTickOperations = {
  /** Ticks a line of a prep sheet as played, revealed or found; the session log hears of it. */
  setPrepDone(
    this: Campaign,
    id: string,
    done: boolean,
    { log = true, archive = false }: TickOptions = {},
  ): void {
    const line = this.prepItemRow(id);
    const name = this.sceneName(line);
    const [tick, untick] = VERBS[line.kind] ?? FOUND;
    const isUnplayed = line.kind === 'scene' && !done;
    this.log.run(`${done ? tick : untick} ${name}`, (write) => {
      const logged = loggedTick(line, name);
      const playedIn = done && !line.done && log ? logTick(this, write, logged) : null;
      if (!done && line.done) putTickAway(this, write, line, logged);
      write.update('prep_item', id, {
        done,
        done_at_min: done ? this.clockMin() : null,
        archived: archive || (isUnplayed ? false : undefined),
        played_session_id:
          line.kind === 'scene' && playedIn ? playedIn : isUnplayed ? null : undefined,
      });
    });
  },

  /** What a line of a prep sheet is called: its encounter's name, else its own words. */
  sceneName(this: Campaign, { kind, entity_id, title, body }: PrepItemRow): string {
    const card = kind === 'scene' && entity_id ? this.row('entity', entity_id) : null;
    const encounter = card?.type === 'ENCOUNTER' ? card.name : '';
    return encounter || title || body || PREP_LABELS[kind];
  },
};

function loggedTick(line: PrepItemRow, name: string): LogLineInput {
  const { kind, entity_id, location_id } = line;
  if (kind === 'discovery') {
    return { kind: 'secret', text: `Party learned: ${name}`, entityId: entity_id };
  }
  const words = { scene: 'Scene played', thread: 'Followed up' }[kind as string] ?? 'Found';
  return { kind: 'scene', text: `${words}: ${name}`, entityId: location_id ?? entity_id };
}

/** Writes the tick into the log that records, once; answers that log when it was written now. */
function logTick(campaign: Campaign, write: Writer, line: LogLineInput): string | null {
  const session = campaign.recording();
  if (session && linesLike(campaign, session.id, line).length > 0) return null;
  return campaign.logLine(write, line) && session!.id;
}

function putTickAway(
  campaign: Campaign,
  write: Writer,
  { kind, played_session_id }: PrepItemRow,
  line: LogLineInput,
): void {
  const sessionId = kind === 'scene' ? played_session_id : campaign.recording()?.id;
  if (!sessionId) return;
  for (const { id } of linesLike(campaign, sessionId, line)) {
    write.update('log_entry', id, { status: 'defunct' });
  }
}

const linesLike = (campaign: Campaign, sessionId: string, { kind, text }: LogLineInput) =>
  campaign.rows(
    'log_entry',
    "session_id = ? AND kind = ? AND text = ? AND status = 'active'",
    sessionId,
    kind,
    text,
  );
