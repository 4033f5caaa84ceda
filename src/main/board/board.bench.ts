import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import type { Campaign } from '@main/campaign';
import { buildExample } from '../../../tests/example/example';

/** Prints how long the board's questions and moves take, beside the bare SQL for the same rows. */
export async function benchBoard(): Promise<void> {
  const folder = mkdtempSync(join(tmpdir(), 'corvane-bench-'));
  const campaign = await buildExample(folder, 'large');
  try {
    measure(campaign);
  } finally {
    await campaign.close();
    rmSync(folder, { recursive: true, force: true });
  }
}

function measure(campaign: Campaign): void {
  const { db } = campaign;
  const boardId = campaign.globalBoard().id;
  const read = (...statements: string[]) => {
    const prepared = statements.map((sql) => db.prepare(sql));
    return () => {
      for (const statement of prepared) statement.all();
    };
  };
  const cards = "SELECT * FROM entity WHERE status IN ('active', 'resolved')";
  const links = "SELECT * FROM relationship WHERE status = 'active'";
  const items = `SELECT * FROM board_item WHERE board_id = '${boardId}'`;
  const marks = 'SELECT * FROM act_entity';
  const members = 'SELECT * FROM storyline_entity';
  const secrets = 'SELECT * FROM secret';
  const abilities = 'SELECT * FROM ability';

  const boardRows = read(cards, links, items, marks, members, secrets, 'SELECT * FROM act');
  compare('board:view after a change', () => campaign.boardView(boardId), boardRows, campaign);
  compare('board:view again', () => campaign.boardView(boardId), boardRows);

  const [place] = campaign.rows('entity', "type = 'LOCATION' LIMIT 1");
  const [person] = campaign.rows('entity', "type = 'NPC' LIMIT 1");
  const sheetRows = read('SELECT id, type, name, status FROM entity', links, secrets);
  compare('sheet:view of a person', () => campaign.sheet(person!.id), sheetRows, campaign);
  const guideRows = read(cards, links, secrets);
  compare('sheet:view of a place', () => campaign.sheet(place!.id), guideRows, campaign);

  const search = () => campaign.search({ query: 'lantern k' });
  compare('library:search after a change', search, read(cards, abilities, marks, members), campaign);
  compare('library:search, next letter', search, read(cards, abilities));
  const searchAll = () => campaign.search({ query: '' });
  compare('library:search of everything', searchAll, read(cards, abilities, marks, members));

  const moving = campaign.rows('board_item', 'board_id = ? LIMIT 500', boardId);
  let shift = 0;
  const update = db.prepare('UPDATE board_item SET x = ?, y = ? WHERE id = ?');
  compare(
    '500 moves',
    () => {
      shift += 1;
      campaign.moveItems(moving.map(({ id, x, y }) => ({ itemId: id, x: x + shift, y })));
    },
    db.transaction(() => {
      shift += 1;
      for (const { id, x, y } of moving) update.run(x + shift, y, id);
    }),
  );
}

/** `changing` makes the campaign forget its answers before every round. */
function compare(what: string, work: () => void, bare: () => void, changing?: Campaign): void {
  const [workMs, bareMs] = [work, bare].map((run) => {
    const times = Array.from({ length: 15 }, () => {
      if (changing) change(changing);
      const start = performance.now();
      run();
      return performance.now() - start;
    });
    return times.sort((a, b) => a - b)[7]!;
  }) as [number, number];
  const ratio = (workMs / bareMs).toFixed(1);
  console.log(`${what}: ${workMs.toFixed(1)} ms, ${ratio} × bare SQL (${bareMs.toFixed(1)} ms)`);
}

let changes = 0;

function change(campaign: Campaign): void {
  changes += 1;
  campaign.setSetting('art_style', `Ink ${changes}`, 'Changed the art style');
}
