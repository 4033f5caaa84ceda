import { expect, test } from 'vitest';
import { inUseWarning, sizeText, storedFileName, usedBy } from './storageWords';

const users = (...names: string[]) => names.map((name) => ({ name, inHistory: false }));
const ID = '0f8fad5b-d9cb-469f-a165-70867728950e';

test.each([
  { path: `pictures/${ID}.png`, users: users('Mira', 'Vessary'), name: 'Mira' },
  { path: `tokens/${ID}-44611f13.png`, users: users('Mira'), name: 'Token of Mira' },
  { path: `pictures/${ID}.png`, users: [], name: `${ID}.png` },
  { path: `notes/${ID}`, users: users('Mira'), name: ID },
  { path: 'pictures/Mira_2.webp', users: users('Dunstan'), name: 'Mira_2.webp' },
])('$path, used by $users, is called $name', ({ name, ...file }) =>
  expect(storedFileName(file)).toBe(name),
);

test.each([
  { by: [], says: 'Not used', warns: '' },
  { by: users('Mira'), says: 'Used by Mira', warns: 'In use by Mira.' },
  {
    by: [...users('Mira'), { name: 'Pell', inHistory: true }],
    says: 'Used by Mira and Pell (in History)',
    warns: 'In use by Mira and Pell.',
  },
  {
    by: users('Mira', 'Pell', 'Thax', 'Marr', 'Orrun'),
    says: 'Used by Mira, Pell, Thax and 2 more',
    warns: 'In use by Mira, Pell, Thax and 2 more.',
  },
])('$says', ({ by, says, warns }) => {
  expect(usedBy(by)).toBe(says);
  expect(inUseWarning([{ users: by }, { users: [] }])).toBe(warns);
});

test.each([
  [0, '0 kB'],
  [512, '0.512 kB'],
  [999_999, '1,000 kB'],
  [1_400_000, '1.4 MB'],
  [3_210_000_000_000, '3,210 GB'],
])('%i bytes are %s', (bytes, text) => expect(sizeText(bytes)).toBe(text));
