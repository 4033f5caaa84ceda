import { expect, test } from 'vitest';
import { boldRuns, searchHelp } from './searchHelp';
import { HELP_TOPICS } from './topics';

test('every word has to be there: in the title first, then in the text, then in both together', () => {
  const found = (query: string) => searchHelp(query).map(({ id }) => id);
  expect(found('  ')).toEqual(HELP_TOPICS.map(({ id }) => id));
  expect(found(' Size  TEXT ')[0]).toBe('text-size');
  expect(found('histor')).toEqual(['undo', 'start', 'keys', 'handbook', 'review']);
  expect(found('bringing arrows')).toEqual(['undo']);
  expect(found('bringing dragons')).toEqual([]);
});

test.each([
  ['candle', 'look'],
  ['dark mode', 'look'],
  ['initiative', 'fight'],
  ['hp', 'live'],
  ['concentration', 'fight'],
  ['treasure', 'generators'],
  ['dice', 'generators'],
  ['xp', 'fight'],
  ['magic item', 'rules'],
  ['faction', 'board'],
  ['fog of war', 'players'],
  ['distance', 'map'],
  ['portrait', 'pictures'],
  ['trash', 'undo'],
  ['duplicate', 'board'],
  ['shortcut', 'keys'],
  ['font', 'text-size'],
  ['countdown', 'desk'],
  ['diary', 'sessionLog'],
  ['reminder', 'calendar'],
  ['plot', 'timeline'],
  ['tag', 'find'],
  ['difficulty', 'encounters'],
  ['exhaustion', 'characters'],
  ['sync', 'files'],
  ['offline', 'aiServices'],
  ['quit', 'start'],
  ['city', 'regions'],
])('whoever looks for "%s" finds the page "%s"', (query, id) => {
  expect(searchHelp(query).map((topic) => topic.id)).toContain(id);
});

test.each([
  ['**Ctrl K** opens it', ['[Ctrl K]', ' opens it']],
  ['a lone ** stays', ['a lone ** stays']],
  ['**Setup** › **Storage…**', ['[Setup]', ' › ', '[Storage…]']],
])('bold pieces of "%s"', (line, runs) => {
  expect(boldRuns(line).map(({ text, isBold }) => (isBold ? `[${text}]` : text))).toEqual(runs);
});
