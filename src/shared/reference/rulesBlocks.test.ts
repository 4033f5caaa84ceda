import { expect, test } from 'vitest';
import { plainRules } from './plainRules';
import { rulesBlocks } from './rulesBlocks';

test.each([
  [
    '**Attacks.** Bold **words** too',
    [{ kind: 'text', lead: 'Attacks.', text: ' Bold **words** too' }],
  ],
  ['**Good Roads**', [{ kind: 'head', text: 'Good Roads' }]],
  [
    '## Bells\nThey ring:\n- once\n* twice\n\n• **Thrice.** And',
    [
      { kind: 'head', text: 'Bells' },
      { kind: 'text', lead: '', text: 'They ring:' },
      { kind: 'list', items: ['once', 'twice', '**Thrice.** And'] },
    ],
  ],
  [
    '| Bells | DC |\n|---|---|\n| 9 | − |',
    [{ kind: 'table', heads: ['Bells', 'DC'], rows: [['9', '−']] }],
  ],
  ['\n\n  \n\n', []],
])('%j is read as its blocks', (text, blocks) => {
  expect(rulesBlocks(text)).toEqual(blocks);
});

test('a field that shows letters only has no marks in it', () => {
  const text =
    '**Where it is**, the DM rolls:\n\n| 1d4 | Place |\n|---|---|\n| 1–3 | *Here* |\n\n- once\n- twice';
  expect(plainRules(text)).toBe(
    'Where it is, the DM rolls:\n\n1d4 · Place\n1–3 · Here\n\n• once\n• twice',
  );
});
