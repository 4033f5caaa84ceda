import type { RowStatus } from '@shared/shell/schemas';
import type { LogKind, PrepKind, SceneType } from '@shared/store/sessionKinds';
import { table } from './table';

/** A session log. */
export interface SessionRow {
  id: string;
  number: number;
  started_at: string;
  /** Null while the log is open. */
  ended_at: string | null;
  start_min: number;
  end_min: number | null;
  scene_text: string;
  recap: string;
  player_recap: string;
  status: RowStatus;
  dm_notes: string;
  title: string;
  paused: boolean;
  /** The number of the prep sheet this log plays. */
  prep_number: number | null;
}

export interface LogEntryRow {
  id: string;
  session_id: string;
  at_min: number;
  kind: LogKind;
  text: string;
  entity_id: string | null;
  minutes_taken: number;
  created_at: string;
  /** "defunct" is put away: still shown in the session's notes, with a way back. */
  status: RowStatus;
  feedback: 'too_easy' | 'about_right' | 'hard' | 'nearly_deadly' | null;
  encounter_id: string | null;
  /** The line's place in its log. */
  pos: number | null;
}

/** A prep sheet. */
export interface SessionPrepRow {
  id: string;
  number: number;
  title: string;
  premise: string;
  pacing_minutes: number;
  backup_names: string;
  notes: string;
  want_next: string;
  note_doc_id: string | null;
  /** YYYY-MM-DD in the real world. */
  play_date: string | null;
  links: { text: string; entityId: string }[];
  status: RowStatus;
}

/** A line on a prep sheet. */
export interface PrepItemRow {
  id: string;
  prep_id: string;
  kind: PrepKind;
  sort: number;
  title: string;
  body: string;
  scene_type: SceneType | null;
  /** Real minutes after play begins. */
  target_start: number | null;
  target_end: number | null;
  entity_id: string | null;
  location_id: string | null;
  discovery_id: string | null;
  description: string;
  secret_id: string | null;
  relationship_id: string | null;
  role: string;
  stats: string;
  tactics: string;
  done: boolean;
  done_at_min: number | null;
  played_session_id: string | null;
  archived: boolean;
  status: RowStatus;
}

export interface ReviewDecisionRow {
  id: string;
  session_id: string;
  item_key: string;
  decision: 'approved' | 'rejected' | 'flagged' | 'explained' | 'resolved';
  note: string;
  created_at: string;
  status: RowStatus;
}

export const sessionTables = {
  session: table<
    SessionRow,
    'scene_text' | 'recap' | 'player_recap' | 'status' | 'dm_notes' | 'title' | 'paused'
  >(
    `CREATE TABLE session (
      id TEXT PRIMARY KEY,
      number INTEGER NOT NULL,
      started_at TEXT NOT NULL,
      ended_at TEXT,
      start_min INTEGER NOT NULL,
      end_min INTEGER,
      scene_text TEXT NOT NULL DEFAULT '',
      recap TEXT NOT NULL DEFAULT '',
      player_recap TEXT NOT NULL DEFAULT '',
      status TEXT NOT NULL DEFAULT 'active',
      dm_notes TEXT NOT NULL DEFAULT '',
      title TEXT NOT NULL DEFAULT '',
      paused INTEGER NOT NULL DEFAULT 0,
      prep_number INTEGER
    );`,
    { boolean: ['paused'] },
  ),

  log_entry: table<LogEntryRow, 'text' | 'minutes_taken' | 'status'>(
    `CREATE TABLE log_entry (
      id TEXT PRIMARY KEY,
      session_id TEXT NOT NULL REFERENCES session ON DELETE CASCADE,
      at_min INTEGER NOT NULL,
      kind TEXT NOT NULL,
      text TEXT NOT NULL DEFAULT '',
      entity_id TEXT REFERENCES entity ON DELETE SET NULL,
      minutes_taken INTEGER NOT NULL DEFAULT 0,
      created_at TEXT NOT NULL,
      status TEXT NOT NULL DEFAULT 'active',
      feedback TEXT,
      encounter_id TEXT REFERENCES entity ON DELETE SET NULL,
      pos REAL
    );
    CREATE INDEX log_entry_session ON log_entry (session_id, at_min);
    CREATE INDEX log_entry_entity ON log_entry (entity_id);
    CREATE INDEX log_entry_encounter ON log_entry (encounter_id);`,
  ),

  session_prep: table<
    SessionPrepRow,
    | 'title'
    | 'premise'
    | 'pacing_minutes'
    | 'backup_names'
    | 'notes'
    | 'want_next'
    | 'links'
    | 'status'
  >(
    `CREATE TABLE session_prep (
      id TEXT PRIMARY KEY,
      number INTEGER NOT NULL,
      title TEXT NOT NULL DEFAULT '',
      premise TEXT NOT NULL DEFAULT '',
      pacing_minutes INTEGER NOT NULL DEFAULT 180,
      backup_names TEXT NOT NULL DEFAULT '',
      notes TEXT NOT NULL DEFAULT '',
      want_next TEXT NOT NULL DEFAULT '',
      note_doc_id TEXT,
      play_date TEXT,
      links TEXT NOT NULL DEFAULT '[]',
      status TEXT NOT NULL DEFAULT 'active'
    );`,
    { json: ['links'] },
  ),

  prep_item: table<
    PrepItemRow,
    'title' | 'body' | 'description' | 'role' | 'stats' | 'tactics' | 'done' | 'archived' | 'status'
  >(
    `CREATE TABLE prep_item (
      id TEXT PRIMARY KEY,
      prep_id TEXT NOT NULL REFERENCES session_prep ON DELETE CASCADE,
      kind TEXT NOT NULL,
      sort REAL NOT NULL,
      title TEXT NOT NULL DEFAULT '',
      body TEXT NOT NULL DEFAULT '',
      scene_type TEXT,
      target_start INTEGER,
      target_end INTEGER,
      entity_id TEXT REFERENCES entity ON DELETE SET NULL,
      location_id TEXT REFERENCES entity ON DELETE SET NULL,
      discovery_id TEXT,
      description TEXT NOT NULL DEFAULT '',
      secret_id TEXT REFERENCES secret ON DELETE SET NULL,
      relationship_id TEXT,
      role TEXT NOT NULL DEFAULT '',
      stats TEXT NOT NULL DEFAULT '',
      tactics TEXT NOT NULL DEFAULT '',
      done INTEGER NOT NULL DEFAULT 0,
      done_at_min INTEGER,
      played_session_id TEXT REFERENCES session ON DELETE SET NULL,
      archived INTEGER NOT NULL DEFAULT 0,
      status TEXT NOT NULL DEFAULT 'active'
    );
    CREATE INDEX prep_item_sheet ON prep_item (prep_id, kind, sort);
    CREATE INDEX prep_item_entity ON prep_item (entity_id);
    CREATE INDEX prep_item_location ON prep_item (location_id);
    CREATE INDEX prep_item_secret ON prep_item (secret_id);
    CREATE INDEX prep_item_session ON prep_item (played_session_id);`,
    { boolean: ['done', 'archived'] },
  ),

  review_decision: table<ReviewDecisionRow, 'note' | 'status'>(
    `CREATE TABLE review_decision (
      id TEXT PRIMARY KEY,
      session_id TEXT NOT NULL REFERENCES session ON DELETE CASCADE,
      item_key TEXT NOT NULL,
      decision TEXT NOT NULL,
      note TEXT NOT NULL DEFAULT '',
      created_at TEXT NOT NULL,
      status TEXT NOT NULL DEFAULT 'active'
    );
    CREATE INDEX review_decision_item ON review_decision (session_id, item_key);`,
  ),
};
