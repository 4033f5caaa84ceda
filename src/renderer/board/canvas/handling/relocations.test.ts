import type { BoardView } from '@shared/board/boards';
import type { EntityType } from '@shared/store/cardTypes';
import { expect, test } from 'vitest';
import { nestingOf } from '../content/nesting';
import { relocationGroups, relocationQuestion } from './relocations';

interface TestCard {
  name: string;
  type?: EntityType;
  location?: string;
  inside?: string;
}

/** A board on which every card's name is also its id and that of its item. */
function boardOf(cards: TestCard[]) {
  const view = {
    items: cards.map(({ name, inside }) => ({
      id: name,
      kind: 'card',
      entityId: name,
      content: inside ? { inside } : null,
    })),
    entities: cards.map(({ name, type = 'NPC', location }) => ({
      id: name,
      name,
      type,
      attributes: { location },
    })),
    relationships: [],
  } as unknown as BoardView;
  return { view, tree: nestingOf(view), maps: [], mapViews: new Map() };
}

const inn: TestCard = { name: 'The Inn', type: 'BUILDING' };

test.each([
  {
    drop: 'into a building, from elsewhere',
    cards: [inn, { name: 'Mira', location: 'Harbour' }],
    homes: { Mira: 'The Inn' },
    asked: ['This NPC is located at Harbour. Move this NPC to The Inn?'],
  },
  {
    drop: 'into the building where it is already',
    cards: [inn, { name: 'Mira', location: ' the inn ' }],
    homes: { Mira: 'The Inn' },
    asked: [],
  },
  {
    drop: 'out of a building, into the open',
    cards: [inn, { name: 'Mira', location: 'The Inn', inside: 'The Inn' }],
    homes: { Mira: null },
    asked: ['This NPC’s location is currently The Inn. Remove this NPC’s location?'],
  },
  {
    drop: 'out of a building that lies in a town',
    cards: [
      { name: 'Vessary', type: 'LOCATION' as const },
      { ...inn, location: 'Vessary' },
      { name: 'Mira', location: 'The Inn', inside: 'The Inn' },
      { name: 'Odo', location: 'The Inn', inside: 'The Inn' },
    ],
    homes: { Mira: null, Odo: null },
    asked: ['Move these 2 cards to Vessary?'],
  },
  {
    drop: 'out of a building where it only stood',
    cards: [inn, { name: 'Mira', location: 'Harbour', inside: 'The Inn' }],
    homes: { Mira: null },
    asked: [],
  },
] as { drop: string; cards: TestCard[]; homes: Record<string, string | null>; asked: string[] }[])(
  '$drop: asks $asked',
  ({ cards, homes, asked }) => {
    const groups = relocationGroups(new Map(Object.entries(homes)), null, boardOf(cards));
    expect(groups.map(relocationQuestion)).toEqual(asked);
  },
);
