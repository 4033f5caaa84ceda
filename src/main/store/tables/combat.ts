import type { RowStatus } from '@shared/shell/schemas';
import { table } from './table';

/** So many of one creature in a planned encounter. */
export interface EncounterCreatureRow {
  id: string;
  encounter_id: string;
  entity_id: string;
  count: number;
  notes: string;
  sort: number;
  status: RowStatus;
}

/** A fight. */
export interface CombatRow {
  id: string;
  encounter_id: string;
  /** As stored; read it with the combat state's schema. */
  state: unknown;
  status: 'active' | 'ended' | 'defunct';
  created_at: string;
}

export const combatTables = {
  encounter_creature: table<EncounterCreatureRow, 'notes' | 'status'>(
    `CREATE TABLE encounter_creature (
      id TEXT PRIMARY KEY,
      encounter_id TEXT NOT NULL REFERENCES entity ON DELETE CASCADE,
      entity_id TEXT NOT NULL REFERENCES entity ON DELETE CASCADE,
      count INTEGER NOT NULL,
      notes TEXT NOT NULL DEFAULT '',
      sort REAL NOT NULL,
      status TEXT NOT NULL DEFAULT 'active'
    );
    CREATE INDEX encounter_creature_enc ON encounter_creature (encounter_id, sort);
    CREATE INDEX encounter_creature_entity ON encounter_creature (entity_id);`,
  ),

  combat: table<CombatRow, 'status'>(
    `CREATE TABLE combat (
      id TEXT PRIMARY KEY,
      encounter_id TEXT NOT NULL REFERENCES entity ON DELETE CASCADE,
      state TEXT NOT NULL,
      status TEXT NOT NULL DEFAULT 'active',
      created_at TEXT NOT NULL
    );
    CREATE INDEX combat_encounter ON combat (encounter_id);`,
    { json: ['state'] },
  ),
};
