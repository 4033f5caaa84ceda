import { expect, test } from 'vitest';
import { toggleCondition } from './conditions';

test.each([
  ['Prone; poisoned', 'Poisoned', 'Prone'],
  ['Prone; poisoned', 'Blinded', 'Prone, poisoned, Blinded'],
  ['prone, Prone', 'Prone', ''],
  [' ,', 'Prone', 'Prone'],
])('"%s" with %s pressed: "%s"', (text, condition, then) => {
  expect(toggleCondition(text, condition)).toBe(then);
});
