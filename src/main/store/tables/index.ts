import { cardTables } from './cards';
import { combatTables } from './combat';
import { coreTables } from './core';
import { noteTables } from './notes';
import { placeTables } from './places';
import { sessionTables } from './sessions';
import { storyTables } from './story';
import type { NewRowOf, RowOf, Table } from './table';

/** Every table whose rows undo brings back. */
export const tables = {
  ...cardTables,
  ...storyTables,
  ...sessionTables,
  ...combatTables,
  ...placeTables,
  ...noteTables,
  ...coreTables,
};

export type TableName = keyof typeof tables;
/** A row as the core reads it: `TableRows['entity']`. */
export type TableRows = { [Name in TableName]: RowOf<(typeof tables)[Name]> };
/** A row to insert. */
export type NewRows = { [Name in TableName]: NewRowOf<(typeof tables)[Name]> };

export function tableNamed(name: TableName): Table {
  return tables[name] as Table;
}

/** Settings are found by their name, everything else by id. */
export function keyOf(name: TableName): 'key' | 'id' {
  return name === 'campaign_settings' ? 'key' : 'id';
}
