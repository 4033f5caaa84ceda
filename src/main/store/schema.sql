-- Version 6: 006-quicker-than-dexterity

CREATE TABLE ability (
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
CREATE INDEX ability_entity ON ability (entity_id, sort);

CREATE TABLE act (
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
CREATE INDEX act_chosen ON act (chosen_outcome_id);

CREATE TABLE act_entity (
  id TEXT PRIMARY KEY,
  act_id TEXT NOT NULL REFERENCES act ON DELETE CASCADE,
  entity_id TEXT NOT NULL REFERENCES entity ON DELETE CASCADE,
  status TEXT NOT NULL DEFAULT 'active'
);
CREATE INDEX act_entity_entity ON act_entity (entity_id);
CREATE INDEX act_entity_act ON act_entity (act_id);

CREATE TABLE act_outcome (
  id TEXT PRIMARY KEY,
  act_id TEXT NOT NULL REFERENCES act ON DELETE CASCADE,
  label TEXT NOT NULL,
  description TEXT NOT NULL DEFAULT '',
  is_default INTEGER NOT NULL DEFAULT 0,
  sort INTEGER NOT NULL,
  status TEXT NOT NULL DEFAULT 'active'
);
CREATE INDEX act_outcome_act ON act_outcome (act_id);

CREATE TABLE board (
  id TEXT PRIMARY KEY,
  name TEXT NOT NULL,
  storyline_id TEXT REFERENCES storyline ON DELETE CASCADE
);
CREATE INDEX board_storyline ON board (storyline_id);

CREATE TABLE board_item (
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
CREATE INDEX board_item_entity ON board_item (entity_id);

CREATE TABLE campaign_settings (
  key TEXT PRIMARY KEY,
  value TEXT NOT NULL
);

CREATE TABLE combat (
  id TEXT PRIMARY KEY,
  encounter_id TEXT NOT NULL REFERENCES entity ON DELETE CASCADE,
  state TEXT NOT NULL,
  status TEXT NOT NULL DEFAULT 'active',
  created_at TEXT NOT NULL
);
CREATE INDEX combat_encounter ON combat (encounter_id);

CREATE TABLE command (
  seq INTEGER PRIMARY KEY AUTOINCREMENT,
  id TEXT NOT NULL UNIQUE,
  at TEXT NOT NULL,
  label TEXT NOT NULL,
  state TEXT NOT NULL DEFAULT 'done',
  payload NOT NULL
);
CREATE INDEX command_state ON command (state, seq);

CREATE TABLE command_row (
  seq INTEGER NOT NULL,
  table_name TEXT NOT NULL,
  row_id TEXT NOT NULL,
  change TEXT NOT NULL,
  PRIMARY KEY (seq, table_name, row_id)
) WITHOUT ROWID;
CREATE INDEX command_row_row ON command_row (row_id, seq);

CREATE TABLE encounter_creature (
  id TEXT PRIMARY KEY,
  encounter_id TEXT NOT NULL REFERENCES entity ON DELETE CASCADE,
  entity_id TEXT NOT NULL REFERENCES entity ON DELETE CASCADE,
  count INTEGER NOT NULL,
  notes TEXT NOT NULL DEFAULT '',
  sort REAL NOT NULL,
  status TEXT NOT NULL DEFAULT 'active'
);
CREATE INDEX encounter_creature_enc ON encounter_creature (encounter_id, sort);
CREATE INDEX encounter_creature_entity ON encounter_creature (entity_id);

CREATE TABLE entity (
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
CREATE INDEX entity_parent ON entity (parent_id);

CREATE TABLE knowledge (
  id TEXT PRIMARY KEY,
  entity_id TEXT NOT NULL REFERENCES entity ON DELETE CASCADE,
  field TEXT NOT NULL,
  known_from_min INTEGER NOT NULL,
  status TEXT NOT NULL DEFAULT 'active'
, place TEXT, unlearnt_at TEXT);
CREATE INDEX knowledge_entity ON knowledge (entity_id, field);

CREATE TABLE log_entry (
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
, source TEXT);
CREATE INDEX log_entry_session ON log_entry (session_id, at_min);
CREATE INDEX log_entry_entity ON log_entry (entity_id);
CREATE INDEX log_entry_encounter ON log_entry (encounter_id);

CREATE TABLE map (
  id TEXT PRIMARY KEY,
  name TEXT NOT NULL,
  image_path TEXT NOT NULL,
  width INTEGER,
  height INTEGER,
  grid_size INTEGER,
  status TEXT NOT NULL DEFAULT 'active',
  width_km REAL,
  travel_kmh REAL NOT NULL DEFAULT 4.8,
  scale_len REAL,
  scale_unit TEXT,
  scale_key INTEGER NOT NULL DEFAULT 1,
  scale_key_x REAL,
  scale_key_y REAL,
  route_from TEXT,
  kind TEXT NOT NULL DEFAULT 'world',
  grid_cols INTEGER,
  grid_shown INTEGER NOT NULL DEFAULT 0,
  grid_hex INTEGER NOT NULL DEFAULT 0,
  source TEXT,
  prompt TEXT
);

CREATE TABLE note_doc (
  id TEXT PRIMARY KEY,
  title TEXT NOT NULL,
  kind TEXT NOT NULL,
  file TEXT NOT NULL,
  original_name TEXT NOT NULL,
  versions TEXT NOT NULL DEFAULT '[]',
  folder TEXT NOT NULL DEFAULT '',
  status TEXT NOT NULL DEFAULT 'active',
  created_at TEXT NOT NULL,
  updated_at TEXT NOT NULL
);

CREATE TABLE party_position (
  id TEXT PRIMARY KEY,
  map_id TEXT NOT NULL REFERENCES map ON DELETE CASCADE,
  x REAL NOT NULL,
  y REAL NOT NULL,
  location_id TEXT REFERENCES entity ON DELETE SET NULL,
  at_min INTEGER NOT NULL,
  session_id TEXT,
  created_at TEXT NOT NULL,
  status TEXT NOT NULL DEFAULT 'active',
  entity_id TEXT REFERENCES entity ON DELETE CASCADE,
  joined INTEGER NOT NULL DEFAULT 0,
  minutes INTEGER NOT NULL DEFAULT 0,
  log_id TEXT,
  trip_id TEXT REFERENCES travel_trip ON DELETE SET NULL,
  km REAL,
  path TEXT,
  arrived INTEGER NOT NULL DEFAULT 1
, rests TEXT);
CREATE INDEX party_position_order ON party_position (created_at, at_min);
CREATE INDEX party_position_map ON party_position (map_id);
CREATE INDEX party_position_location ON party_position (location_id);
CREATE INDEX party_position_entity ON party_position (entity_id);
CREATE INDEX party_position_trip ON party_position (trip_id);

CREATE TABLE prep_item (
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
CREATE INDEX prep_item_session ON prep_item (played_session_id);

CREATE TABLE region_shape (
  id TEXT PRIMARY KEY,
  map_id TEXT NOT NULL REFERENCES map ON DELETE CASCADE,
  location_id TEXT NOT NULL REFERENCES entity ON DELETE CASCADE,
  polygon TEXT NOT NULL,
  status TEXT NOT NULL DEFAULT 'active',
  label_map TEXT,
  label_board TEXT
);
CREATE INDEX region_shape_map ON region_shape (map_id);
CREATE INDEX region_shape_location ON region_shape (location_id);

CREATE TABLE relationship (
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
CREATE INDEX relationship_board ON relationship (board_id);

CREATE TABLE relationship_known (
  id TEXT PRIMARY KEY,
  relationship_id TEXT NOT NULL REFERENCES relationship ON DELETE CASCADE,
  known_from_min INTEGER NOT NULL,
  status TEXT NOT NULL DEFAULT 'active'
);
CREATE INDEX relationship_known_link ON relationship_known (relationship_id);

CREATE TABLE review_decision (
  id TEXT PRIMARY KEY,
  session_id TEXT NOT NULL REFERENCES session ON DELETE CASCADE,
  item_key TEXT NOT NULL,
  decision TEXT NOT NULL,
  note TEXT NOT NULL DEFAULT '',
  created_at TEXT NOT NULL,
  status TEXT NOT NULL DEFAULT 'active'
, outcome_id TEXT REFERENCES act_outcome ON DELETE SET NULL);
CREATE INDEX review_decision_item ON review_decision (session_id, item_key);
CREATE INDEX review_decision_outcome ON review_decision (outcome_id);

CREATE TABLE secret (
  id TEXT PRIMARY KEY,
  kind TEXT NOT NULL,
  text TEXT NOT NULL DEFAULT '',
  status TEXT NOT NULL DEFAULT 'active'
);

CREATE TABLE session (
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
  prep_id TEXT REFERENCES session_prep ON DELETE SET NULL);
CREATE INDEX session_prep_sheet ON session (prep_id);

CREATE TABLE session_prep (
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
);

CREATE TABLE sqlite_sequence(name,seq);

CREATE TABLE story_trigger (
  id TEXT PRIMARY KEY,
  source_act_id TEXT NOT NULL REFERENCES act ON DELETE CASCADE,
  outcome_id TEXT NOT NULL REFERENCES act_outcome ON DELETE CASCADE,
  target_storyline_id TEXT NOT NULL REFERENCES storyline ON DELETE CASCADE,
  effect_type TEXT NOT NULL,
  payload TEXT NOT NULL,
  note TEXT NOT NULL DEFAULT '',
  created_at TEXT NOT NULL,
  status TEXT NOT NULL DEFAULT 'active'
, acts TEXT);
CREATE INDEX story_trigger_source ON story_trigger (source_act_id);
CREATE INDEX story_trigger_outcome ON story_trigger (outcome_id);
CREATE INDEX story_trigger_target ON story_trigger (target_storyline_id);

CREATE TABLE storyline (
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
CREATE INDEX storyline_bbeg ON storyline (bbeg_entity_id);

CREATE TABLE storyline_entity (
  id TEXT PRIMARY KEY,
  storyline_id TEXT NOT NULL REFERENCES storyline ON DELETE CASCADE,
  entity_id TEXT NOT NULL REFERENCES entity ON DELETE CASCADE,
  status TEXT NOT NULL DEFAULT 'active'
);
CREATE INDEX storyline_entity_entity ON storyline_entity (entity_id);
CREATE INDEX storyline_entity_storyline ON storyline_entity (storyline_id);

CREATE TABLE style_example (
  id TEXT PRIMARY KEY,
  name TEXT NOT NULL,
  image_path TEXT NOT NULL,
  created_at TEXT NOT NULL,
  status TEXT NOT NULL DEFAULT 'active',
  folder TEXT NOT NULL DEFAULT 'Art',
  style_for TEXT NOT NULL DEFAULT '["battle"]',
  tags TEXT NOT NULL DEFAULT '{}'
);

CREATE TABLE travel_group (
  id TEXT PRIMARY KEY,
  map_id TEXT NOT NULL REFERENCES map ON DELETE CASCADE,
  name TEXT NOT NULL,
  created_at TEXT NOT NULL,
  status TEXT NOT NULL DEFAULT 'active',
  colour TEXT
);
CREATE INDEX travel_group_map ON travel_group (map_id);

CREATE TABLE travel_leg (
  id TEXT PRIMARY KEY,
  group_id TEXT NOT NULL REFERENCES travel_group ON DELETE CASCADE,
  map_id TEXT NOT NULL REFERENCES map ON DELETE CASCADE,
  trip_id TEXT REFERENCES travel_trip ON DELETE SET NULL,
  x REAL NOT NULL,
  y REAL NOT NULL,
  location_id TEXT REFERENCES entity ON DELETE SET NULL,
  at_min INTEGER NOT NULL,
  minutes INTEGER NOT NULL DEFAULT 0,
  km REAL,
  created_at TEXT NOT NULL,
  status TEXT NOT NULL DEFAULT 'active'
);
CREATE INDEX travel_leg_group ON travel_leg (group_id, created_at);
CREATE INDEX travel_leg_map ON travel_leg (map_id);
CREATE INDEX travel_leg_location ON travel_leg (location_id);
CREATE INDEX travel_leg_trip ON travel_leg (trip_id);

CREATE TABLE travel_trip (
  id TEXT PRIMARY KEY,
  group_id TEXT REFERENCES travel_group ON DELETE CASCADE,
  map_id TEXT NOT NULL REFERENCES map ON DELETE CASCADE,
  name TEXT NOT NULL,
  ended INTEGER NOT NULL DEFAULT 1,
  created_at TEXT NOT NULL,
  status TEXT NOT NULL DEFAULT 'active',
  hidden INTEGER NOT NULL DEFAULT 0
);
CREATE INDEX travel_trip_map ON travel_trip (map_id);
CREATE INDEX travel_trip_group ON travel_trip (group_id);
