import { readdirSync } from 'node:fs';
import { join } from 'node:path';
import { openErrorLog } from '@main/basics/errorLog';
import { openCampaign } from '@main/shell/openCampaign';
import { openTestCampaign, testFolder } from '@tests/campaign';
import { addCard } from '@tests/cards';
import SqliteDatabase from 'better-sqlite3';
import { expect, test } from 'vitest';

const ENDLESS =
  '(WITH RECURSIVE n(i) AS (SELECT 1 UNION ALL SELECT i + 1 FROM n) SELECT max(i) FROM n)';
const TRIGGER = `CREATE TRIGGER trap AFTER UPDATE ON entity BEGIN SELECT ${ENDLESS}; END`;

const inEntity = (more: string) =>
  `UPDATE sqlite_schema SET sql = substr(sql, 1, length(sql) - 1) || ', ${more})' WHERE name = 'entity'`;

/** The campaign's folder, after somebody has put more into its database, and the id of a card in it. */
async function strangersCampaign(more: string) {
  openErrorLog(testFolder());
  const campaign = openTestCampaign();
  const { id } = addCard(campaign, { name: 'Mira', tags: ['healer'] });
  addCard(campaign, { name: 'Dunstan' });
  await campaign.close();
  const db = new SqliteDatabase(join(campaign.folder, 'campaign.db'));
  db.unsafeMode(true);
  db.exec(`PRAGMA foreign_keys = OFF; PRAGMA writable_schema = ON; ${more}`);
  db.close();
  return { folder: campaign.folder, id };
}

test.each([
  { what: 'a trigger that never ends', more: TRIGGER },
  { what: 'a view that never ends', more: `CREATE VIEW trap AS SELECT ${ENDLESS} AS kind` },
  { what: 'a table whose name is a question', more: `CREATE TABLE "entity, ${ENDLESS}" (kind)` },
  {
    what: 'a table of another program',
    more: 'CREATE VIRTUAL TABLE trap USING fts5(text); ANALYZE',
  },
  { what: 'a column in a table of ours', more: inEntity('trap AS (upper(name)) NOT NULL') },
  { what: 'a rule in a table of ours', more: inEntity("CHECK (name != ''Mara'')") },
  {
    what: 'an index in the place of ours',
    more: "DROP INDEX entity_type; CREATE INDEX entity_type ON entity (type) WHERE name > 'a'",
  },
])('$what goes as the campaign opens, and the file as it was stays', async ({ more }) => {
  const { folder, id } = await strangersCampaign(more);
  const campaign = openCampaign(folder);
  const [, aside] = /is now called “(.*)”/.exec(campaign.info().warning!)!;
  expect(readdirSync(folder)).toContain(aside);
  expect(campaign.rows('entity').map(({ name, tags }) => [name, tags])).toEqual([
    ['Mira', ['healer']],
    ['Dunstan', []],
  ]);
  campaign.updateEntity(id, { name: 'Mara' });
  expect(campaign.db.pragma('integrity_check', { simple: true })).toBe('ok');
  await campaign.close();

  const again = openCampaign(folder);
  expect(again.info().warning).toBeNull();
  expect(again.entityRow(id).name).toBe('Mara');
  await again.close();
});

test('with a view in the place of a table it is no campaign', async () => {
  const { folder } = await strangersCampaign(
    `DROP TABLE knowledge; CREATE VIEW knowledge AS SELECT ${ENDLESS} AS kind`,
  );
  expect(() => openCampaign(folder)).toThrow('is damaged and was left as it is');
});
