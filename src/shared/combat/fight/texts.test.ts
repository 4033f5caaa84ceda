import { expect, test } from 'vitest';
import { legendaryCount, limitedUses, saveDcsIn, spellsIn } from './creatureTexts';
import { spellRulesFor, spellRulesSummary, textSpellRules } from './spellRules';
import { fromWords } from './spellWords';

test('what can be done only so often is read out of names and texts', () => {
  const uses = limitedUses([
    { name: 'Fire Breath (Recharge 5–6)', text: 'A 60-foot cone.' },
    { name: 'Cold Breath', text: 'A Dexterity saving throw.' },
    { name: 'Legendary Resistance (3/Day, or 4/Day in Lair)', text: '' },
    { name: 'Teleport (1/Day)', text: '' },
    { name: 'Spellcasting', text: '**At will:** Light\n**1/Day each:** Scrying, Fly (self only)' },
    { name: 'Other', text: '**1/Day each:** Scrying' },
  ]);
  expect(uses.map(({ key, max, recharge }) => [key, max, recharge])).toEqual([
    ['re:Fire Breath', 1, '5–6'],
    ['re:Cold Breath', 1, '5–6'],
    ['lr:Legendary Resistance', 3, ''],
    ['day:Teleport', 1, ''],
    ['day:Scrying', 1, ''],
    ['day:Fly', 1, ''],
  ]);
  expect(legendaryCount(['It can take three legendary actions.'], true)).toBe(3);
  expect([legendaryCount([], true), legendaryCount([], false)]).toEqual([3, 0]);
});

test.each([
  [
    'Spellcasting',
    'With Charisma (spell save DC 20, +12 to hit).\n**At will:** Light, Charm Monster (24 hours, one target)\n**2/Day each:** Fireball (level 5)',
    [
      { name: 'Light', dc: 20, attack: 12 },
      { name: 'Charm Monster', dc: 20, attack: 12 },
      { name: 'Fireball', useKey: 'day:Fireball', level: 5, dc: 20, attack: 12 },
    ],
  ],
  [
    'Divine Aid (2/Day)',
    'It casts Bless, Cure Wounds (level 2) or Sanctuary with the same ability.',
    [
      { name: 'Bless', useKey: 'day:Divine Aid' },
      { name: 'Cure Wounds', useKey: 'day:Divine Aid', level: 2 },
      { name: 'Sanctuary', useKey: 'day:Divine Aid' },
    ],
  ],
  ['Shape-Shift', 'It casts off its skin.', []],
])('the spells that %s gives: %s', (name, text, spells) => {
  expect(spellsIn({ name, text })).toEqual(spells);
});

test('the DCs of saving throws are told apart from those of checks', () => {
  const dragon =
    'Each creature makes a DC 19 Constitution saving throw. It casts Fear (spell save DC 14). To find it: a DC 22 Wisdom (Perception) check.';
  expect(saveDcsIn(dragon)).toEqual([14, 19]);
  expect(saveDcsIn('Dexterity Saving Throw: DC 15. Failure: it falls. escape DC 13')).toEqual([15]);
});

test.each([
  ['It has no effect on Undead or Constructs.', { notTypes: ['Construct', 'Undead'] }],
  ['A Humanoid you can see is Paralyzed.', { types: ['Humanoid'], conditions: ['Paralyzed'] }],
  ['Each Large or smaller creature is pushed 10 feet.', { maxSize: 'Large', sizeAll: false }],
  ["The target falls Prone. It isn't Blinded.", { conditions: ['Prone'] }],
  [
    'It is Incapacitated until the end of its next turn. Then it makes a second save or is Unconscious.',
    {
      conditions: ['Incapacitated', 'Unconscious'],
      maybe: ['Unconscious'],
      brief: ['Incapacitated'],
    },
  ],
  ['It is Blinded or it is Deafened, as you choose.', { maybe: ['Deafened'] }],
])('the words %j', (text, rules) => {
  expect(fromWords(text)).toMatchObject(rules);
});

test("a sheet's own spell is read from its text, and the game master's rules of it win", () => {
  const text =
    'Level 2 Illusion · Action · V, S · Concentration, up to 1 minute. Wisdom Saving Throw or 2d6 Psychic damage.';
  const rules = textSpellRules(text);
  expect(spellRulesSummary(rules)).toBe(
    'Level 2 · Action · Wisdom save · psychic damage · V, S · Concentration',
  );
  expect(rules.rounds).toBe(10);
  expect(spellRulesFor('constructor', text, {}, []).source).toBe('text');
  const own = { mindfog: { ...rules, save: 'INT' as const } };
  expect(spellRulesFor(' Mindfog ', text, own, [])).toMatchObject({
    source: 'yours',
    rules: { save: 'INT' },
  });
});
