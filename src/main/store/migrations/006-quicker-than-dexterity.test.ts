import { databaseBefore } from '@tests/migration';
import { expect, test } from 'vitest';

test('older copies of the rules’ creatures are as quick as the rules say, unless somebody changed them', () => {
  const { db, migrate } = databaseBefore(6);
  const add = db.prepare(
    "INSERT INTO entity (id, type, name, attributes, created_at) VALUES (?, 'MONSTER', ?, ?, '')",
  );
  const lich = { dex: 16, cr: '21' };
  const source = { key: 'srd-2024_lich' };
  const cards = {
    old: { source, statblock: lich },
    // Made quicker, and less dangerous: both count.
    changed: { source, statblock: { ...lich, dex: 20, cr: '1/2', initiative: '' } },
    typed: { source, statblock: { ...lich, initiative: '+4' } },
    onSheet: { source, statblock: lich, initiative: '+2' },
    slow: { source: { key: 'srd-2024_goblin-warrior' }, statblock: { dex: 15, cr: '1/4' } },
    mage: { source: { key: 'srd-2024_archmage' }, statblock: { dex: 14, cr: '12' } },
    item: { source },
  };
  for (const [id, attributes] of Object.entries(cards)) add.run(id, id, JSON.stringify(attributes));
  migrate();
  const now = db
    .prepare("SELECT id, attributes ->> '$.statblock.initiative' FROM entity ORDER BY rowid")
    .raw()
    .all();
  expect(Object.fromEntries(now as [string, string][])).toEqual({
    old: '+17',
    changed: '+9',
    typed: '+4',
    onSheet: null,
    slow: null,
    mage: '+7',
    item: null,
  });
});
