import type { Campaign } from '@main/campaign';
import type { RecordMode } from '@shared/sessions/logRequests';
import type { LogLineInput, PendingLine } from '@shared/sessions/sessionLog';

/** How long after an action the DM is still offered to start a log with it. */
const OFFERED_MS = 30_000;

/** Kept in memory only: closing the campaign drops the line. */
const kept = new WeakMap<Campaign, { line: PendingLine; at: number; isOffered?: boolean }>();

/** Keeps the line of an action done while no log is open, in place of the one before. */
export function keepPending(campaign: Campaign, line: LogLineInput): void {
  const pending: PendingLine = {
    kind: line.kind,
    text: line.text,
    entityId: line.entityId ?? null,
    encounterId: line.encounterId ?? null,
    minutesTaken: line.minutesTaken ?? 0,
    atMin: line.atMin ?? campaign.clockMin(),
    source: line.source ?? null,
    session: campaign.nextLogNumber(),
  };
  kept.set(campaign, { line: pending, at: Date.now() });
}

export const keptLine = (campaign: Campaign): (PendingLine & { id?: undefined }) | undefined =>
  kept.get(campaign)?.line;

/** What the kept line follows didn't happen after all. */
export function dropPendingOf(campaign: Campaign, source: string): void {
  if (keptLine(campaign)?.source === source) kept.delete(campaign);
}

export const pendingLineOperations = {
  /** The kept line, while a log started now should still begin with it. */
  takePending(this: Campaign): PendingLine | null {
    const pending = kept.get(this);
    if (!pending) return null;
    const isOpen = this.openSession() !== null;
    if (!isOpen && Date.now() - pending.at <= OFFERED_MS) {
      pending.isOffered = true;
      return pending.line;
    }
    // Once it was offered, the DM may still be thinking about it.
    if (isOpen || !pending.isOffered) kept.delete(this);
    return null;
  },

  /** Starts a log, or goes on with the latest, and writes the kept line into it. */
  recordPending(this: Campaign, mode: RecordMode, prepNumber?: number | null): void {
    const first = kept.get(this)?.line;
    const latest = this.latestSession();
    if (mode === 'continue' && latest) this.continueSession(latest.id, { first, prepNumber });
    else this.startSession({ first, prepNumber });
    kept.delete(this);
  },
};
