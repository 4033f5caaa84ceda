import { screenPlace } from '@renderer/store/screenPlace';

export const tablesPlace = screenPlace('generators', {
  /** The table that the screen opens with, and when it was asked for: each time it is rolled anew. */
  table: null as string | null,
  at: 0,
  /** Which of the recent rolls was looked for: it lies on top of the others. */
  roll: null as number | null,
});
