import type { RequestTable } from '@shared/basics/contract';
import { gather } from '@shared/basics/gather';
import { placeRequests } from './placeRequests';
import { platformRequests } from './platformRequests';
import { typedRequests } from './typedRequests';
import { windowRequests } from './windowRequests';

export const shellRequests = gather(
  placeRequests,
  platformRequests,
  typedRequests,
  windowRequests,
) satisfies RequestTable;
