import { existsSync, readdirSync, readFileSync, writeFileSync } from 'node:fs';
import { delimiter, join } from 'node:path';
import { openPath } from '@main/basics/openPath';
import { trashItem } from '@main/basics/trashItem';
import { testFolder, useOwnTrash } from '@tests/campaign';
import { beforeEach, describe, expect, test, vi } from 'vitest';

let folder: string;
beforeEach(() => {
  folder = testFolder();
});

describe.runIf(process.platform === 'linux')('on Linux', () => {
  /** Puts a program of that name before the computer's own. */
  function install(name: string, script: string) {
    writeFileSync(join(folder, name), `#!/bin/sh\n${script}`, { mode: 0o755 });
    vi.stubEnv('PATH', `${folder}${delimiter}${process.env.PATH}`);
  }

  test('a file is opened by the program the desktop has for it, whatever its name', async () => {
    install('xdg-open', `printf %s "$1" > "${folder}/opened"`);
    const file = join(folder, "Mira's $(map) & co.txt");
    writeFileSync(file, '');
    expect(await openPath(file)).toBe('');
    expect(readFileSync(join(folder, 'opened'), 'utf8')).toBe(file);
  });

  test('an opened program may still complain when Corvane has ended', async () => {
    // Where they went to Corvane itself, the first one then would kill it, with all that is typed in it.
    install('xdg-open', 'test -f /dev/stderr');
    expect(await openPath(folder)).toBe('');
  });

  test('a failure gives its reason', async () => {
    install('xdg-open', 'echo "first line" >&2; echo "no program for maps" >&2; exit 3');
    expect(await openPath(folder)).toBe('no program for maps');
    expect(await openPath(join(folder, 'gone.png'))).toBe('gone.png is not there any more');
  });

  test('a trashed file can be taken back', async () => {
    const trashed = useOwnTrash();
    const file = join(folder, 'Old *.txt');
    writeFileSync(file, 'a word');
    writeFileSync(join(folder, 'Old but kept.txt'), '');
    await trashItem(file);
    expect(existsSync(file)).toBe(false);
    expect(readFileSync(join(trashed, readdirSync(trashed)[0]!), 'utf8')).toBe('a word');
    expect(existsSync(join(folder, 'Old but kept.txt'))).toBe(true);
    await expect(trashItem(file)).rejects.toThrow('Old *.txt is not there any more');
  });
});
