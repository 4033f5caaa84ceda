import type { RowStatus } from '@shared/basics/schemas';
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
  /** The acts that were planned when it fired; null while it hasn't. */
  acts: string[] | null;
}

/** A card tied to an act. */
export interface ActEntityRow {
  id: string;
  act_id: string;
  entity_id: string;
  status: RowStatus;
}

export const storyTables = {
  storyline: table<StorylineRow, 'is_major' | 'status' | 'removed'>({
    boolean: ['is_major', 'removed'],
  }),

  // A storyline's board goes with it: without one it would count as the global board.
  board: table<BoardRow>(),

  board_item: table<BoardItemRow, 'status' | 'hidden'>({ json: ['content'], boolean: ['hidden'] }),

  storyline_entity: table<StorylineEntityRow, 'status'>(),

  act: table<ActRow, 'summary' | 'status'>(),

  act_outcome: table<ActOutcomeRow, 'description' | 'is_default' | 'status'>({
    boolean: ['is_default'],
  }),

  story_trigger: table<StoryTriggerRow, 'note' | 'status'>({ json: ['payload', 'acts'] }),

  act_entity: table<ActEntityRow, 'status'>(),
};
