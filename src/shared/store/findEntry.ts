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
  /** One to roll on; `detail` is its group. */
  | { kind: 'table'; id: string; name: string; detail: string }
  /** A prep sheet; `id` is its number, and `detail` the session it is for. */
  | { kind: 'session'; id: string; name: string; detail: string }
  /** An evening that was played; `detail` is its date in the campaign. */
  | { kind: 'log'; id: string; name: string; detail: string }
  /** `detail` is an act's storyline. */
  | { kind: 'storyline' | 'act'; id: string; name: string; detail: string; storylineId: string }
  /** One of the calendar; `detail` is its first day. */
  | { kind: 'event'; id: string; name: string; detail: string }
  | { kind: 'map'; id: string; name: string; detail: string }
  /** Of a prep sheet, whose number `prep` is; one that is no card. */
  | { kind: 'line'; id: string; name: string; detail: string; prep: number };
