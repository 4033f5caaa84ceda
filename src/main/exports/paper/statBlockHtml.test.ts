import { srdMonsters } from '@main/rulebooks/srdTables';
import { expect, test } from 'vitest';
import { statAbilities } from './statBlockHtml';

test('no creature of the rules is printed with asterisks: what they set off is bold', () => {
  const printed = srdMonsters().map(({ name, statblock, actions }) => {
    const abilities = actions.map(({ name, kind, desc }) => ({ name, kind, description: desc }));
    return { name, html: statAbilities(statblock, abilities) };
  });
  expect(printed.filter(({ html }) => html.includes('*'))).toEqual([]);
  const lich = printed.find(({ name }) => name === 'Lich')!;
  expect(lich.html).toContain('<b>At will:</b>');
});
