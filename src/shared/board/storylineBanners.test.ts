import { expect, test } from 'vitest';
import { storylineBanners } from './storylineBanners';

const keys = (...storylines: [id: string, banner?: string][]) =>
  storylineBanners(storylines.map(([id, banner = null]) => ({ id, banner }))).map(
    (banner) => banner?.key ?? null,
  );

test('a storyline without a banner gets one by its id', () => {
  // FNV-1a of "a" is 0xe40c292c, and of no letters at all 0x811c9dc5.
  expect(keys(['a'])).toEqual(keys(['a', 'a banner that is no longer drawn']));
  expect([keys(['a']), keys([''])]).toEqual([['sky'], ['walledcity']]);
});

test('no banner stands within two rows of itself, whoever chose it', () => {
  const [first] = keys(['a']);
  const [, second, third] = keys(['a'], ['a'], ['a']);
  expect(new Set([first, second, third]).size).toBe(3);
  expect(keys(['x', first!], ['y', 'none'], ['a'])[2]).not.toBe(first);
  expect(keys(['x', 'sea'], ['y', 'sea'])).toEqual(['sea', 'sea']);
});
