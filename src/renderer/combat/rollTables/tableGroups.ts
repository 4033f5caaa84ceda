import { comparable } from '@shared/basics/nameRank';
import { builtInTables } from '@shared/combat/rollTables/builtInTables';
import { findTable } from '@shared/combat/rollTables/findTable';
import { type RollTable, TABLE_GROUPS } from '@shared/combat/rollTables/rollTable';

export const PINNED = 'Pinned tables';
export const MY_TABLES = 'My tables';

export interface TableGroup {
  name: string;
  tables: readonly RollTable[];
}

/** The tables as they are listed: pinned ones first, the game master's own last. */
export function tableGroups(
  own: readonly RollTable[],
  pins: readonly string[],
  search: string,
): TableGroup[] {
  const wanted = comparable(search.trim());
  const matches = ({ name, entries, hidden }: RollTable) =>
    !hidden && [name, ...entries].some((text) => comparable(text).includes(wanted));
  const groupOf = (table: RollTable) => (table.group === 'Your tables' ? MY_TABLES : table.group);
  const isListed = ({ id }: RollTable) => !pins.includes(id);
  const all = [...own.filter(isListed), ...builtInTables().values()];
  const more = new Set(own.map(groupOf).filter((name) => name !== MY_TABLES));
  const names = new Set<string>([...TABLE_GROUPS, ...more, MY_TABLES]);
  const pinned = pins.flatMap((id) => findTable(id, own) ?? []);
  return [
    { name: PINNED, tables: pinned },
    ...[...names].map((name) => ({ name, tables: all.filter((table) => groupOf(table) === name) })),
  ]
    .map(({ name, tables }) => ({ name, tables: tables.filter(matches) }))
    .filter(({ tables }) => tables.length > 0);
}
