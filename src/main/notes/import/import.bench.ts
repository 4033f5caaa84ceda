import { randomUUID } from 'node:crypto';
import { benchCampaign, fastestMs, print } from '@tests/measure';
import { test } from 'vitest';
import { buildDraft } from './buildDraft';
import { LookAlikes } from './lookAlikes';
import { readPartReply } from './partAnswer';

const SYLLABLES = 'mar el dun stan o ri kel va thorn wick ys bra'.split(' ');
const nameOf = (n: number): string =>
  [n, n * 7 + 3, n * 13 + 1, n * 29]
    .map((at) => SYLLABLES[at % SYLLABLES.length]! + (at % 5 ? '' : ' '))
    .join('');

test('1,500 proposals beside 2,000 cards, and 500 of them created', async () => {
  const campaign = await benchCampaign();
  const cards = campaign.importTargets();
  const sql = campaign.db.prepare('SELECT * FROM entity');
  const sqlMs = fastestMs(() => sql.all());
  const plain = 'the bare SQL of the cards';
  const compareMs = fastestMs(() => {
    const look = new LookAlikes(cards);
    for (let n = 0; n < 1500; n++) look.find(`${nameOf(n)} ${n}`, n % 2 ? 'NPC' : 'LOCATION');
  });
  print('comparing 1,500 proposals', compareMs, sqlMs, plain, { ms: 1000 });

  const proposed = Array.from({ length: 500 }, (_, n) => ({
    ref: `c${n}`,
    type: 'NPC',
    name: `${nameOf(n)} ${n} zzz`,
    summary: 'Sells ink.',
  }));
  const links = proposed.map(({ ref }, n) => ({ from: ref, to: `c${(n + 1) % 500}` }));
  const reply = readPartReply(JSON.stringify({ cards: proposed, links }));
  const answers = [{ file: 'a.txt', locator: 'paragraph 1', ...reply }];
  const meta = { title: 'a.txt', createdAt: '', source: '', files: [], unread: [] };
  const start = performance.now();
  const draft = buildDraft(answers, new LookAlikes(cards), { ...meta, id: randomUUID() });
  await campaign.saveImportDraft(draft);
  await campaign.commitImport(draft.id);
  const createMs = performance.now() - start;
  print('creating 500 cards with their links', createMs, sqlMs, plain, { ms: 2000 });
});
