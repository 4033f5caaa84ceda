import type { RequestTable } from '@shared/shell/contract';
import { dmNotesRequests } from './dmNotes';
import { logRequests } from './logRequests';
import { prepRequests } from './prepRequests';
import { wordLinkRequests } from './wordLinks';

export const sessionsRequests = {
  ...logRequests,
  ...dmNotesRequests,
  ...prepRequests,
  ...wordLinkRequests,
} satisfies RequestTable;
