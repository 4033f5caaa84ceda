import type { RowStatus } from '@shared/shell/schemas';
import type { StorylineStatus } from '@shared/store/story';
import { table } from './table';

/** The global board belongs to no storyline; every storyline has one board of its own. */
export interface BoardRow {
  id: string;
  name: string;
  storyline_id: string | null;
}

/** A card, note or picture on a board. */
export interface BoardItemRow {
  id: string;
  board_id: string;
  kind: 'card' | 'note' | 'image';
  entity_id: string | null;
  x: number;
  y: number;
  /** Null for the standard size. */
  w: number | null;
  h: number | null;
  content: Record<string, unknown> | null;
  status: RowStatus;
  hidden: boolean;
}

export interface StorylineRow {
  id: string;
  title: string;
  is_major: boolean;
  status: StorylineStatus;
  bbeg_entity_id: string | null;
  emblem: string | null;
  /** In History. */
  removed: boolean;
  colour: string | null;
  banner: string | null;
}

/** A card's membership of a storyline; "defunct" is taken off. */
export interface StorylineEntityRow {
  id: string;
  storyline_id: string;
  entity_id: string;
  status: RowStatus;
}

export interface ActRow {
  id: string;
  storyline_id: string;
  title: string;
  summary: string;
  start_min: number;
  end_min: number;
  chosen_outcome_id: string | null;
  status: RowStatus;
}

export interface ActOutcomeRow {
  id: string;
  act_id: string;
  label: string;
  description: string;
  /** Taken when the act ends in a storyline that runs on its own. */
  is_default: boolean;
  sort: number;
  status: RowStatus;
}

export interface StoryTriggerRow {
  id: string;
  source_act_id: string;
  outcome_id: string;
  target_storyline_id: string;
  effect_type: 'shift_act' | 'force_outcome' | 'set_status';
  /** The effect's other fields. */
  payload: Record<string, unknown>;
  note: string;
  created_at: string;
  status: RowStatus;
}

/** A card tied to an act. */
export interface ActEntityRow {
  id: string;
  act_id: string;
  entity_id: string;
  status: RowStatus;
}

export const storyTables = {
  storyline: table<StorylineRow, 'is_major' | 'status' | 'removed'>(
    `CREATE TABLE storyline (
      id TEXT PRIMARY KEY,
      title TEXT NOT NULL,
      is_major INTEGER NOT NULL DEFAULT 0,
      status TEXT NOT NULL DEFAULT 'inactive',
      bbeg_entity_id TEXT REFERENCES entity ON DELETE SET NULL,
      emblem TEXT,
      removed INTEGER NOT NULL DEFAULT 0,
      colour TEXT,
      banner TEXT
    );
    CREATE INDEX storyline_bbeg ON storyline (bbeg_entity_id);`,
    { boolean: ['is_major', 'removed'] },
  ),

  // A storyline's board goes with it: without one it would count as the global board.
  board: table<BoardRow>(
    `CREATE TABLE board (
      id TEXT PRIMARY KEY,
      name TEXT NOT NULL,
      storyline_id TEXT REFERENCES storyline ON DELETE CASCADE
    );
    CREATE INDEX board_storyline ON board (storyline_id);`,
  ),

  board_item: table<BoardItemRow, 'status' | 'hidden'>(
    `CREATE TABLE board_item (
      id TEXT PRIMARY KEY,
      board_id TEXT NOT NULL REFERENCES board ON DELETE CASCADE,
      kind TEXT NOT NULL,
      entity_id TEXT REFERENCES entity ON DELETE CASCADE,
      x REAL NOT NULL,
      y REAL NOT NULL,
      w REAL,
      h REAL,
      content TEXT,
      status TEXT NOT NULL DEFAULT 'active',
      hidden INTEGER NOT NULL DEFAULT 0
    );
    CREATE INDEX board_item_board ON board_item (board_id, status);
    CREATE INDEX board_item_entity ON board_item (entity_id);`,
    { json: ['content'], boolean: ['hidden'] },
  ),

  storyline_entity: table<StorylineEntityRow, 'status'>(
    `CREATE TABLE storyline_entity (
      id TEXT PRIMARY KEY,
      storyline_id TEXT NOT NULL REFERENCES storyline ON DELETE CASCADE,
      entity_id TEXT NOT NULL REFERENCES entity ON DELETE CASCADE,
      status TEXT NOT NULL DEFAULT 'active'
    );
    CREATE INDEX storyline_entity_entity ON storyline_entity (entity_id);
    CREATE INDEX storyline_entity_storyline ON storyline_entity (storyline_id);`,
  ),

  act: table<ActRow, 'summary' | 'status'>(
    `CREATE TABLE act (
      id TEXT PRIMARY KEY,
      storyline_id TEXT NOT NULL REFERENCES storyline ON DELETE CASCADE,
      title TEXT NOT NULL,
      summary TEXT NOT NULL DEFAULT '',
      start_min INTEGER NOT NULL,
      end_min INTEGER NOT NULL,
      chosen_outcome_id TEXT REFERENCES act_outcome ON DELETE SET NULL,
      status TEXT NOT NULL DEFAULT 'active'
    );
    CREATE INDEX act_storyline ON act (storyline_id);
    CREATE INDEX act_chosen ON act (chosen_outcome_id);`,
  ),

  act_outcome: table<ActOutcomeRow, 'description' | 'is_default' | 'status'>(
    `CREATE TABLE act_outcome (
      id TEXT PRIMARY KEY,
      act_id TEXT NOT NULL REFERENCES act ON DELETE CASCADE,
      label TEXT NOT NULL,
      description TEXT NOT NULL DEFAULT '',
      is_default INTEGER NOT NULL DEFAULT 0,
      sort INTEGER NOT NULL,
      status TEXT NOT NULL DEFAULT 'active'
    );
    CREATE INDEX act_outcome_act ON act_outcome (act_id);`,
    { boolean: ['is_default'] },
  ),

  story_trigger: table<StoryTriggerRow, 'note' | 'status'>(
    `CREATE TABLE story_trigger (
      id TEXT PRIMARY KEY,
      source_act_id TEXT NOT NULL REFERENCES act ON DELETE CASCADE,
      outcome_id TEXT NOT NULL REFERENCES act_outcome ON DELETE CASCADE,
      target_storyline_id TEXT NOT NULL REFERENCES storyline ON DELETE CASCADE,
      effect_type TEXT NOT NULL,
      payload TEXT NOT NULL,
      note TEXT NOT NULL DEFAULT '',
      created_at TEXT NOT NULL,
      status TEXT NOT NULL DEFAULT 'active'
    );
    CREATE INDEX story_trigger_source ON story_trigger (source_act_id);
    CREATE INDEX story_trigger_outcome ON story_trigger (outcome_id);
    CREATE INDEX story_trigger_target ON story_trigger (target_storyline_id);`,
    { json: ['payload'] },
  ),

  act_entity: table<ActEntityRow, 'status'>(
    `CREATE TABLE act_entity (
      id TEXT PRIMARY KEY,
      act_id TEXT NOT NULL REFERENCES act ON DELETE CASCADE,
      entity_id TEXT NOT NULL REFERENCES entity ON DELETE CASCADE,
      status TEXT NOT NULL DEFAULT 'active'
    );
    CREATE INDEX act_entity_entity ON act_entity (entity_id);
    CREATE INDEX act_entity_act ON act_entity (act_id);`,
  ),
};
