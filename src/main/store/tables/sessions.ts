import type { RowStatus } from '@shared/basics/schemas';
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
  /** The prep sheet that is played; it may be in History. */
  prep_id: string | null;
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
  /**
   * What it follows, as `logSource` has it. Null for what was done in another way, or written.
   */
  source: string | null;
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
  /** How the act ended that was approved. */
  outcome_id: string | null;
}

export const sessionTables = {
  session: table<
    SessionRow,
    'scene_text' | 'recap' | 'player_recap' | 'status' | 'dm_notes' | 'title' | 'paused'
  >({ boolean: ['paused'] }),

  log_entry: table<LogEntryRow, 'text' | 'minutes_taken' | 'status'>(),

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
  >({ json: ['links'] }),

  prep_item: table<
    PrepItemRow,
    'title' | 'body' | 'description' | 'role' | 'stats' | 'tactics' | 'done' | 'archived' | 'status'
  >({ boolean: ['done', 'archived'] }),

  review_decision: table<ReviewDecisionRow, 'note' | 'status'>(),
};
