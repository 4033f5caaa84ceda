import { execFileSync } from 'node:child_process';
import { createHash } from 'node:crypto';
import { existsSync, mkdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { testFolder } from '@tests/campaign';
import { beforeEach, expect, test } from 'vitest';
import { Updater } from './updater';

let program: string;
let folder: string;
let packed: Buffer;
let ready: string[];

function write(root: string, files: Record<string, string>) {
  for (const [name, content] of Object.entries(files)) {
    mkdirSync(dirname(join(root, name)), { recursive: true });
    writeFileSync(join(root, name), content);
  }
}

beforeEach(() => {
  [program, folder] = [testFolder(), testFolder()];
  write(program, { 'package.json': '1.2.0', 'src/old.ts': '', 'node_modules/zod/x': 'kept' });
  const source = testFolder();
  write(source, { 'package/package.json': '1.10.0', 'package/src/new.ts': '' });
  execFileSync('tar', ['-czf', join(source, 'new.tgz'), '-C', source, 'package']);
  packed = readFileSync(join(source, 'new.tgz'));
  ready = [];
});

/** An updater whose web holds the feed, and the new program beside it. */
function updater(latest: object = {}, movedTo = '') {
  const sha256 = createHash('sha256').update(packed).digest('hex');
  const feed = JSON.stringify({ version: '1.10.0', file: 'corvane-1.10.0.tgz', sha256, ...latest });
  const web: Record<string, string | Uint8Array<ArrayBuffer>> = {
    'https://corvane.example/updates/1/latest.json': feed,
    'https://corvane.example/updates/1/corvane-1.10.0.tgz': new Uint8Array(packed),
  };
  return new Updater({
    version: '1.2.0',
    program,
    folder,
    onReady: (version) => ready.push(version),
    fetch: async (address) => {
      const found = web[String(address)];
      const response = new Response(found, { status: found ? 200 : 404 });
      return Object.defineProperty(response, 'url', { value: movedTo || String(address) });
    },
  });
}

test('a new version waits until Corvane ends, and then takes the place of the old one', async () => {
  const updates = updater();
  await updates.check('https://corvane.example');
  expect(ready).toEqual(['1.10.0']);
  expect(readFileSync(join(program, 'package.json'), 'utf8')).toBe('1.2.0');

  await updates.install();
  expect(readFileSync(join(program, 'package.json'), 'utf8')).toBe('1.10.0');
  const there = ['src/new.ts', 'src/old.ts', 'node_modules/zod/x', '.update'];
  expect(there.map((name) => existsSync(join(program, name)))).toEqual([true, false, true, false]);
});

test.each([
  { what: 'an address without https', site: 'http://corvane.example', fails: /over https/ },
  { what: 'a way that leaves https', movedTo: 'http://elsewhere.example/', fails: /over https/ },
  { what: 'another digest', latest: { sha256: '0'.repeat(64) }, fails: /not the one/ },
  { what: 'a file that is not there', latest: { file: 'gone.tgz' }, fails: /answered 404/ },
  { what: 'the version that runs', latest: { version: '1.2.0' }, fails: null },
  { what: 'an older version', latest: { version: '1.1.9' }, fails: null },
])(
  '$what brings no update',
  async ({ site = 'https://corvane.example', movedTo, latest, fails }) => {
    const updates = updater(latest, movedTo);
    const failure = await updates.check(site).then(
      () => null,
      (error: Error) => error.message,
    );
    if (fails) expect(failure).toMatch(fails);
    else expect(failure).toBeNull();
    await updates.install();
    expect(ready).toEqual([]);
    expect(readFileSync(join(program, 'package.json'), 'utf8')).toBe('1.2.0');
  },
);

test('a file that was exchanged while it waited is not installed', async () => {
  const updates = updater();
  await updates.check('https://corvane.example');
  writeFileSync(join(folder, 'corvane.tgz'), 'something else');
  await expect(updates.install()).rejects.toThrow('not the one that was published');
  expect(readFileSync(join(program, 'package.json'), 'utf8')).toBe('1.2.0');
});

test('a checkout is left alone', async () => {
  mkdirSync(join(program, '.git'));
  await updater().check('https://corvane.example');
  expect(ready).toEqual([]);
  rmSync(join(program, '.git'), { recursive: true });
});
