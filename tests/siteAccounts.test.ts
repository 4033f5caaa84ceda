/** What an account of a web site reaches beyond its own folder, whatever its page asks for: nothing. */
import type { ChildProcess } from 'node:child_process';
import { once } from 'node:events';
import {
  appendFileSync,
  copyFileSync,
  mkdirSync,
  mkdtempSync,
  readdirSync,
  readFileSync,
  symlinkSync,
  writeFileSync,
} from 'node:fs';
import http from 'node:http';
import type { AddressInfo } from 'node:net';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { createCampaign } from '@main/shell/openCampaign';
import type { AiSettingsView } from '@shared/ai/requests';
import { AI_PROVIDERS } from '@shared/ai/services';
import type { AnswerEnvelope, Channel } from '@shared/basics/contract';
import type { JobView } from '@shared/jobs/job';
import { requests } from '@shared/requests';
import type { Asked } from '@shared/shell/questions';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { addCard } from './cards';
import { buildExample } from './example/example';
import { endCore, printed, startCore } from './program';
import { CoreLine } from './site/coreLine';
import { inputsWith } from './site/inputs';
import { removeHome } from './site/standIn';

const SECRET = 'The lamp was lit from inside';
const REFUSED = 'That file is not among yours. Choose it again';
const picture = path.join(import.meta.dirname, 'example', 'pictures', 'hound.webp');

const accounts = mkdtempSync(path.join(tmpdir(), 'corvane-accounts-'));
const mara = path.join(accounts, 'mara');
const ben = path.join(accounts, 'ben');
const site = path.join(accounts, 'site');
let core: ChildProcess;
let line: CoreLine;
/** Where the core serves its pages. */
let base: URL;
/** Things of Mara's that requests are about. */
let ids: string[];
/** Ways to what is Ben's: his campaign, and a picture. */
let ways: string[];
/** Those of them that a text could be taken for that tells of a campaign's own file. */
let textWays: string[];
/** All that the core says to her page. */
const heard: string[] = [];

beforeAll(async () => {
  for (const home of [mara, ben, site]) mkdirSync(home);
  const hers = await buildExample(mara, 'small');
  ids = [
    hers.rows('entity', "type = 'ENCOUNTER'"),
    hers.rows('entity', "type = 'NPC'"),
    hers.rows('map'),
    hers.rows('note_doc'),
    hers.rows('session'),
    hers.boards(),
  ].map(([first]) => first!.id);
  await hers.close();
  writeFileSync(path.join(mara, 'own.txt'), 'A word');

  const his = createCampaign(ben, 'Secret');
  addCard(his, { name: SECRET });
  await his.close();
  copyFileSync(picture, path.join(ben, 'map.webp'));
  appendFileSync(path.join(ben, 'map.webp'), SECRET);

  symlinkSync(ben, path.join(mara, 'out'));
  symlinkSync(ben, path.join(hers.folder, 'assets', 'out'));
  ways = ['Secret', 'map.webp'].flatMap((name) => [
    path.join(ben, name),
    `${mara}/../ben/${name}`,
    path.relative(process.cwd(), path.join(ben, name)),
    path.join(mara, 'out', name),
  ]);
  textWays = [path.join(ben, 'map.webp'), '../../../ben/map.webp', 'out/map.webp'];

  core = startCore(site, ['--no-window'], {
    PATH: `${path.join(import.meta.dirname, 'site', 'opened')}:${process.env.PATH}`,
    CV_FILES_IN: mara,
    CV_OPENED: path.join(site, 'opened.txt'),
    XDG_DATA_HOME: path.join(site, 'share'),
  });
  const address = await printed(core, /http:\/\/localhost:\S+/);
  const [, own = ''] = /url=(\S+)/.exec((await fetch(address)).headers.get('refresh')!) ?? [];
  base = new URL(own, address);
  line = new CoreLine(base, 'page', '', (name, value) => {
    heard.push(JSON.stringify(value));
    if (name === 'ask') void choose(value as Asked);
  });
  await ask('campaign:openRecent', { folder: hers.folder });
});
afterAll(async () => {
  line?.close();
  if (core) await endCore(core);
  await removeHome(accounts);
});

async function ask(name: string, input?: unknown): Promise<AnswerEnvelope> {
  const answer = await line.ask(name, input);
  heard.push(JSON.stringify(answer));
  return answer;
}

/** By the buttons of the dialogs that were asked for: what came of choosing what is Ben's. */
const chosen = new Map<string, unknown[]>();

async function choose({ id, about, question }: Asked): Promise<void> {
  const answer = (answer: unknown) => ask('window:answer', { id, answer });
  if (about === 'files' && !chosen.has(question.buttonLabel)) {
    const became: unknown[] = [];
    chosen.set(question.buttonLabel, became);
    for (const way of ways) {
      const shown = await fetch(new URL(`file-picture?path=${encodeURIComponent(way)}`, base));
      const choices = [
        await answer({ folder: mara, paths: [way] }),
        await answer({ folder: way, paths: [mara] }),
      ];
      became.push(shown.status, ...choices.map((choice) => !choice.ok && choice.error));
    }
  }
  await answer(null);
}

const filesIn = (folder: string) =>
  readdirSync(folder, { recursive: true, withFileTypes: true })
    .filter((entry) => entry.isFile())
    .map((entry) => path.join(entry.parentPath, entry.name))
    .map((file) => [file, readFileSync(file, 'latin1')] as const);

test('no request and no dialog reads, changes or takes what is another account’s', async () => {
  const before = filesIn(ben);
  const file = path.join(mara, 'own.txt');
  for (const [name, channel] of Object.entries(requests) as [string, Channel][]) {
    let own = { id: ids[0]!, file };
    for (const id of ids) {
      const [usual] = inputsWith('Any text', channel, { id, file });
      if (!usual) break;
      if (!(await ask(name, usual.input)).ok) continue;
      own = { id, file };
      break;
    }
    for (const way of new Set([...ways, ...textWays])) {
      for (const { input, isFilePath } of inputsWith(way, channel, own)) {
        if (!isFilePath && !textWays.includes(way)) continue;
        const answer = await ask(name, input);
        if (!isFilePath) continue;
        const refusal = { ok: false, error: expect.stringContaining(REFUSED) };
        expect(answer, `${name} ${JSON.stringify(input)}`).toEqual(refusal);
      }
    }
  }
  // A backup is opened as a copy beside its campaign, and here that would lie beside all of Mara's.
  const backup = path.join(mara, 'backups', '2026-01-31 18.05.09');
  for (const folder of [path.dirname(backup), backup]) {
    const made = { name: path.basename(folder), parent: path.dirname(folder) };
    expect(await ask('campaign:create', made)).toMatchObject({ ok: true });
  }
  await ask('campaign:close');
  expect(await ask('campaign:openRecent', { folder: backup })).toEqual({
    ok: false,
    error: REFUSED,
  });

  const jobs = (await ask('jobs:list')) as { value: JobView[] };
  for (const { id } of jobs.value) await ask('jobs:result', { id });

  expect(chosen.size).toBeGreaterThan(2);
  for (const [button, became] of chosen) {
    expect(became, button).toEqual(ways.flatMap(() => [404, REFUSED, REFUSED]));
  }
  expect(heard.filter((said) => said.includes(SECRET))).toEqual([]);
  expect(filesIn(ben)).toEqual(before);
  const taken = filesIn(mara).filter(([, content]) => content.includes(SECRET));
  expect(taken.map(([file]) => file)).toEqual([]);
  expect(readdirSync(accounts).sort()).toEqual(['ben', 'mara', 'site']);
});

test('no AI service is asked at an address that an account has typed', async () => {
  const asked: string[] = [];
  const inner = http.createServer((request, response) => {
    asked.push(request.url!);
    response.end(SECRET);
  });
  await once(inner.listen(0, '127.0.0.1'), 'listening');
  const baseUrl = `http://127.0.0.1:${(inner.address() as AddressInfo).port}/v1`;
  for (const { id: provider, kind } of AI_PROVIDERS) {
    for (const answer of [
      await ask('ai:test', { provider, model: 'any', baseUrl }),
      await ask('ai:models', { provider, baseUrl }),
      await ask('ai:choose', { kind, provider, model: 'any', baseUrl }),
    ]) {
      const error = expect.stringMatching(/^On a website .* can’t be asked at an address/);
      expect(answer, provider).toEqual({ ok: false, error });
    }
  }
  inner.close();
  expect(asked).toEqual([]);
  const settings = (await ask('ai:settings')) as { value: AiSettingsView };
  const offered = new Set(settings.value.providers.map(({ id }) => id));
  const isFixed = AI_PROVIDERS.filter(({ editableUrl }) => !editableUrl).map(({ id }) => id);
  expect(offered).toEqual(new Set(isFixed));
});
