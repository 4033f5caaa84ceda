import type { Campaign } from '@main/campaign';
import {
  learntText,
  metTick,
  secretTick,
  untickLines,
  writeKnown,
} from '@main/cards/partyKnowledge';
import type { Writer } from '@main/store/writer';
import { PREP_LABELS } from '@shared/sessions/prep';
import type { PrepKind } from '@shared/store/sessionKinds';
import type { PrepItemRow } from './prepLines';
import { encounterCardOf } from './prepViews';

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
      const playedIn =
        line.kind === 'discovery'
          ? reveal(this, write, line, { done, log })
          : tell(this, write, line, { done, log });
      write.update('prep_item', id, {
        done,
        done_at_min: done ? this.clockMin() : null,
        archived: archive || (isUnplayed ? false : undefined),
        played_session_id:
          line.kind === 'scene' && playedIn ? playedIn : isUnplayed ? null : undefined,
      });
    });
  },

  /** The fight of a planned scene is over, and the log tells it: the scene is played. */
  playSceneOf(this: Campaign, write: Writer, encounterId: string): void {
    const session = this.recording();
    const sheet = session && this.prepFor();
    for (const { id, kind, entityId, done } of sheet?.items ?? []) {
      if (kind !== 'scene' || entityId !== encounterId || done) continue;
      const done_at_min = this.clockMin();
      write.update('prep_item', id, { done: true, done_at_min, played_session_id: session!.id });
    }
  },

  /** Whether a line is ticked. A secret that came out in another way is out on every sheet. */
  isDone(this: Campaign, line: PrepItemRow): boolean {
    if (line.kind !== 'discovery') return line.done;
    if (line.done && (line.done_at_min ?? 0) <= this.clockMin()) return true;
    if (line.secret_id) return this.knownSecrets().has(line.secret_id);
    return (
      this.knownOfCards()
        .get(clueOf(this, line) ?? '')
        ?.has('met') === true
    );
  },

  /** What a line of a prep sheet is called: its encounter's name, else its own words. */
  sceneName(this: Campaign, line: PrepItemRow): string {
    const { kind, title, body } = line;
    return encounterCardOf(this, line)?.name || title || body || PREP_LABELS[kind];
  },
};

/** The clue card that a line is tied to. */
const clueOf = (campaign: Campaign, { entity_id }: PrepItemRow): string | null =>
  entity_id && campaign.row('entity', entity_id)?.type === 'CLUE' ? entity_id : null;

interface Tick {
  done: boolean;
  /** The session log is to hear of it. */
  log: boolean;
}

/** A secret comes out, or stays one after all: on the cards it is about, on every sheet and in the log. */
function reveal(campaign: Campaign, write: Writer, line: PrepItemRow, { done, log }: Tick): null {
  if (campaign.isDone(line) === done) return null;
  const { secret_id, relationship_id, entity_id, body } = line;
  const isAbout = "status = 'active' AND (secret_id = ? OR id = ?)";
  for (const { id } of campaign.rows('relationship', isAbout, secret_id, relationship_id)) {
    writeKnown(campaign, write, id, done ? campaign.clockMin() : null);
  }
  const clue = clueOf(campaign, line);
  const tick = tickOf(campaign, line);
  if (done) {
    const text = learntText((secret_id && body.trim()) || campaign.sceneName(line));
    if (log) campaign.logTick(write, tick, { kind: 'secret', text, entityId: entity_id });
    return null;
  }
  campaign.takeTickBack(write, tick);
  if (secret_id) untickLines(campaign, write, 'secret_id', secret_id);
  if (clue) campaign.unmeet(write, clue);
  return null;
}

/** Has the log tell a tick, or takes it off there; answers the log in which it stands. */
function tell(
  campaign: Campaign,
  write: Writer,
  line: PrepItemRow,
  { done, log }: Tick,
): string | null {
  if (line.done === done) return null;
  const { kind, entity_id, location_id } = line;
  const tick = tickOf(campaign, line);
  if (!done) campaign.takeTickBack(write, tick);
  if (!done || !log) return null;
  const words = { scene: 'Scene played', thread: 'Followed up' }[kind as string] ?? 'Found';
  const text = `${words}: ${campaign.sceneName(line)}`;
  return campaign.logTick(write, tick, { kind: 'scene', text, entityId: location_id ?? entity_id });
}

/** What is ticked by a line: the same secret or clue may stand on a card and on other sheets. */
export function tickOf(campaign: Campaign, line: PrepItemRow): string {
  if (line.kind === 'discovery' && line.secret_id) return secretTick(line.secret_id);
  const clue = line.kind === 'discovery' && clueOf(campaign, line);
  return clue ? metTick(clue) : `line:${line.id}`;
}
