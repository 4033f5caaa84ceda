import type { RequestTable } from '@shared/shell/contract';

import { platformRequests } from './platformRequests';

export const shellRequests = { ...platformRequests } satisfies RequestTable;
