import { mkdtempSync, readdirSync, readFileSync, statSync, writeFileSync } from 'node:fs';
import { copyFile, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { beforeEach, expect, test } from 'vitest';
import { replaceFile } from './replaceFile';

let folder: string;
beforeEach(() => {
  folder = mkdtempSync(join(tmpdir(), 'corvane-test-'));
});

test('a written file replaces the old one and leaves nothing beside it', async () => {
  const file = join(folder, 'notes.txt');
  await replaceFile(file, 'first');
  await replaceFile(file, (temporary) => writeFile(temporary, 'second'));
  expect(readFileSync(file, 'utf8')).toBe('second');
  expect(readdirSync(folder)).toEqual(['notes.txt']);
});

test('a copy of a read-only file can be written to again', async () => {
  const [source, copy] = [join(folder, 'source.txt'), join(folder, 'copy.txt')];
  writeFileSync(source, 'every word', { mode: 0o444 });
  await replaceFile(copy, (temporary) => copyFile(source, temporary));
  expect(statSync(copy).mode & 0o200).toBe(0o200);
});

test.each([
  { code: 'ENOSPC', sentence: 'The disk is full, so notes.txt was not saved.' },
  { code: 'EACCES', sentence: 'notes.txt was not saved: Corvane may not write in FOLDER.' },
  { code: 'EIO', sentence: 'notes.txt was not saved: EIO' },
])('$code halfway keeps the old file whole', async ({ code, sentence }) => {
  const file = join(folder, 'notes.txt');
  writeFileSync(file, 'every word');
  const halfway = async (temporary: string) => {
    await writeFile(temporary, 'every');
    throw Object.assign(new Error(code), { code });
  };
  await expect(replaceFile(file, halfway)).rejects.toThrow(sentence.replace('FOLDER', folder));
  expect(readFileSync(file, 'utf8')).toBe('every word');
  expect(readdirSync(folder)).toEqual(['notes.txt']);
});
