import { escapeHtml } from '@shared/basics/escapeHtml';
import { RATING_LABELS } from '@shared/combat/budgets';
import { itemTree } from '@shared/combat/encounterStory';
import type { EntityType } from '@shared/store/cardTypes';
import { statBlockOf } from '@shared/store/statBlock';
import { statAbilities, statNumbers } from '../paper/statBlockHtml';
import type { Book, BookCard } from './book';
import {
  body,
  figure,
  handout,
  heading,
  inRow,
  lines,
  readAloud,
  runIn,
  said,
  sentence,
  sidebar,
  tagLine,
} from './bookTexts';

/** One after the other, the things that a chapter tells of. */
export interface EntryStyle {
  secrets: boolean;
}

export function person(card: BookCard, { secrets }: EntryStyle): string {
  const say = (key: string) => said(card, key);
  const beliefs = [
    ['Ideal', say('ideals')],
    ['Bond', say('bonds')],
    ['Flaw', say('flaws')],
  ].flatMap(([label, text]) => (text ? [`${label}: ${sentence(text)}`] : []));
  return lines(
    heading(3, card.entity.name),
    tagLine([sentence(say('occupation')), say('summary')].filter(Boolean).join(' ')),
    figure(card.picture, card.entity.name),
    runIn('Appearance', say('appearance')),
    runIn('Personality', sentence(say('personality')), say('voice')),
    runIn('Motivation', say('motivation')),
    runIn('Ideals, Bonds and Flaws', beliefs.join(' ')),
    runIn('Background', say('background'), say('bio')),
    runIn('Where to Find Them', sentence(say('location'))),
    secrets && runIn('DM Notes', say('notes')),
    runIn('Roleplaying', say('tactics')),
    connections(card, secrets),
    statBlock(card),
  );
}

/** `key`: its number among the buildings of a place. `here`: who and what is found there. */
export function place(
  card: BookCard,
  { secrets }: EntryStyle,
  here: readonly string[],
  key?: number,
): string {
  const say = (name: string) => said(card, name);
  const { name } = card.entity;
  return lines(
    key ? heading(3, `${key}. ${name}`) : heading(2, name),
    tagLine(say('summary')),
    readAloud(say('player_notes')),
    figure(card.picture, name),
    body(say('description')),
    runIn('Sights', say('sights')),
    runIn('Sounds', say('sounds')),
    runIn('Smells', say('smells')),
    runIn('Atmosphere', say('atmosphere')),
    runIn('Dangers', say('dangers')),
    runIn('Who and What Is Here', inRow(here)),
    secrets && runIn('DM Notes', say('notes')),
    sidebar(`History of ${name}`, say('history')),
    connections(card, secrets),
    statBlock(card),
  );
}

/** What is told of such a card besides what all have: the label, and the field. */
const FIELDS: { [Type in EntityType]?: [label: string, key: string][] } = {
  FACTION: [
    ['Goals', 'goals'],
    ['Motivation', 'motivation'],
    ['Leader', 'leader'],
    ['Resources', 'resources'],
    ['Symbol', 'symbol'],
  ],
  QUEST: [
    ['The Hook', 'hook'],
    ['What Is at Stake', 'stakes'],
    ['Complications', 'complications'],
    ['Reward', 'reward'],
  ],
  CLUE: [['Where It Leads', 'leads_to']],
  ITEM: [
    ['Appearance', 'appearance'],
    ['Properties', 'properties'],
    ['Value', 'value'],
    ['Where It Is', 'location'],
  ],
  MONSTER: [
    ['Appearance', 'appearance'],
    ['Habitat', 'habitat'],
    ['Lore', 'lore'],
    ['Motivation', 'motivation'],
    ['Tactics', 'tactics'],
    ['Where to Find It', 'location'],
  ],
  SCENE: [
    ['Sights', 'sights'],
    ['Sounds', 'sounds'],
    ['Smells', 'smells'],
    ['Tactics', 'tactics'],
  ],
  OTHER: [['Details', 'details']],
};

/** Every card that is neither a person nor a place. */
export function thing(card: BookCard, { secrets }: EntryStyle, level: 2 | 3 = 3): string {
  const { name, type } = card.entity;
  const say = (key: string) => said(card, key);
  return lines(
    heading(level, name),
    tagLine(say('summary')),
    figure(card.picture, name),
    body(say('description')),
    type === 'HANDOUT' && handout(say('text'), say('from')),
    ...(FIELDS[type] ?? []).map(([label, key]) =>
      runIn(label, key === 'location' ? sentence(say(key)) : say(key)),
    ),
    body(say('bio')),
    sidebar('History', say('history')),
    secrets && runIn('DM Notes', say('notes')),
    connections(card, secrets),
    statBlock(card),
  );
}

export function encounter(
  {
    name,
    locationName,
    difficulty,
    scene,
    creatures,
    tactics,
    story,
    notes,
    map,
  }: Book['encounters'][number],
  { secrets }: EntryStyle,
): string {
  const { npcs, checks, items, rewards } = story;
  const foes = creatures.map(({ name, cr, count, notes }) =>
    [times(count), name, cr && ` (CR ${cr})`, notes.trim() && `: ${notes.trim()}`].join(''),
  );
  const things = itemTree(items).map(({ item, depth }) =>
    [
      depth > 0 && 'inside it, ',
      times(item.count),
      item.name,
      item.notes.trim() && ` (${item.notes.trim()})`,
    ]
      .filter(Boolean)
      .join(''),
  );
  return lines(
    heading(3, name),
    tagLine(
      [sentence(locationName ?? ''), `${RATING_LABELS[difficulty.rating]} encounter.`]
        .filter(Boolean)
        .join(' '),
    ),
    readAloud(scene),
    runIn('Creatures', inRow(foes, '; ')),
    runIn('Tactics', tactics),
    ...npcs.map(({ name, notes }) => name && runIn(name, notes.trim() || 'Is here.')),
    ...checks.flatMap(({ skill, tiers }) =>
      tiers.map(({ dc, text }) => runIn(`${skill} (DC ${dc})`, text)),
    ),
    runIn('What Is Here', inRow(things, '; ')),
    runIn(
      'Treasure',
      [rewards.gold, rewards.items]
        .map((one) => one.trim())
        .filter(Boolean)
        .join('; '),
    ),
    secrets && runIn('DM Notes', notes),
    figure(map, `Map: ${name}`, 'map'),
  );
}

const times = (count: number) => (count > 1 ? `${count} × ` : '');

/** By place, in lower case: the names of who and what is found there. */
export function foundAt(cards: readonly BookCard[], secrets: boolean): Map<string, string[]> {
  const found = new Map<string, string[]>();
  const put = (place: string, name: string) => {
    const key = place.toLowerCase();
    const there = found.get(key) ?? [];
    if (place && !there.includes(name)) found.set(key, [...there, name]);
  };
  for (const card of cards) {
    const { type, name } = card.entity;
    if (['NPC', 'MONSTER', 'ITEM'].includes(type)) put(said(card, 'location'), name);
    put(card.parent ?? '', name);
    for (const one of card.here) if (secrets || !one.secret) put(name, one.name);
  }
  return found;
}

function connections(card: BookCard, secrets: boolean): string {
  const told = new Map(
    card.connections
      .filter(({ secret }) => secrets || !secret)
      .map(({ words, secret }) => [words, secret ? `${words} (secret)` : words]),
  );
  return runIn('Connections', inRow([...told.values()], '; '));
}

function statBlock({ entity, abilities }: BookCard): string {
  const block = statBlockOf(entity);
  if (!block) return '';
  return `<div class="sb"><h4>${escapeHtml(entity.name)}</h4>
${statNumbers(block)}
${statAbilities(block, abilities)}
</div>`;
}
