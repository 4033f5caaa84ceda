import { readBoardPrefs } from '@renderer/store/preferences/useBoardPrefs';
import type { BoardView } from '@shared/board/boards';
import type { EntityView } from '@shared/cards/cards';
import { expect, test } from 'vitest';
import type { BoardNode } from '../nodes/boardNodes';
import { buildStrings } from './buildStrings';

const prefs = readBoardPrefs({});
const kinds: never[] = [];
const relationships = [{ id: 'knows', sourceId: 'Mira', targetId: 'Odo', type: 'KNOWS' }];

/** The strings after Mira has changed so. */
function stringsWith(mira: Partial<EntityView>, search = '', shown = prefs) {
  const card = (name: string) => ({
    id: name,
    name,
    type: 'NPC',
    status: 'active',
    hidden: false,
    attributes: {},
    tags: [],
    acts: [],
    storylineIds: [],
  });
  const cards = [{ ...card('Mira'), ...mira }, card('Odo')];
  const entities = cards as unknown as BoardView['entities'];
  const view = { entities, relationships } as unknown as BoardView;
  const nodes = entities.map(
    (entity) => ({ id: `item ${entity.id}`, type: 'card', data: { entity } }) as BoardNode,
  );
  const links = { isOpen: false, focus: null };
  return buildStrings({ view, kinds, prefs: shown, search, links, storyFocus: null }, nodes);
}

test('a rename touches no string; what a string shows of its cards follows them', () => {
  const before = stringsWith({});
  expect(before).toMatchObject([{ from: 'item Mira', to: 'item Odo', isResolved: false }]);
  expect(stringsWith({ name: 'Mira the Elder' })).toBe(before);
  expect(stringsWith({ status: 'resolved' })).toMatchObject([{ isResolved: true }]);
  expect(stringsWith({ hidden: true })).toMatchObject([{ isHidden: true, isResolved: false }]);
  expect(stringsWith({}, 'elder')).toMatchObject([{ isDimmed: true }]);
  expect(stringsWith({ name: 'Mira the Elder' }, 'elder')).toMatchObject([{ isDimmed: false }]);
});

test('a place that only a map names loses its links, too, when cards of its type are left out', () => {
  const withoutPlaces = { ...prefs, hiddenTypes: ['LOCATION' as const] };
  expect(stringsWith({ type: 'LOCATION' }, '', withoutPlaces)).toEqual([]);
  expect(stringsWith({ type: 'LOCATION' })).toHaveLength(1);
});
