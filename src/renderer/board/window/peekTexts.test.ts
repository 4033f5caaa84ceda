import type { EntityView } from '@shared/cards/cards';
import { expect, test } from 'vitest';
import { peekTexts } from './peekTexts';

const textOf = (attributes: Record<string, unknown>) =>
  peekTexts({ attributes, tags: [] } as unknown as EntityView).text;

test.each([
  { attributes: { description: '  ', appearance: 'Tall', lore: 'Old' }, text: 'Tall' },
  { attributes: { description: 7, text: 'Read aloud' }, text: 'Read aloud' },
  { attributes: { description: 'a'.repeat(260) }, text: 'a'.repeat(260) },
  { attributes: { description: 'a'.repeat(261) }, text: `${'a'.repeat(260)}…` },
  { attributes: {}, text: '' },
])('a preview begins the first text that a card has', ({ attributes, text }) => {
  expect(textOf(attributes)).toBe(text);
});
