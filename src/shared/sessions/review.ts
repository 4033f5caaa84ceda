import { request } from '@shared/basics/contract';
import { Id, Name } from '@shared/basics/schemas';
import { ENCOUNTER_FEEDBACK, type EncounterFeedback } from '@shared/combat/budgets';
import type { Started } from '@shared/jobs/job';
import { type EntityType, KnowledgeField } from '@shared/store/cardTypes';
import { z } from 'zod';
import { MOST_RECAP } from './logTexts';
import type { SessionView } from './sessionLog';

export const FEEDBACK_LABELS: Record<EncounterFeedback, string> = {
  too_easy: 'Too easy',
  about_right: 'About right',
  hard: 'Hard',
  nearly_deadly: 'Nearly deadly',
};

export const DECISION_LABELS = {
  approved: 'Approved',
  rejected: 'Rejected',
  flagged: 'Flagged',
  explained: 'Explained',
  resolved: 'Resolved',
};
export type Decision = keyof typeof DECISION_LABELS;

export const ReviewAction = z.enum([
  'approve',
  'reject',
  'flag',
  'explain',
  'revive',
  'remove_entry',
  'reopen',
]);
export type ReviewAction = z.infer<typeof ReviewAction>;

/** What of somebody the party can learn through the review. */
export const TOLD_BY_REVIEW: readonly KnowledgeField[] = ['name', 'location', 'motivation'];

/** What the game master decided about an item of the review. */
export interface DecisionView {
  decision: Decision;
  note: string;
  /** How an act ended that was approved. */
  outcomeId?: string | null;
}

interface ReviewItem {
  /** "act:", "know:" or "history-meet:" with the id of what it is about. */
  key: string;
  decision: DecisionView | null;
}

/** A card as a row of the review shows it. */
export interface ReviewCard {
  id: string;
  name: string;
  type: EntityType;
  /** Its picture with its frame. */
  attributes: Record<string, unknown>;
}

/** The log and the campaign can't both be right. */
export interface ReviewConflict extends ReviewItem {
  card: ReviewCard;
  /** The line of the log. */
  logId: string;
  text: string;
  /** What the log says of it. */
  quote: string | null;
  options: { action: 'revive' | 'remove_entry'; label: string }[];
}

interface ProposalItem extends ReviewItem {
  /** The thing that would change; `what` also says what of it. */
  name: string;
  what: string;
  /** Why it is proposed. */
  sub: string;
  before: string;
  after: string;
}

export interface ActProposal extends ProposalItem {
  kind: 'act';
  actId: string;
  storyline: { id: string; emblem: string | null; colour: string | null };
  /** How it ended as far as anyone knows; null while the game master has to say. */
  outcomeId: string | null;
  outcomes: { id: string; label: string }[];
  /** What the storylines' triggers did because of it. */
  ripples: string[];
}

export interface KnowledgeProposal extends ProposalItem {
  kind: 'knowledge';
  card: ReviewCard;
  fields: KnowledgeField[];
}

export type ReviewProposal = ActProposal | KnowledgeProposal;

export interface ReviewFight {
  logId: string;
  atMin: number;
  text: string;
  feedback: EncounterFeedback | null;
}

/** What a session changed or left open. */
export interface ReviewView {
  session: SessionView;
  during: { startMin: number; endMin: number; entries: number; meetings: number };
  conflicts: ReviewConflict[];
  /** The acts first. */
  proposals: ReviewProposal[];
  fights: ReviewFight[];
}

export const ReviewDecision = z.object({
  key: z.string().min(1).max(200),
  action: ReviewAction,
  outcomeId: Id.optional(),
  /** How the act ended, in the game master's own words. */
  outcomeText: Name.optional(),
  fields: z.array(KnowledgeField).max(5).optional(),
  note: z.string().max(5_000).optional(),
});
export type ReviewDecision = z.infer<typeof ReviewDecision>;

/** Whether "approve all" takes it along: nothing is decided, and it is clear what would change. */
export const isOpenProposal = (proposal: ReviewProposal): boolean =>
  !proposal.decision && !(proposal.kind === 'act' && !proposal.outcomeId);

/** What goes besides a session when it is undone. */
export interface UndoneWithSession {
  /** The newest change that this tells of. */
  newestId: string;
  /** The other sessions that began since, by number. */
  sessions: { id: string; number: number }[];
  /** What was changed while it wasn't being played, the newest first. */
  changes: string[];
}

/** A session that was taken back, and can come back with all that went with it. */
export interface TakenBack {
  stepId: string;
  label: string;
  /** What was changed since, the newest first: it goes when the session comes back. */
  changes: string[];
}

const OneSession = z.object({ sessionId: Id });

export const reviewRequests = {
  'review:view': request(OneSession).answers<ReviewView>(),
  'review:decide': request(OneSession.extend(ReviewDecision.shape)),
  /** Answers how many proposals were approved. */
  'review:approveAll': request(OneSession).answers<number>(),
  /** How hard the party found a fight; null takes it back. */
  'review:feedback': request(
    z.object({ logId: Id, feedback: z.enum(ENCOUNTER_FEEDBACK).nullable() }),
  ),
  'review:undoes': request(OneSession).answers<UndoneWithSession>(),
  /** Undoes everything since the session started. None goes that came after `newestId`. */
  'review:undoSession': request(OneSession.extend({ newestId: Id })).answers<Started<TakenBack>>(),
  /** What happened, in short sentences; empty when nothing was recorded. */
  'session:summaryDraft': request(OneSession).answers<string>(),
  /** The log retold with only the names that the party knows. */
  'review:draftPlayerRecap': request(OneSession).answers<string>(),
  /** Adds a recap at the end of the DM notes. */
  'review:recapToNotes': request(OneSession.extend({ text: z.string().max(MOST_RECAP) })),
};
