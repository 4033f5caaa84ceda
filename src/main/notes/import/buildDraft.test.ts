import { randomUUID } from 'node:crypto';
import { levenshtein } from '@shared/basics/levenshtein';
import type { EntityType } from '@shared/store/cardTypes';
import { expect, test } from 'vitest';
import { buildDraft } from './buildDraft';
import { LookAlikes } from './lookAlikes';
import { type PartAnswer, readPartReply } from './partAnswer';
import { linkType } from './words';

const card = (name: string, fields: object = {}) => ({ ref: name, type: 'NPC', name, ...fields });

/** What a service said of a part, through the same reading as in the program. */
const part = (file: string, reply: object): PartAnswer => ({
  file,
  locator: 'paragraph 1',
  ...readPartReply(JSON.stringify(reply)),
});

const known = (...cards: [EntityType, string][]) =>
  new LookAlikes(cards.map(([type, name]) => ({ id: `id of ${name}`, type, name })));

const draftOf = (answers: PartAnswer[], look = known()) =>
  buildDraft(answers, look, {
    id: randomUUID(),
    title: 'Notes',
    createdAt: new Date().toISOString(),
    source: 'a service',
    files: [],
    unread: [],
  });

test.each([
  { type: 'BUILDING', name: 'Gilded Anchor', like: true, decision: 'merge' },
  { type: 'BUILDING', name: 'Anchor', like: true, decision: 'create' },
  { type: 'LOCATION', name: 'gilded-anchor', like: true, decision: 'create' },
  { type: 'LOCATION', name: 'Anchor', like: false, decision: 'create' },
  { type: 'BUILDING', name: 'The Crooked Oar', like: false, decision: 'create' },
])('beside The Gilded Anchor the $type $name starts as $decision', ({ like, ...proposed }) => {
  const look = known(['NPC', 'Anker'], ['BUILDING', 'The Gilded Anchor']);
  const [found] = draftOf([part('a', { cards: [card(proposed.name, proposed)] })], look).cards;
  expect(found?.duplicateOf?.name).toBe(like ? 'The Gilded Anchor' : undefined);
  expect(found?.decision).toBe(proposed.decision);
});

test('who is told of in two files is one card, with both places and the longer summary', () => {
  const { cards } = draftOf([
    part('a.txt', {
      cards: [
        card('The Old Miller', {
          summary: 'Grinds.',
          details: { Voice: 'low', picture: 'x.png' },
          where: '[¶3]',
          basis: 'a guess',
        }),
      ],
    }),
    part('b.txt', {
      cards: [
        card('old miller', {
          summary: 'Grinds bones.',
          details: { voice: 'loud', age: 61 },
          basis: 'stated',
        }),
        card('Old Miller', { type: 'place' }),
        card('Анна'),
        card('Борис'),
      ],
    }),
  ]);
  expect(cards.map(({ name }) => name)).toEqual(['The Old Miller', 'Old Miller', 'Анна', 'Борис']);
  expect(cards[0]).toMatchObject({
    summary: 'Grinds bones.',
    basis: 'stated',
    // Only the program writes a card's picture.
    details: { voice: 'low', age: '61' },
    sources: [{ file: 'a.txt', locator: 'paragraph 1, ¶3' }, { file: 'b.txt' }],
  });
  expect(cards[0]?.details).not.toHaveProperty('picture');
});

test('links and storylines find their cards by number, by name and among those there are', () => {
  const look = known(['FACTION', 'The Queue']);
  const { cards, links, storylines, questions, dropped } = draftOf(
    [
      part('a', {
        cards: [{ ...card('Pell'), ref: 'c1' }, { ...card('Mira'), ref: 'c2' }, { ref: 'c3' }],
        links: [
          { from: 'c1', to: 'Jory', type: 'works for' },
          { from: 'c1', to: 'the queue', type: 'member' },
          { from: 'c1', to: 'the queue', type: 'MEMBER_OF' },
          { from: 'c1', to: 'c1' },
          { from: 'c1', to: 'nobody' },
        ],
        storylines: [{ title: 'The Bell', acts: [{ title: 'One' }], cards: ['c1', 'The Queue'] }],
        questions: [{ text: 'Who rang it?', about: 'c2', options: ['Pell'] }],
      }),
      part('b', {
        cards: [{ ...card('Jory'), ref: 'c1' }],
        storylines: [
          { title: 'the bell', acts: [{ title: 'one' }, { title: 'Two' }], cards: ['c1'] },
        ],
      }),
    ],
    look,
  );
  const [pell, mira, jory] = cards.map(({ id }) => id);
  expect(links.map(({ fromId, toId, type }) => [fromId, toId, type])).toEqual([
    [pell, jory, 'ALLIED_WITH'],
    [pell, 'entity:id of The Queue', 'MEMBER_OF'],
  ]);
  expect(storylines).toMatchObject([
    { title: 'The Bell', cardIds: [pell, jory], acts: [{ title: 'One' }, { title: 'Two' }] },
  ]);
  expect(questions).toMatchObject([{ aboutId: mira, options: ['Pell'], status: 'open' }]);
  expect(dropped).toBe(3);
});

test('a card with a web address waits for the game master', () => {
  const cards = [card('Pell', { details: { bio: 'see www.example.org' } })];
  expect(draftOf([part('a', { cards })], known(['NPC', 'Pell'])).cards[0]?.decision).toBe('skip');
});

test('an answer that was cut off keeps what is whole', () => {
  const whole = JSON.stringify({
    cards: [card('Pell', { tags: ['a}]'] }), card('Mira')],
    links: [],
  });
  const { cards, isCut } = readPartReply(`Here you are: ${whole.slice(0, whole.indexOf('Mira'))}`);
  expect(cards.map(({ name }) => name)).toEqual(['Pell']);
  expect(isCut).toBe(true);
  expect(() => readPartReply('I would rather not.')).toThrow('words of its own');
  expect(() => readPartReply('{"cards": [{"name":}')).toThrow('cut off');
});

test('names and kinds of links are compared as people mean them', () => {
  expect(levenshtein('kitten', 'sitting')).toBe(3);
  const look = known(['NPC', 'Lisbet Crake']);
  const names = ['Lisbeth Crake', 'Elsbet Crake', 'Lotte Crane'];
  expect(names.map((name) => look.find(name, 'NPC')?.name)).toEqual([
    'Lisbet Crake',
    'Lisbet Crake',
    undefined,
  ]);
  expect(['lives in', 'rival of', 'mentor', 'tied-to quest'].map(linkType)).toEqual([
    'LOCATED_AT',
    'HOSTILE_TO',
    'KNOWS',
    'TIED_TO_QUEST',
  ]);
});
