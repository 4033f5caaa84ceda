import { readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { openErrorLog } from '@main/basics/errorLog';
import { testFolder } from '@tests/campaign';
import english from 'dictionary-en';
import { expect, test } from 'vitest';
import { binaryDictionary } from './binaryDictionary';
import { Spelling } from './spelling';

const text = (bytes: Uint8Array) => Buffer.from(bytes).toString('utf8');

/** Looks a word up the way a browser does, and answers the number of its group of flags. */
function lookUp(file: Buffer, word: string): number | null {
  const rest = Buffer.from(word);
  for (let at = file.readUInt32LE(12), depth = 0; ; depth++) {
    const kind = file[at]!;
    const letter = rest[depth] ?? 0;
    if (kind < 0x80) {
      const end = kind & 0x40 ? file.subarray(at + 2, file.indexOf(0, at + 2)) : Buffer.alloc(0);
      const isIt = end.equals(rest.subarray(depth));
      return isIt ? file.readUInt16BE(at) & 0x1fff : null;
    }
    if (kind >= 0xf0) {
      const count = kind & 0x0f;
      const letters = Array.from({ length: count }, (_, i) => file[at + 1 + i * 3]);
      const i = letters.indexOf(letter);
      if (i < 0) return null;
      at += 1 + count * 3 + file.readUInt16LE(at + 2 + i * 3);
    } else {
      const bytes = kind & 2 ? 4 : 2;
      const place = letter === 0 ? 0 : letter - file[at + 1]! + (kind & 1);
      const isInside =
        letter === 0 ? kind & 1 : place >= (kind & 1) && place < file[at + 2]! + (kind & 1);
      const where = isInside ? file.readUIntLE(at + 3 + place * bytes, bytes) : 0;
      if (where === 0) return null;
      at = bytes === 4 ? where : at + where;
    }
  }
}

test('every English word is found with its flags, and nothing else', () => {
  const dictionary = binaryDictionary(text(english.aff), text(english.dic));
  const [groupsAt, groupsEnd] = [dictionary.readUInt32LE(32), dictionary.readUInt32LE(36)];
  const groups = dictionary.subarray(groupsAt, groupsEnd).toString().split('\0');
  const lines = text(english.dic).trim().split('\n').slice(1);
  const wrong = lines.filter((line) => {
    const [word, flags] = line.split('/');
    const group = lookUp(dictionary, word!);
    return flags ? groups[group ?? 0] !== `AF ${flags}` : group !== 0;
  });
  expect(wrong).toEqual([]);
  const noWords = ['', 'teh', 'leap’', 'leapfrogge', 'zzz', 'Ω', 'abandonmentx'];
  expect(noWords.filter((word) => lookUp(dictionary, word) !== null)).toEqual([]);
});

test.runIf(process.platform === 'linux')(
  'a dictionary that could not be written, or only in part, is there after the next start',
  async () => {
    const profile = testFolder();
    openErrorLog(join(profile, 'logs'));
    const folder = join(profile, 'Dictionaries');
    const spelling = new Spelling(profile);
    writeFileSync(folder, 'in the way');
    await spelling.prepare();
    rmSync(folder);
    await spelling.prepare();
    const names = readdirSync(folder);
    rmSync(join(folder, names.at(-1)!));
    await spelling.prepare();
    expect(readdirSync(folder)).toEqual(names);
  },
);

test('card names join the words the game master has added', async () => {
  const profile = testFolder();
  const words = () => readFileSync(join(profile, 'Default', 'Custom Dictionary.txt'), 'utf8');
  const spelling = new Spelling(profile);
  spelling.setCardWords([{ name: 'Mother Oriel Thax' }, { name: 'Al-Zahîr of Gullhallow' }]);
  await spelling.save();
  // The number is the MD5 of the lines above; without it the browser throws the words away.
  expect(words()).toBe(
    'Gullhallow\nMother\nOriel\nThax\nZahîr\nchecksum_v1 = c73a81fb14e897af2514969f694f0e99',
  );

  const later = new Spelling(profile);
  later.setCardWords([{ name: 'Vessary' }]);
  await later.save();
  expect(words()).toMatch(/^Gullhallow\n.*Vessary\n/s);
});
