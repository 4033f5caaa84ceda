import { mkdirSync, symlinkSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { testFolder } from '@tests/campaign';
import { expect, test } from 'vitest';
import { leavesFolder } from './filesIn';

test('a page of a website names only files of its account', () => {
  const all = testFolder();
  const mine = join(all, 'mara');
  for (const name of [mine, join(all, 'marabel')]) mkdirSync(name);
  const notes = join(mine, 'notes.txt');
  writeFileSync(notes, '');
  symlinkSync(all, join(mine, 'out'));
  const leaves = (input: unknown) => leavesFolder('notes:import', input, mine);

  for (const own of [
    { paths: [notes] },
    { folder: mine, title: '/etc/passwd' },
    { folder: 'Act 1/2', path: 'pictures/mira.png' },
  ])
    expect(leaves(own), JSON.stringify(own)).toBe(false);
  for (const other of [
    { paths: [notes, '/etc/passwd'] },
    { pairs: [{ id: '1', path: `${mine}/../other.txt` }] },
    { folder: join(all, 'marabel') },
    { path: join(mine, 'out', 'marabel') },
  ])
    expect(leaves(other), JSON.stringify(other)).toBe(true);
  expect(leavesFolder('files:find', { folder: mine, typed: '..' }, mine)).toBe(true);
});
