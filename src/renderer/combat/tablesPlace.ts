import { screenPlace } from '@renderer/store/screenPlace';

export const tablesPlace = screenPlace('generators', {
  /** The table that the screen opens with, and when it was asked for: each time it is rolled anew. */
  table: null as string | null,
  at: 0,
});
