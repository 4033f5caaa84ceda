import type { RowStatus } from '@shared/basics/schemas';
import type {
  AbilityKind,
  EntityStatus,
  EntityType,
  KnowledgeField,
} from '@shared/store/cardTypes';
import type { SecretKind } from '@shared/store/links';
import { table } from './table';

/** A card. */
export interface EntityRow {
  id: string;
  type: EntityType;
  name: string;
  attributes: Record<string, unknown>;
  tags: string[];
  status: EntityStatus;
  /** The place a place lies in. */
  parent_id: string | null;
  created_at: string;
  /** Hidden on every board. */
  hidden: boolean;
}

export interface AbilityRow {
  id: string;
  entity_id: string;
  name: string;
  kind: AbilityKind;
  description: string;
  macro_text: string;
  show_token_action: boolean;
  show_macro_bar: boolean;
  sort: number;
  status: RowStatus;
}

/** What the party knows of a card; "defunct" is no longer known. */
export interface KnowledgeRow {
  id: string;
  entity_id: string;
  field: KnowledgeField;
  known_from_min: number;
  status: RowStatus;
  /** Of a location, the name of the place that it was then. */
  place: string | null;
  /** Where it was unticked: what had told so up to then counts no more. */
  unlearnt_at: string | null;
}

/** The one text behind a secret, a clue or a connection; its links carry its id. */
export interface SecretRow {
  id: string;
  kind: SecretKind;
  text: string;
  status: RowStatus;
}

/** A link between two cards. */
export interface RelationshipRow {
  id: string;
  source_id: string;
  target_id: string;
  type: string;
  is_secret: boolean;
  status: RowStatus;
  hidden: boolean;
  /** The only board it is on, or null for every board. */
  board_id: string | null;
  description: string;
  secret_id: string | null;
}

export interface RelationshipKnownRow {
  id: string;
  relationship_id: string;
  known_from_min: number;
  status: RowStatus;
}

export const cardTables = {
  entity: table<EntityRow, 'attributes' | 'tags' | 'status' | 'hidden'>({
    json: ['attributes', 'tags'],
    boolean: ['hidden'],
  }),

  ability: table<
    AbilityRow,
    'kind' | 'description' | 'macro_text' | 'show_token_action' | 'show_macro_bar' | 'status'
  >({ boolean: ['show_token_action', 'show_macro_bar'] }),

  knowledge: table<KnowledgeRow, 'status'>(),

  secret: table<SecretRow, 'text' | 'status'>(),

  relationship: table<RelationshipRow, 'is_secret' | 'status' | 'hidden' | 'description'>({
    boolean: ['is_secret', 'hidden'],
  }),

  relationship_known: table<RelationshipKnownRow, 'status'>(),
};
