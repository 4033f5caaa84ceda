import type { HandlersFor } from '@main/shell/handlers';
import { gather } from '@shared/basics/gather';
import type { shellRequests } from '@shared/shell/requests';
import { placeHandlers } from './placeHandlers';
import { platformHandlers } from './platformHandlers';
import { typedHandlers } from './typedHandlers';
import { windowHandlers } from './windowHandlers';

export const shellHandlers: HandlersFor<typeof shellRequests> = gather(
  placeHandlers,
  platformHandlers,
  typedHandlers,
  windowHandlers,
);
