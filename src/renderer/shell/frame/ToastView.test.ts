import { expect, test } from 'vitest';
import { toastMs } from './ToastView';

const action = { label: 'Undo', run: () => {} };

test.each([
  { message: { text: 'Saved', isError: false }, seconds: 3 },
  { message: { text: 'Empty card removed', isError: false, action }, seconds: 7 },
  { message: { text: 'The disk is full', isError: true }, seconds: 8 },
  { message: { text: 'The disk is full', isError: true, action }, seconds: 8 },
])('$message stays for $seconds seconds', ({ message, seconds }) =>
  expect(toastMs(message)).toBe(seconds * 1000),
);
