import { expect, test } from 'vitest';
import { readBoardPrefs } from './useBoardPrefs';

test('what cannot be read of the stored preferences is as usual, and the rest stays', () => {
  const usual = readBoardPrefs({});
  expect(usual).toMatchObject({
    pictures: true,
    showHidden: false,
    hiddenTypes: [],
    layer: 'cards',
  });
  for (const stored of [null, 'torn', 7, [], { hiddenTypes: 'NPC', tint: 'no' }]) {
    expect(readBoardPrefs(stored)).toEqual(usual);
  }
  expect(
    readBoardPrefs({ layer: 'background', hiddenTypes: ['CLUE'], cardSnap: false, askInside: 1 }),
  ).toEqual({ ...usual, hiddenTypes: ['CLUE'], cardSnap: false });
});
