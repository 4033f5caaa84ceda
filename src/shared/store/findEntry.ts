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
    }
  | { kind: 'note'; id: string; name: string; detail: string }
  /** `id` is the session's number. */
  | { kind: 'session'; id: string; name: string; detail: 'Session Prep' };
