import { screenPlace } from '@renderer/store/screenPlace';

/**
 * Something written that is open in a tab: a notes file, the DM notes of an evening (`id` is its log's),
 * those between sessions, or all in one. The last two have no id.
 */
export type OpenNote = { kind: 'doc' | 'session' | 'between' | 'master'; id: string };

export const notesPlace = screenPlace('import', {
  tab: 'notes' as 'notes' | 'import',
  /** The import that is being looked through. */
  draftId: null as string | null,
  /** Where one gets from there: to the notes it was made of, or to the other imports. */
  draftFrom: 'import' as 'notes' | 'import',
  /** A note that is opened when the screen is there, at one of its headings; null for its top. */
  openId: null as string | null,
  openHeading: null as number | null,
  /** Words that are looked for once the screen is there. */
  seek: null as string | null,
  tabs: [] as OpenNote[],
  /** The place of the tab that is shown. */
  current: 0,
  /** What was shown before, and what one went back from; the last one stands last. */
  back: [] as OpenNote[],
  forward: [] as OpenNote[],
});
