import { builtInTables } from './builtInTables';
import type { RollTable } from './rollTable';

/** A table of the game master's own hides the program's one of the same id. */
export function findTable(id: string, own: readonly RollTable[] = []): RollTable | undefined {
  return own.find((table) => table.id === id) ?? builtInTables().get(id);
}
