import { act } from '@renderer/store/useWindow';
import type { ReviewDecision } from '@shared/sessions/review';

/** Answers `undefined` when the decision couldn't be stored, which has been said then. */
export const decide = (sessionId: string, decision: ReviewDecision) =>
  act('review:decide', { sessionId, ...decision });
