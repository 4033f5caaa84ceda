import { type RequestTable, request } from '@shared/shell/contract';
import type { DeskView } from './deskView';

export const deskRequests = {
  'desk:view': request().answers<DeskView>(),
} satisfies RequestTable;
