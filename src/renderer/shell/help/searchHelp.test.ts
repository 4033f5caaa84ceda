import { expect, test } from 'vitest';
import { boldRuns, searchHelp } from './searchHelp';
import { HELP_TOPICS } from './topics';

test('every word has to be in the title, or else in the text; titles come first', () => {
  const found = (query: string) => searchHelp(query).map(({ id }) => id);
  expect(found('  ')).toEqual(HELP_TOPICS.map(({ id }) => id));
  expect(found(' Size  TEXT ')[0]).toBe('text-size');
  expect(found('histor')).toEqual(['undo', 'start', 'keys', 'handbook', 'review']);
  expect(found('bringing arrows')).toEqual([]);
});

test.each([
  ['**Ctrl K** opens it', ['[Ctrl K]', ' opens it']],
  ['a lone ** stays', ['a lone ** stays']],
  ['**Setup** › **Storage…**', ['[Setup]', ' › ', '[Storage…]']],
])('bold pieces of "%s"', (line, runs) => {
  expect(boldRuns(line).map(({ text, isBold }) => (isBold ? `[${text}]` : text))).toEqual(runs);
});
