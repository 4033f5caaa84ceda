import { expect, test } from 'vitest';
import { conditionDrawing } from './conditions';

test.each([
  ['Exhaustion 3', 'cond-exhaustion'],
  ['exhaustion(1)', 'cond-exhaustion'],
  ['Exhausted', 'cond-exhaustion'],
  ['  prone ', 'cond-prone'],
  ['Dazed', null],
  ['constructor', null],
])('the condition "%s" has the drawing %s', (typed, drawing) => {
  expect(conditionDrawing(typed)).toBe(drawing);
});
