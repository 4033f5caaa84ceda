import { textSpellRules } from '@shared/combat/fight/spellRules';
import { expect, test } from 'vitest';
import { parseSpellRules, spellRulesPrompt } from './spellRules';

const TEXT = 'Level 2. Action. Dexterity save. 2d6 acid damage, half as much damage. 1 minute.';

test.each([
  [
    { damage: ['Fire', 'COLD'], maxSize: 'huge' },
    { damage: ['fire', 'cold'], maxSize: 'Huge' },
  ],
  [{ damage: Array(14).fill('fire'), level: '3' }, {}],
  [
    { save: 'Wisdom', conditions: ['frightened'] },
    { save: 'WIS', conditions: ['Frightened'] },
  ],
  [
    { save: '', rounds: null },
    { save: '', rounds: null },
  ],
  [{ rounds: 2.5, time: 'soon', heal: null }, {}],
])('a service that says %j changes %j of what the text tells', (said, changed) => {
  expect(parseSpellRules(JSON.stringify(said), TEXT)).toEqual({
    ...textSpellRules(TEXT),
    ...changed,
  });
});

test('a spell without a text is asked for by its name', () => {
  expect(spellRulesPrompt('Ash Veil', '')).toMatch(/^Spell: Ash Veil\n.*\(nothing written\)$/);
});
