import type { RequestTable } from '@shared/shell/contract';
import { dmNotesRequests } from './dmNotes';
import { liveRequests } from './live';
import { logRequests } from './logRequests';
import { prepRequests } from './prepRequests';
import { wordLinkRequests } from './wordLinks';

export const sessionsRequests = {
  ...logRequests,
  ...dmNotesRequests,
  ...liveRequests,
  ...prepRequests,
  ...wordLinkRequests,
} satisfies RequestTable;
