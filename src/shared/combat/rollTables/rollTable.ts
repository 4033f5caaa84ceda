import type { EntityType } from '@shared/store/cardTypes';

/** The groups of the program's own tables, in the order in which they are listed. */
export const TABLE_GROUPS = [
  'People',
  'Places',
  'Adventure',
  'Treasure',
  'Travel and weather',
  'Random encounters',
  'Dungeons',
  'Odds and ends',
] as const;

/** A list of entries from which one is drawn. */
export interface RollTable {
  /** By it, entries of other tables name this one. Tables of the game master's own begin "own-". */
  id: string;
  name: string;
  group: string;
  /** The type of card that a result becomes on the board. */
  card?: EntityType;
  /** Texts with placeholders: "{2d6} goblins", "{red|blue}", "{weather}". */
  entries: string[];
  hint?: string;
  /** Never listed nor found by a search; other tables can roll on it. */
  hidden?: true;
  /** So many entries, the first ones, say that nothing happens. */
  quiet?: number;
  /** Details that are rolled with a result: key, label, entry. */
  traits?: [key: string, label: string, entry: string][];
  /** Label and table id: the entries of the chosen one are rolled. */
  tiers?: [label: string, tableId: string][];
  /** Label and table id: "{region}" is the chosen one. */
  regions?: [label: string, tableId: string][];
  /** The numbers of each entry, for a table that was typed with ranges. */
  ranged?: [from: number, to: number][];
  /** The die for these ranges. */
  die?: number;
}
