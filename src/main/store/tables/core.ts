import { table } from './table';

/** One setting of the campaign, under its name. */
export interface CampaignSettingsRow {
  key: string;
  value: unknown;
}

export const coreTables = {
  campaign_settings: table<CampaignSettingsRow>(
    `CREATE TABLE campaign_settings (
      key TEXT PRIMARY KEY,
      value TEXT NOT NULL
    );`,
    { json: ['value'] },
  ),
};

/**
 * The undo steps; `seq` is their order. `command_row` says which rows a step touched, so
 * that a question about a row's past needs no payload.
 */
export const LOG_TABLES = `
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
`;
