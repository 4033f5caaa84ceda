import type { RollTable } from '@shared/combat/rollTables/rollTable';
import { expect, test } from 'vitest';
import { MY_TABLES, tableGroups } from './tableGroups';

const own: RollTable[] = [
  { id: 'own-1', name: 'Zoë’s debts', group: 'Your tables', entries: ['a crêpe, half eaten'] },
  { id: 'own-2', name: 'Nobody’s debts', group: 'Your tables', entries: ['a crumb'], hidden: true },
];

test.each(["zoe's DEBTS", ' Crepe, half '])(
  '“%s” finds a table by its name or an entry',
  (typed) => {
    expect(tableGroups(own, [], typed)).toEqual([{ name: MY_TABLES, tables: [own[0]] }]);
  },
);
