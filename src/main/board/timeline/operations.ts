import { actOperations } from './acts';
import { outcomeOperations } from './outcomes';
import { timelineOperations } from './timeline';
import { triggerOperations } from './triggers';
import { whatIfOperations } from './whatIf';

export const timelinePart = {
  ...timelineOperations,
  ...actOperations,
  ...outcomeOperations,
  ...triggerOperations,
  ...whatIfOperations,
};
