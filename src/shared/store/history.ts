import type { RelationshipView } from '@shared/board/links';
import type { CardRef } from '@shared/cards/cards';
import { z } from 'zod';
import type { SecretKind } from './links';

/** The kinds of removed things that History can delete for good. */
export const HistoryKind = z.enum([
  'entity',
  'secret',
  'string',
  'note',
  'storyline',
  'act',
  'outcome',
  'trigger',
  'map',
  'region',
  'group',
  'style',
  'prep',
  'prepItem',
  'session',
]);
export type HistoryKind = z.infer<typeof HistoryKind>;

/** Something in History, by its kind and id. */
export const RemovedItem = z.object({ kind: HistoryKind, id: z.string().min(1).max(80) });
export type RemovedItem = z.infer<typeof RemovedItem>;

interface Named {
  id: string;
  name: string;
}

/** Everything that was removed, and the latest undo steps. */
export interface HistoryView {
  removedEntities: CardRef[];
  removedSecrets: { id: string; kind: SecretKind; text: string }[];
  removedStrings: (RelationshipView & { sourceName: string; targetName: string })[];
  /** Notes, pictures and cards that were taken off a board. */
  removedNotes: {
    itemId: string;
    kind: 'card' | 'note' | 'image';
    boardName: string;
    text: string;
  }[];
  removedStorylines: { storylineId: string; title: string }[];
  removedMaps: Named[];
  removedActs: { id: string; title: string; storylineTitle: string }[];
  removedOutcomes: { id: string; label: string; actTitle: string }[];
  removedTriggers: { id: string; label: string; actTitle: string }[];
  removedRegions: Named[];
  /** Tokens of a map: a caravan, a second party. */
  removedGroups: (Named & { mapName: string })[];
  /** The cards whose token was removed. */
  removedTokens: Named[];
  /** Pictures of the Library. */
  removedStyles: Named[];
  removedPrep: (Named & { what: string })[];
  /** Session logs. */
  removedSessions: Named[];
  removedNoteDocs: { id: string; title: string }[];
  /** Rule books whose entries left every list. */
  removedBooks: Named[];
  /** Of the calendar; `when` is the date of its start. */
  removedEvents: { id: string; title: string; when: string }[];
  /** `index` is the moon's place in the calendar. */
  removedMoons: { index: number; name: string }[];
  /** For each of these rows, the number of the last step that touched it. */
  removedOrder: Record<string, number>;
  /** `tookBack`: it took back others before it, and can bring all of them back. */
  log: { id: string; label: string; at: string; undone: boolean; tookBack: boolean }[];
}
