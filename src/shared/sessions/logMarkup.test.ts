import { expect, test } from 'vitest';
import { blocksToMarkup, type MarkupRun, markupParts, markupRuns, withoutMarks } from './logMarkup';

const styled =
  (style: 'bold' | 'underline' | 'italic') =>
  (...runs: MarkupRun[]): MarkupRun => ({ style, runs });
const [bold, underline, italic] = [styled('bold'), styled('underline'), styled('italic')];

test.each([
  ['She saw **the seal** on it', ['She saw ', bold('the seal'), ' on it']],
  ['**a**', [bold('a')]],
  ['****', ['****']],
  ['**__deep__ water**', [bold(underline('deep'), ' water')]],
  ['__a **b** *c*__', [underline('a ', bold('b'), ' ', italic('c'))]],
  ['***both***, *a***b**', [bold(italic('both')), ', ', italic('a'), bold('b')]],
  ['2 * 3 = 6', ['2 * 3 = 6']],
])('%s', (text, runs) => {
  expect(markupRuns(text)).toEqual(runs);
});

test('where nothing is formatted a note reads as it was written', () => {
  const text = '# Plans\nMeet **Pell** in room #4\n- bring __rope__\n1. pay';
  expect(withoutMarks(text)).toBe('Plans\nMeet Pell in room #4\n- bring rope\n1. pay');
});

test('items in a row are one list, whatever ends their numbers', () => {
  expect(markupParts('1) one\n2. two\n- three\n##### five\n## Plans\n\nx')).toEqual([
    { kind: 'numbers', items: ['one', 'two'] },
    { kind: 'bullets', items: ['three'] },
    { kind: 'line', text: '##### five' },
    { kind: 'heading', text: 'Plans' },
    { kind: 'line', text: '' },
    { kind: 'line', text: 'x' },
  ]);
});

test('a formatted text becomes a note, with marks that can be read again', () => {
  const text = blocksToMarkup([
    { kind: 'h2', runs: [{ text: 'What Tamsin promised\n' }] },
    {
      kind: 'p',
      runs: [
        { text: 'one ', b: true },
        { text: 'honest', b: true, i: true },
      ],
    },
    {
      kind: 'number',
      runs: [
        { text: 'red', b: true, color: '#8e1b10' },
        { text: ' ink', b: true },
      ],
    },
    { kind: 'number', runs: [{ text: 'a\n b' }] },
    { kind: 'p', runs: [{ text: 'two\nlines', u: true }] },
    { kind: 'pic', side: 'left' },
  ]);
  expect(text).toBe(
    '# What Tamsin promised\n**one** ***honest***\n1. **red ink**\n2. a b\n__two__\n__lines__',
  );
});
