import type { RowStatus } from '@shared/shell/schemas';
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
  entity: table<EntityRow, 'attributes' | 'tags' | 'status' | 'hidden'>(
    `CREATE TABLE entity (
      id TEXT PRIMARY KEY,
      type TEXT NOT NULL,
      name TEXT NOT NULL,
      attributes TEXT NOT NULL DEFAULT '{}',
      tags TEXT NOT NULL DEFAULT '[]',
      status TEXT NOT NULL DEFAULT 'active',
      parent_id TEXT REFERENCES entity ON DELETE SET NULL,
      created_at TEXT NOT NULL,
      hidden INTEGER NOT NULL DEFAULT 0
    );
    CREATE INDEX entity_type ON entity (type, status);
    CREATE INDEX entity_parent ON entity (parent_id);`,
    { json: ['attributes', 'tags'], boolean: ['hidden'] },
  ),

  ability: table<
    AbilityRow,
    'kind' | 'description' | 'macro_text' | 'show_token_action' | 'show_macro_bar' | 'status'
  >(
    `CREATE TABLE ability (
      id TEXT PRIMARY KEY,
      entity_id TEXT NOT NULL REFERENCES entity ON DELETE CASCADE,
      name TEXT NOT NULL,
      kind TEXT NOT NULL DEFAULT 'ACTION',
      description TEXT NOT NULL DEFAULT '',
      macro_text TEXT NOT NULL DEFAULT '',
      show_token_action INTEGER NOT NULL DEFAULT 1,
      show_macro_bar INTEGER NOT NULL DEFAULT 0,
      sort INTEGER NOT NULL,
      status TEXT NOT NULL DEFAULT 'active'
    );
    CREATE INDEX ability_entity ON ability (entity_id, sort);`,
    { boolean: ['show_token_action', 'show_macro_bar'] },
  ),

  knowledge: table<KnowledgeRow, 'status'>(
    `CREATE TABLE knowledge (
      id TEXT PRIMARY KEY,
      entity_id TEXT NOT NULL REFERENCES entity ON DELETE CASCADE,
      field TEXT NOT NULL,
      known_from_min INTEGER NOT NULL,
      status TEXT NOT NULL DEFAULT 'active'
    );
    CREATE INDEX knowledge_entity ON knowledge (entity_id, field);`,
  ),

  secret: table<SecretRow, 'text' | 'status'>(
    `CREATE TABLE secret (
      id TEXT PRIMARY KEY,
      kind TEXT NOT NULL,
      text TEXT NOT NULL DEFAULT '',
      status TEXT NOT NULL DEFAULT 'active'
    );`,
  ),

  relationship: table<RelationshipRow, 'is_secret' | 'status' | 'hidden' | 'description'>(
    `CREATE TABLE relationship (
      id TEXT PRIMARY KEY,
      source_id TEXT NOT NULL REFERENCES entity ON DELETE CASCADE,
      target_id TEXT NOT NULL REFERENCES entity ON DELETE CASCADE,
      type TEXT NOT NULL,
      is_secret INTEGER NOT NULL DEFAULT 0,
      status TEXT NOT NULL DEFAULT 'active',
      hidden INTEGER NOT NULL DEFAULT 0,
      board_id TEXT REFERENCES board ON DELETE CASCADE,
      description TEXT NOT NULL DEFAULT '',
      secret_id TEXT REFERENCES secret ON DELETE CASCADE
    );
    CREATE INDEX relationship_source ON relationship (source_id);
    CREATE INDEX relationship_target ON relationship (target_id);
    CREATE INDEX relationship_secret ON relationship (secret_id);
    CREATE INDEX relationship_board ON relationship (board_id);`,
    { boolean: ['is_secret', 'hidden'] },
  ),

  relationship_known: table<RelationshipKnownRow, 'status'>(
    `CREATE TABLE relationship_known (
      id TEXT PRIMARY KEY,
      relationship_id TEXT NOT NULL REFERENCES relationship ON DELETE CASCADE,
      known_from_min INTEGER NOT NULL,
      status TEXT NOT NULL DEFAULT 'active'
    );
    CREATE INDEX relationship_known_link ON relationship_known (relationship_id);`,
  ),
};
