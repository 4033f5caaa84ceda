import { screenPlace } from './screenPlace';

export const prepPlace = screenPlace('prep', {
  /** The session of the sheet that is shown; null for the last one. */
  number: null as number | null,
});
