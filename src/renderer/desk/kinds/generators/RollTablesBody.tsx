import { late } from '@renderer/kit/late';

/** The words of all tables come with it, so a desk without this window never reads them. */
const RollTablesWindow = late(
  async () => (await import('@renderer/combat/rollTables/GeneratorsScreen')).RollTablesWindow,
);

export function RollTablesBody() {
  return <RollTablesWindow />;
}
