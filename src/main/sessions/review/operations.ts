import { decisionOperations } from './decisions';
import { reviewViewOperations } from './reviewView';
import { undoSessionOperations } from './undoSession';

/** What is done after a session. */
export const reviewOperations = {
  ...reviewViewOperations,
  ...decisionOperations,
  ...undoSessionOperations,
};
