import { expect, test } from 'vitest';
import { toLines } from './lines';
import { nameMender } from './scannedNames';

const LISTED = `Harp of Red Thread, Plate of Knots, Judge of Salt, Grave Knife, Moa Joily,
Tin Nightingale, Bell Warden, Candle Witch, Ferry Ghoul, Thorned Aegis`.split(/,\s/);
const PRINTED = `Hare or Rep THREAD, Pirate or Knots, JUDGE OF SALT, GRavE KNIFE, MoaT JELLY,
TiN NIGHTINGALE, BeLL WARDEN, CANDLe WITCH, FERRy GHOUL, THORNeD AEGIS, Rurn Cosy`.split(/,\s/);

test('names in small capitals are those of the table of contents, or of the texts', () => {
  const contents = LISTED.map((name, at) => `[g12] [f0] ${name} ... ${at + 3}`);
  const told = '[f0] Everyone in the village fears the moat jelly, and no pirate turns there.';
  const pages = [
    { text: ['[p2] # Contents', ...contents].join('\n') },
    { text: ['[p3]', ...PRINTED.flatMap((name) => [`### ${name}`, told])].join('\n') },
  ];
  const lines = toLines(pages.map((page) => ({ locator: '', ...page })));
  const nameOf = nameMender(lines);
  const names = lines
    .filter(({ heading, page }) => heading && page === 3)
    .map((line) => nameOf(line));
  expect(names.slice(0, 5)).toEqual([...LISTED.slice(0, 4), 'Moat Jelly']);
  expect(names.at(-1)).toMatch(/\?$/);
});

test('a word that the recogniser was not sure of is right where the text has it, and else doubted', () => {
  const text = `[g12] [f0] The chaff wisp explodes.

[g20] ## [u]Chaff Wisp

[g20] ## Tidal Oath

[g20] ## [u]Corrin Nail`;
  const lines = toLines([{ locator: '', text }]);
  const nameOf = nameMender(lines);
  const names = lines.filter(({ heading }) => heading).map((line) => nameOf(line));
  expect(names).toEqual(['Chaff Wisp', 'Tidal Oath', 'Corrin Nail?']);
});
