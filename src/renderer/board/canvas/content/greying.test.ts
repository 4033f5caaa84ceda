import { readBoardPrefs } from '@renderer/store/preferences/useBoardPrefs';
import type { BoardView } from '@shared/board/boards';
import type { RelationshipView } from '@shared/board/links';
import type { EntityView } from '@shared/cards/cards';
import { expect, test } from 'vitest';
import type { BoardNode } from '../nodes/boardNodes';
import { Greying, greyNodes, litBeside, type Spotlight } from './greying';

const card = (name: string, more: Partial<EntityView> = {}) =>
  ({
    id: name,
    name,
    type: 'NPC',
    attributes: {},
    tags: [],
    storylineIds: [],
    acts: [],
    ...more,
  }) as unknown as EntityView;

const cards = [
  card('Mira', { storylineIds: ['bells'], acts: [{ actId: 'toll' }] as EntityView['acts'] }),
  card('Odo', { storylineIds: ['bells'] }),
  card('Inn', { tags: ['harbour'] }),
];
const link = (id: string, sourceId: string, targetId: string, isSecret = false) =>
  ({ id, sourceId, targetId, isSecret }) as RelationshipView;
const links = [link('known', 'Mira', 'Odo'), link('secret', 'Odo', 'Inn', true)];
const view = {
  entities: cards,
  relationships: links,
  boards: [{ storylineId: null }, { storylineId: 'bells' }],
  acts: [{ id: 'toll' }],
} as unknown as BoardView;
const nodes = [
  ...cards.map((entity) => ({ id: entity.id, type: 'card', data: { entity } })),
  { id: 'note', type: 'note', data: { text: '' } },
] as BoardNode[];

const rest: Spotlight = {
  view,
  kinds: [],
  prefs: readBoardPrefs({}),
  search: '',
  links: { isOpen: false, focus: null },
  storyFocus: null,
};

test.each([
  { lit: 'nothing', spotlight: {}, grey: [], greyLinks: [] },
  {
    lit: 'what is looked for',
    spotlight: { search: 'harb' },
    grey: ['Mira', 'Odo', 'note'],
    greyLinks: ['known'],
  },
  {
    lit: 'a storyline',
    spotlight: { storyFocus: { storylineId: 'bells' } },
    grey: ['Inn', 'note'],
    greyLinks: ['secret'],
  },
  {
    lit: 'an act',
    spotlight: { storyFocus: { storylineId: 'bells', actId: 'toll' } },
    grey: ['Odo', 'Inn', 'note'],
    greyLinks: ['known', 'secret'],
  },
  {
    lit: 'all links',
    spotlight: { links: { isOpen: true, focus: null } },
    grey: ['Mira', 'Odo', 'Inn', 'note'],
    greyLinks: [],
  },
  {
    lit: 'one link',
    spotlight: { links: { isOpen: true, focus: 'secret' } },
    grey: ['Mira', 'note'],
    greyLinks: ['known'],
  },
  {
    lit: 'the known links',
    spotlight: {
      links: { isOpen: true, focus: null },
      prefs: { ...readBoardPrefs({}), greyCards: false, greyNotes: false, showSecret: false },
    },
    grey: [],
    greyLinks: ['secret'],
  },
] as { lit: string; spotlight: Partial<Spotlight>; grey: string[]; greyLinks: string[] }[])(
  'with $lit lit, $grey and the links $greyLinks stand back',
  ({ spotlight, grey, greyLinks }) => {
    const now = { ...rest, ...spotlight };
    const greying = new Greying(now);
    expect([...greyNodes(nodes, now).dimmed]).toEqual(grey);
    expect(links.filter((link) => greying.isDimmedLink(link)).map(({ id }) => id)).toEqual(
      greyLinks,
    );
  },
);

test.each([
  { panel: 'connections', linkFocus: 'secret', lit: 'secret' },
  { panel: 'connections', linkFocus: 'removed', lit: null },
  { panel: 'storylines', storyFocus: { storylineId: 'bells', actId: 'toll' }, lit: 'toll' },
  { panel: 'storylines', storyFocus: { storylineId: 'bells', actId: 'removed' }, lit: null },
  { panel: 'storylines', storyFocus: { storylineId: 'removed' }, lit: null },
  { panel: null, linkFocus: 'secret', storyFocus: { storylineId: 'bells' }, lit: null },
] as const)('beside $panel, $lit is lit', ({ lit, ...beside }) => {
  const now = litBeside({ linkFocus: null, storyFocus: null, ...beside }, view);
  expect(now.links.focus ?? now.storyFocus?.actId ?? now.storyFocus).toBe(lit);
});
