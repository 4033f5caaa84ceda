import { expect, test } from 'vitest';
import { formerNames, formerNamesKey } from './formerNames';

test.each([
  ['Tough', 'Thug'],
  [' tough ', 'Thug'],
  ['Arcanist’s Magic Aura', "Nystul's Magic Aura"],
  ['Feather Token (Swan Boat)', "Quaal's Feather Token"],
  ['Tough (Elite) Guard', ''],
  ['Ghoul', ''],
])('%j was once %j', (name, former) => {
  expect(formerNames(name)).toBe(former);
  expect(formerNamesKey(name)).toBe(former.toLowerCase());
});
