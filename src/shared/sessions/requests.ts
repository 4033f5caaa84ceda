import type { RequestTable } from '@shared/basics/contract';
import { gather } from '@shared/basics/gather';
import { sessionsAiRequests } from './aiRequests';
import { dmNotesRequests } from './dmNotes';
import { liveRequests } from './live';
import { logRequests } from './logRequests';
import { playersRequests } from './players';
import { prepRequests } from './prepRequests';
import { reviewRequests } from './review';
import { wordLinkRequests } from './wordLinks';

export const sessionsRequests = gather(
  logRequests,
  dmNotesRequests,
  liveRequests,
  playersRequests,
  prepRequests,
  reviewRequests,
  wordLinkRequests,
  sessionsAiRequests,
) satisfies RequestTable;
