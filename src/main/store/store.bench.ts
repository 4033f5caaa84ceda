import { execFileSync } from 'node:child_process';
import { randomUUID } from 'node:crypto';
import { mkdirSync, statSync, writeFileSync } from 'node:fs';
import { stat } from 'node:fs/promises';
import { join } from 'node:path';
import type { Campaign } from '@main/campaign';
import { openCampaign } from '@main/shell/openCampaign';
import { benchCampaign, fastestMs, print, printCount, rounds } from '@tests/measure';
import { buildForNode } from '@tests/ownProcess';
import { onTestFinished, test } from 'vitest';

test('undo, the step log and opening', async () => {
  const built = await benchCampaign();
  const { folder } = built;
  await built.close();
  await opening(folder);
  const campaign = openCampaign(folder);
  onTestFinished(() => campaign.close());
  undoOfManyRows(campaign);
  steps(campaign);
  info(campaign);
  longTexts(campaign);
  await storedFiles(campaign);
  untouchedThings(campaign); // deletes most steps, so it comes last
});

function undoOfManyRows(campaign: Campaign): void {
  const ids = Array.from({ length: 5000 }, () => randomUUID());
  campaign.log.run('Added secrets', (write) => {
    for (const id of ids) write.insert('secret', { id, kind: 'secret', text: 'Old' });
  });
  campaign.log.run('Rewrote secrets', (write) => {
    for (const id of ids) write.update('secret', id, { text: 'New', status: 'defunct' });
  });
  const update = campaign.db.prepare('UPDATE secret SET text = ?, status = ? WHERE id = ?');
  let round = 0;
  const plain = campaign.db.transaction(() => {
    const [text, status] = ++round % 2 ? ['Old', 'active'] : ['New', 'defunct'];
    for (const id of ids) update.run(text, status, id);
  });
  const undo = () => {
    campaign.log.undo();
  };
  const [undoMs, plainMs] = [fastestMs(undo, () => campaign.log.redo()), fastestMs(plain)];
  print('undo of 5,000 rows', undoMs, plainMs, 'the plain updates', { times: 2 });
}

function steps(campaign: Campaign): void {
  const card = campaign.rows('entity', '1 LIMIT 1')[0]!;
  let name = 0;
  const rename = () =>
    campaign.log.run('Renamed', (write) => {
      write.update('entity', card.id, { name: `Name ${++name}` });
    });
  const update = campaign.db.prepare('UPDATE entity SET name = ? WHERE id = ?');
  const stepMs = fastestMs(rename);
  const updateMs = fastestMs(() => update.run(`Name ${++name}`, card.id));
  print('a step', stepMs, updateMs, 'its plain update', { times: 5 });
  campaign.db.pragma('synchronous = NORMAL');
  print('a step that outlives a power cut', stepMs, fastestMs(rename), 'one that may not', {
    ms: 5,
  });
  campaign.db.pragma('synchronous = FULL');
}

/** The same questions after many steps and after few. */
function untouchedThings(campaign: Campaign): void {
  const discard = () => {
    const id = randomUUID();
    campaign.log.run('Added', (write) => write.insert('secret', { id, kind: 'secret' }));
    return () => campaign.discardIfBlank(id);
  };
  const last = () => campaign.history().removedOrder;
  const measure = () => {
    let next = discard();
    return [
      fastestMs(
        () => next(),
        () => {
          next = discard();
        },
      ),
      fastestMs(last, () => campaign.setSetting('art_style', randomUUID(), '')),
    ] as const;
  };
  const many = measure();
  campaign.db.exec(
    `DELETE FROM command_row WHERE seq <= (SELECT max(seq) - 200 FROM command);
     DELETE FROM command WHERE seq <= (SELECT max(seq) - 200 FROM command)`,
  );
  const few = measure();
  print('discarding a blank thing after 38,000 steps', many[0], few[0], 'after 200', {
    times: 1.5,
  });
  print('History after 38,000 steps', many[1], few[1], 'after 200', { times: 1.5 });
}

function info(campaign: Campaign): void {
  const change = () => campaign.setSetting('art_style', randomUUID(), '');
  const cold = fastestMs(() => campaign.info(), change);
  print(
    'info, unchanged',
    fastestMs(() => campaign.info()),
    cold,
    'info after a change',
    { times: 0.5 },
  );
}

function longTexts(campaign: Campaign): void {
  const state = Array.from({ length: 400 }, (_, hp) => ({
    id: randomUUID(),
    hp,
    name: randomUUID(),
  }));
  const size = () => {
    const [pages, free, pageBytes] = ['page_count', 'freelist_count', 'page_size'].map((name) =>
      Number(campaign.db.pragma(name, { simple: true })),
    ) as [number, number, number];
    return ((pages - free) * pageBytes) / 1e6;
  };
  const before = size();
  for (let click = 0; click < 800; click++) {
    state[click % 400]!.hp = click;
    campaign.setSetting('fight', state, `Click ${click}`);
  }
  const written = (800 * JSON.stringify(state).length) / 1e6;
  const grownBy = Number((size() - before).toFixed(1));
  printCount(`800 changes of a long value, ${written.toFixed(0)} MB written`, grownBy, 'MB', 1);
}

/** The cards of the campaign have pictures, and as many again belong to nobody. */
async function storedFiles(campaign: Campaign): Promise<void> {
  const pictures = join(campaign.folder, 'assets', 'pictures');
  mkdirSync(pictures, { recursive: true });
  const names = Array.from({ length: 5000 }, () => `${randomUUID()}.png`);
  for (const name of names) writeFileSync(join(pictures, name), '');
  campaign.log.run('Gave pictures', (write) => {
    for (const [at, { id, attributes }] of campaign.rows('entity').entries()) {
      const picture = `pictures/${names[at]}`;
      write.update('entity', id, { attributes: { ...attributes, picture } });
    }
  });
  const measure = async (work: () => Promise<unknown>) => {
    const start = performance.now();
    await work();
    return performance.now() - start;
  };
  const sizes = () => Promise.all(names.map((name) => stat(join(pictures, name))));
  const plainMs = Math.min(await measure(sizes), await measure(sizes), await measure(sizes));
  const list = () => campaign.storedFiles();
  const ms = Math.min(await measure(list), await measure(list), await measure(list));
  print('5,000 stored files with who uses them', ms, plainMs, 'their sizes alone', { times: 2 });

  for (let backup = 0; backup < 3; backup++) await campaign.backup();
  const room = () => campaign.sizes();
  const firstMs = await measure(room);
  const againMs = Math.min(await measure(room), await measure(room));
  print('the room that all takes, with 3 backups', againMs, firstMs, 'the first time', { ms: 300 });
}

/** In processes of their own: a core that has opened a campaign before is quicker at the next. */
async function opening(folder: string): Promise<void> {
  const { file, remove } = await buildForNode('openingTime');
  const takes = (what: 'campaign' | 'file') =>
    Number(execFileSync(process.execPath, [file, folder, what], { encoding: 'utf8' }));
  const times = Array.from(
    { length: rounds(7) },
    () => [takes('campaign'), takes('file')] as const,
  );
  remove();
  const megabytes = statSync(join(folder, 'campaign.db')).size / 1e6;
  print(
    `opening a campaign of ${megabytes.toFixed(0)} MB`,
    Math.min(...times.map(([campaignMs]) => campaignMs)),
    Math.min(...times.map(([, fileMs]) => fileMs)),
    "SQLite's own check of the file",
    { ms: 300 },
  );
}
