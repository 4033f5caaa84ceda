import type { EntityType } from './cardTypes';

/** Something of the campaign that Find can go to. */
export type FindEntry =
  | {
      kind: 'card';
      id: string;
      name: string;
      type: EntityType;
      detail: string;
      tags?: string[];
      encounter?: true;
      /** Those of the card that show its picture, if it has one. */
      attributes?: Record<string, unknown>;
    }
  /** Named by the start of its text; `detail` says which cards it is about. */
  | { kind: 'secret' | 'clue'; id: string; name: string; detail: string }
  | { kind: 'note'; id: string; name: string; detail: string }
  /** `id` is the session's number. */
  | { kind: 'session'; id: string; name: string; detail: 'Session Prep' };
