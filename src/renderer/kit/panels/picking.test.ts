import { expect, test } from 'vitest';
import { NOTHING_PICKED, pickRow } from './picking';

/** Clicks such as "b" and "Shift+d", one after the other, on a list of five rows. */
function pickedAfter(clicks: string): string {
  let picked = NOTHING_PICKED;
  for (const click of clicks.split(' ')) {
    const [row = '', ...keys] = click.split('+').reverse();
    picked = pickRow(picked, row, ['a', 'b', 'c', 'd', 'e'], {
      shiftKey: keys.includes('Shift'),
      ctrlKey: keys.includes('Ctrl'),
      metaKey: false,
    });
  }
  return [...picked.keys].sort().join('');
}

test.each([
  { clicks: 'b', picked: 'b' },
  { clicks: 'b b', picked: '' },
  { clicks: 'b Ctrl+d d', picked: 'd' },
  { clicks: 'b Ctrl+d Ctrl+b', picked: 'd' },
  { clicks: 'Shift+c', picked: 'c' },
  { clicks: 'd Shift+b', picked: 'bcd' },
  { clicks: 'c Shift+e Shift+a', picked: 'abc' },
  { clicks: 'a Ctrl+c Ctrl+Shift+d', picked: 'acd' },
])('$clicks selects "$picked"', ({ clicks, picked }) => {
  expect(pickedAfter(clicks)).toBe(picked);
});
