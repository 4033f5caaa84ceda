import { randomUUID } from 'node:crypto';
import type { Campaign } from '@main/campaign';
import { writeKnows } from '@main/cards/partyKnowledge';
import type { TableRows } from '@main/store/tables';
import type { Writer } from '@main/store/writer';
import { counted } from '@shared/basics/counted';
import type { EncounterFeedback } from '@shared/combat/budgets';
import {
  type Decision,
  isOpenProposal,
  type ReviewAction,
  type ReviewConflict,
  type ReviewDecision,
  type ReviewProposal,
} from '@shared/sessions/review';

type DecisionRow = TableRows['review_decision'];

export const decisionOperations = {
  /** Decides one item of a session's review, and applies what that means. */
  decide(this: Campaign, sessionId: string, input: ReviewDecision): void {
    const { key, action } = input;
    const { proposals, conflicts } = this.review(sessionId);
    const proposal = proposals.find((item) => item.key === key);
    const conflict = conflicts.find((item) => item.key === key);
    const title = proposal?.what ?? conflict?.text;
    if (!title) throw new Error('That review item is no longer open');

    this.log.run(`${ACTION_WORDS[action]}: ${title}`, (write) => {
      if (action === 'reopen') reopen(this, write, sessionId, key);
      else {
        const decision =
          LEFT_OPEN[action] ??
          (conflict
            ? resolveConflict(this, write, conflict, action)
            : approve(this, write, proposal!, input));
        const about = { session_id: sessionId, item_key: key, proposal };
        recordDecision(this, write, { ...about, decision, note: input.note ?? '' });
      }
    });
  },

  /** Approves all that is clear and undecided, as one step; answers how many. */
  approveAllUnflagged(this: Campaign, sessionId: string): number {
    const { session, proposals } = this.review(sessionId);
    const open = proposals.filter(isOpenProposal);
    const label = `Approved ${counted(open.length, 'change')} from session ${session.number}`;
    this.log.run(label, (write) => {
      for (const proposal of open) {
        const { key } = proposal;
        const decision = approve(this, write, proposal, { key, action: 'approve' });
        const about = { session_id: sessionId, item_key: key, proposal };
        recordDecision(this, write, { ...about, decision, note: '' });
      }
    });
    return open.length;
  },

  /** How hard the party found a fight; null takes it back. */
  setFeedback(this: Campaign, logId: string, feedback: EncounterFeedback | null): void {
    const { text } = this.existingRow('log_entry', logId, 'log entry');
    this.log.run(text ? `Rated a fight: ${text}` : 'Rated a fight', (write) => {
      write.update('log_entry', logId, { feedback });
    });
  },
};

const ACTION_WORDS: Record<ReviewAction, string> = {
  approve: 'Approved',
  reject: 'Rejected',
  flag: 'Flagged',
  explain: 'Explained',
  revive: 'Resolved',
  remove_entry: 'Resolved',
  reopen: 'Reopened',
};

/** The decisions that change nothing else. */
const LEFT_OPEN: Partial<Record<ReviewAction, Decision>> = {
  reject: 'rejected',
  flag: 'flagged',
  explain: 'explained',
};

function resolveConflict(
  campaign: Campaign,
  write: Writer,
  { logId, card }: ReviewConflict,
  action: ReviewAction,
): Decision {
  if (action === 'revive') campaign.setEntityStatus(card.id, 'active');
  if (action === 'remove_entry') write.update('log_entry', logId, { status: 'defunct' });
  return 'resolved';
}

function approve(
  campaign: Campaign,
  write: Writer,
  proposal: ReviewProposal,
  { action, outcomeId, outcomeText, fields }: ReviewDecision,
): Decision {
  if (action !== 'approve') throw new Error('Nothing to approve');
  if (proposal.kind === 'knowledge') {
    const entityId = proposal.card.id;
    for (const field of fields ?? proposal.fields) {
      writeKnows(campaign, write, { entityId, field, known: true });
    }
  } else if (outcomeText) {
    campaign.endActAs(proposal.actId, outcomeText);
  } else {
    const chosen = outcomeId ?? proposal.outcomeId;
    if (!chosen || !proposal.outcomes.some(({ id }) => id === chosen)) {
      throw new Error('Choose an outcome first');
    }
    campaign.chooseOutcome(proposal.actId, chosen);
  }
  return 'approved';
}

interface Made extends Pick<DecisionRow, 'session_id' | 'item_key' | 'decision' | 'note'> {
  proposal: ReviewProposal | undefined;
}

/** What was approved is kept as it was: on the timeline it can become another outcome. */
function recordDecision(campaign: Campaign, write: Writer, { proposal, ...decided }: Made): void {
  const isEnding = proposal?.kind === 'act' && decided.decision === 'approved';
  const outcome_id = isEnding ? campaign.actRow(proposal.actId).chosen_outcome_id : null;
  const made = { ...decided, outcome_id };
  const row = decisionRow(campaign, made.session_id, made.item_key);
  if (row) write.update('review_decision', row.id, { ...made, status: 'active' });
  else {
    const created_at = new Date().toISOString();
    write.insert('review_decision', { id: randomUUID(), ...made, created_at });
  }
}

function reopen(campaign: Campaign, write: Writer, sessionId: string, key: string): void {
  const row = decisionRow(campaign, sessionId, key);
  if (row) write.update('review_decision', row.id, { status: 'defunct' });
}

function decisionRow(campaign: Campaign, sessionId: string, key: string) {
  return campaign.rows('review_decision', 'session_id = ? AND item_key = ?', sessionId, key)[0];
}
