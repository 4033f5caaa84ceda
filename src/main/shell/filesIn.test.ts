import { mkdirSync, symlinkSync, writeFileSync } from 'node:fs';
import { join, relative } from 'node:path';
import { testFolder } from '@tests/campaign';
import { expect, test } from 'vitest';
import { onlyIn } from './filesIn';

test('an account has what lies in its folder, and what links in there lead to only where that is its own', () => {
  const all = testFolder();
  const mine = join(all, 'mara');
  for (const name of ['mara', 'marabel', 'mara/notes']) mkdirSync(join(all, name));
  writeFileSync(join(mine, 'notes/one.txt'), '');
  symlinkSync(join(mine, 'notes'), join(mine, 'own'));
  symlinkSync(all, join(mine, 'out'));
  symlinkSync(join(all, 'marabel/new.txt'), join(mine, 'unwritten.txt'));
  symlinkSync(mine, join(all, 'mara by another name'));
  const lead = onlyIn(mine);

  for (const [path, real] of [
    ['', ''],
    ['notes/one.txt', 'notes/one.txt'],
    ['own/one.txt', 'notes/one.txt'],
    ['own/../notes/new/two.txt', 'notes/new/two.txt'],
    ['../mara by another name/notes', 'notes'],
  ] as const)
    expect(lead(`${mine}/${path}`), path).toBe(join(mine, real));
  for (const path of [
    all,
    '/',
    '/etc/passwd',
    `${mine}/../marabel`,
    `${mine}/../marabel/new.txt`,
    `${mine}/out`,
    `${mine}/out/marabel/new.txt`,
    `${mine}/unwritten.txt`,
    relative(process.cwd(), join(all, 'marabel')),
    'one.txt',
  ])
    expect(() => lead(path), path).toThrow('not among yours');
});
