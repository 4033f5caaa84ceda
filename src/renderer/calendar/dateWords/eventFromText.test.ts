import { CalEvent } from '@shared/calendar/events';
import { anEvent } from '@tests/events';
import { expect, test } from 'vitest';
import { isFromPhrase, sourceFrom, titleFrom } from './eventFromText';

const long = (letter: string, length: number) => letter.repeat(length);

test.each([
  { name: 'Mira', phrase: 'in three days', source: 'Mira › Notes, “in three days”' },
  { name: long('M', 290), phrase: 'in 3 days', source: `${long('M', 278)}… › Notes, “in 3 days”` },
  { name: long('M', 200), phrase: long('w', 1000), source: `Notes, “${long('w', 290)}…”` },
])('an event from $phrase.length characters fits its bounds', ({ name, phrase, source }) => {
  const made = sourceFrom(name, 'Notes', phrase);
  expect(made).toBe(source);
  const event = anEvent({ title: titleFrom(name, `  ${phrase}\n`), source: made });
  expect(CalEvent.safeParse(event).success).toBe(true);
  expect(isFromPhrase(event, phrase)).toBe(phrase.length < 200);
});
