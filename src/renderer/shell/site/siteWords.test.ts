import { MB } from '@shared/basics/bytes';
import { expect, test } from 'vitest';
import { limitText, uploadText } from './siteWords';

test.each([
  [0.5, 2, '0.5 of 2.0 MB'],
  [12, 40, '12 of 40 MB'],
])('%d MB of %d read as "%s"', (loaded, total, text) => {
  expect(uploadText({ name: 'map.png', loaded: loaded * MB, total: total * MB })).toBe(
    `Uploading map.png: ${text}`,
  );
});

test('an account of 2048 MB has 2 GB, one of 500 MB has 500 MB', () => {
  expect([2048, 500].map(limitText)).toEqual(['2 GB', '500 MB']);
});
