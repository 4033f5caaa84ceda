import type { PartyPlace } from '@shared/calendar/surroundings/settings';
import { type RequestTable, request } from '@shared/shell/contract';
import type { DeskView } from './deskView';

export const deskRequests = {
  'desk:view': request().answers<DeskView>(),
  'desk:partyPlace': request().answers<PartyPlace>(),
} satisfies RequestTable;
