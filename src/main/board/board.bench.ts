import type { Campaign } from '@main/campaign';
import { openCampaign } from '@main/shell/openCampaign';
import { type Aim, benchCampaign, fastestMs, print, rounds } from '@tests/measure';
import { test } from 'vitest';

test("the board's questions and moves, beside the bare SQL for the same rows", async () => {
  const built = await benchCampaign();
  await built.close();
  const firstMs: number[] = [];
  for (let round = 0; round < rounds(5); round++) {
    const campaign = openCampaign(built.folder);
    const start = performance.now();
    campaign.boardView(campaign.globalBoard().id);
    firstMs.push(performance.now() - start);
    if (round === rounds(5) - 1) measure(campaign, Math.min(...firstMs));
    await campaign.close();
  }
});

test('answers after a rename among ten times as many cards', async () => {
  const campaign = await benchCampaign('huge');
  const boardId = campaign.globalBoard().id;
  const { id } = campaign.rows('entity', '1 LIMIT 1')[0]!;
  let names = 0;
  const rename = () => campaign.updateEntity(id, { name: `Name ${++names}` });
  const cards = campaign.db.prepare('SELECT * FROM entity');
  const plainMs = fastestMs(() => cards.all());
  const answers = {
    'board:view': () => campaign.boardView(boardId),
    'find:index': () => campaign.findIndex(),
    'library:search': () => campaign.search({ query: 'lantern k' }),
  };
  for (const [channel, answer] of Object.entries(answers)) {
    answer();
    const ms = fastestMs(answer, rename);
    print(`${channel} after a rename among 20,000 cards`, ms, plainMs, 'reading the cards', {
      times: 1,
    });
  }
});

function measure(campaign: Campaign, firstMs: number): void {
  const { db } = campaign;
  const boardId = campaign.globalBoard().id;
  const compare = (
    what: string,
    aim: Aim,
    work: () => unknown,
    bare: () => unknown,
    before?: () => void,
  ) => print(what, fastestMs(work, before), fastestMs(bare), 'the bare SQL', aim);
  const read = (...queries: string[]) => {
    const statements = queries.map((sql) => db.prepare(sql));
    return () => statements.map((statement) => statement.all());
  };
  let changes = 0;
  const change = () =>
    campaign.setSetting('art_style', `Ink ${++changes}`, 'Changed the art style');

  const cards = "SELECT * FROM entity WHERE status IN ('active', 'resolved')";
  const links = "SELECT * FROM relationship WHERE status = 'active'";
  const items = `SELECT * FROM board_item WHERE board_id = '${boardId}'`;
  const ties = ['SELECT * FROM storyline_entity', 'SELECT * FROM act_entity', 'SELECT * FROM act'];
  const secrets = 'SELECT * FROM secret';
  const abilities = 'SELECT * FROM ability';

  const board = () => campaign.boardView(boardId);
  const boardRows = read(cards, links, items, secrets, ...ties);
  print('board:view right after opening', firstMs, fastestMs(boardRows), 'the bare SQL', {
    times: 3,
    ms: 60,
  });
  compare('board:view after a change', { times: 0.5 }, board, boardRows, change);
  compare('board:view again', { ms: 2 }, board, boardRows);

  const [place, person] = ['LOCATION', 'NPC'].map(
    (type) => campaign.rows('entity', 'type = ? LIMIT 1', type)[0]!.id,
  ) as [string, string];
  const sheetRows = read(cards, links, secrets);
  compare(
    'sheet:view of a person',
    { times: 0.5 },
    () => campaign.sheet(person),
    sheetRows,
    change,
  );
  compare('sheet:view of a place', { times: 0.5 }, () => campaign.sheet(place), sheetRows, change);

  const search = (query: string) => () => campaign.search({ query });
  const searchRows = read(cards, abilities);
  compare('library:search after a change', { times: 1 }, search('lantern k'), searchRows, change);
  compare('library:search, the next letter', { times: 0.5 }, search('lantern ke'), searchRows);
  compare('library:search of everything', { times: 0.5 }, search(''), searchRows, change);

  const moving = campaign.rows('board_item', 'board_id = ? LIMIT 500', boardId);
  const update = db.prepare('UPDATE board_item SET x = ?, y = ? WHERE id = ?');
  let shift = 0;
  const move = () => {
    shift += 1;
    campaign.moveItems(moving.map(({ id, x, y }) => ({ itemId: id, x: x + shift, y })));
  };
  const bareMove = db.transaction(() => {
    shift += 1;
    for (const { id, x, y } of moving) update.run(x + shift, y, id);
  });
  compare('items:move of 500', { ms: 50 }, move, bareMove);
}
