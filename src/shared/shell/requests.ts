import type { RequestTable } from '@shared/shell/contract';
import { placeRequests } from './placeRequests';
import { platformRequests } from './platformRequests';
import { windowRequests } from './windowRequests';

export const shellRequests = {
  ...placeRequests,
  ...platformRequests,
  ...windowRequests,
} satisfies RequestTable;
