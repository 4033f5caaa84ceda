import { writtenTexts } from '@shared/attributes';
import { byName } from '@shared/basics/byName';
import { escapeHtml } from '@shared/basics/escapeHtml';
import type { EntityType } from '@shared/store/cardTypes';
import { statBlockOf } from '@shared/store/statBlock';
import { paragraphsOf } from '../paper/printedTexts';
import type { Book, BookAct, BookCard, BookStoryline } from './book';
import { body, clean, figure, heading, inBold, inRow, lines, runIn, tagLine } from './bookTexts';
import { encounter, foundAt, person, place, thing } from './entries';
import { actName, flowchart } from './flowchart';
import { noteEntries } from './noteEntries';

export interface Chapter {
  title: string;
  /** In a row of all chapters; empty where the one before stands for it. */
  short: string;
  /** A picture across the page, before everything else. */
  banner?: string;
  /** What it tells of, one after the other, in two columns. */
  entries: string[];
  /** Across both columns, after them. */
  after?: string;
  /** A list to look things up in begins without an initial. */
  isPlain?: boolean;
  /** What the table of contents names under it. */
  parts: string[];
}

/** The chapters that have something to say, in the order of the book. */
export function chaptersOf(book: Book): Chapter[] {
  const { cards, encounters } = book;
  const told = cards.filter((card) => hasSomethingToSay(card, book.secrets)).sort(nameOrder);
  const ofType = (...types: EntityType[]) =>
    told.filter(({ entity }) => types.includes(entity.type));
  const things = (title: string, short: string, of: BookCard[], level: 2 | 3 = 3): Chapter => ({
    title,
    short,
    entries: of.map((card) => thing(card, book, level)),
    parts: namesOf(of),
  });
  const people = ofType('NPC');
  const chapters: Chapter[] = [
    overview(book, ofType('QUEST')),
    ...book.notes.map(noteChapter),
    timeline(book),
    { ...things('Factions', 'Factions', ofType('FACTION'), 2), banner: banner(book, 3) },
    locations(book, ofType('LOCATION'), ofType('BUILDING')),
    {
      title: 'Characters',
      short: 'Characters',
      entries: people.map((card) => person(card, book)),
      parts: namesOf(people),
    },
    {
      title: 'Encounters',
      short: 'Encounters',
      entries: encounters.map((one) => encounter(one, book)),
      parts: encounters.map(({ name }) => name),
    },
    things('Clues and Secrets', 'Clues', ofType('CLUE')),
    things('Scenes and Notes', 'Scenes', ofType('SCENE', 'OTHER')),
  ];
  const appendices: Chapter[] = [
    things('Creatures', '', ofType('MONSTER')),
    things('Magic Items', '', ofType('ITEM')),
    things('Player Handouts', '', ofType('HANDOUT')),
    maps(book),
  ];
  return [
    ...chapters.filter(isFilled),
    ...appendices.filter(isFilled).map((chapter, at) => {
      const letter = String.fromCharCode('A'.charCodeAt(0) + at);
      const title = `Appendix ${letter}: ${chapter.title}`;
      return { ...chapter, title, short: at === 0 ? 'Appendices' : '', isPlain: true };
    }),
    credits(book),
  ];
}

const isFilled = ({ entries, after }: Chapter) => entries.some(Boolean) || Boolean(after);
const nameOrder = (a: BookCard, b: BookCard) => byName(a.entity, b.entity);
const namesOf = (cards: readonly BookCard[]) => cards.map(({ entity }) => entity.name);

/** Where a thing is and of which kind says nothing of the thing itself. */
const SAYS_LITTLE = ['location', 'biome', 'place_kind', 'picture', 'colour'];

function hasSomethingToSay({ entity, picture }: BookCard, secrets: boolean): boolean {
  const texts = writtenTexts(entity.attributes).filter(
    (key) => !SAYS_LITTLE.includes(key) && (secrets || key !== 'notes'),
  );
  return picture !== null || texts.length > 0 || statBlockOf(entity) !== null;
}

function banner({ banners }: Book, at: number): string {
  const found = banners[at];
  return found ? figure(found.picture, found.name, 'banner') : '';
}

const RUNNING = `Everything in this adventure was made with Corvane. Text in a shaded box is for the players: read it aloud, or say it in your own words, when their characters first come to a place. All the rest is for you.

The adventure doesn’t wait for the characters. Each storyline of the timeline goes on by itself: when the time of an act has come and nobody has stepped in, the outcome marked “if nobody intervenes” is what happens. So the timeline tells you what the villains do while the party is busy elsewhere.

Creatures follow the fifth edition of the rules. Each stat block stands beside the character or creature it belongs to.`;

function overview(book: Book, quests: BookCard[]): Chapter {
  const chart = flowchart(book.storylines);
  const introduction = clean(book.introduction);
  const isNeeded = introduction || quests.length > 0 || chart;
  return {
    title: 'Adventure Overview',
    short: 'Overview',
    banner: banner(book, 1),
    entries: isNeeded
      ? [
          ...introduction.split(/\n\s*\n/).map(introductionPart),
          lines(heading(2, 'Running the Adventure'), body(RUNNING)),
          ...quests.map((quest, at) =>
            lines(at === 0 && heading(2, 'Adventure Hooks'), thing(quest, book)),
          ),
        ]
      : [],
    after: chart,
    parts: namesOf(quests),
  };
}

/** A line that begins with "## " is a heading, with the lines after it as its text. */
function introductionPart(part: string): string {
  const [first = '', ...others] = part.trim().split('\n');
  if (!first.startsWith('## ')) return body(part);
  return lines(heading(2, first.slice(3).trim()), body(others.join('\n')));
}

const noteChapter = ({ title, blocks }: Book['notes'][number]): Chapter => ({
  title,
  short: title,
  entries: noteEntries(blocks),
  parts: [],
});

function timeline(book: Book): Chapter {
  const storylines = book.storylines.filter(({ acts }) => acts.length > 0);
  return {
    title: 'Timeline',
    short: 'Timeline',
    banner: banner(book, 2),
    entries: storylines.flatMap((storyline) => [
      storylineHead(storyline),
      ...storyline.acts.map(actEntry),
    ]),
    parts: storylines.map(({ title }) => title),
  };
}

function storylineHead({ title, isMajor, acts }: BookStoryline): string {
  const rows = acts.map((act) => `<tr><td>${escapeHtml(act.when)}<td>${escapeHtml(actName(act))}`);
  return lines(
    heading(2, title),
    !isMajor && tagLine('A side story.'),
    `<div class="side"><b>What Happens When</b><table class="when"><tr><th>When<th>What Happens${rows.join('')}</table></div>`,
  );
}

function actEntry(act: BookAct): string {
  const outcomes = [...act.outcomes].sort((a, b) => Number(a.isDefault) - Number(b.isDefault));
  return lines(
    heading(3, actName(act)),
    tagLine(act.when),
    body(act.summary),
    runIn('Who and Where', inRow(act.cards)),
    ...outcomes.map(({ label, description, isDefault }) => {
      const saysSo = /nobody|nothing|no one/i.test(label);
      const name = isDefault && !saysSo ? `${label} (if nobody intervenes)` : label;
      return runIn(name, description) || `<p>${inBold(name)}</p>`;
    }),
  );
}

function locations(book: Book, places: BookCard[], buildings: BookCard[]): Chapter {
  const found = foundAt(book.cards, book.secrets);
  const here = ({ entity }: BookCard) => found.get(entity.name.toLowerCase()) ?? [];
  const inside = (name: string) => buildings.filter(({ parent }) => parent === name);
  const names = new Set(namesOf(places));
  const elsewhere = buildings.filter(({ parent }) => !parent || !names.has(parent));
  return {
    title: 'Locations',
    short: 'Locations',
    entries: [
      ...places.flatMap((card) => [
        place(card, book, here(card)),
        ...inside(card.entity.name).map((one, at) => place(one, book, here(one), at + 1)),
      ]),
      ...elsewhere.map((card) => place(card, book, here(card))),
    ],
    parts: namesOf(places),
  };
}

/** Each on a page of its own. */
const maps = (book: Book): Chapter => ({
  title: 'Maps',
  short: '',
  entries: [],
  after: book.maps
    .map(
      ({ name, picture }) =>
        `<div class="whole-map"><img src="${picture}" alt="">${heading(3, name)}</div>`,
    )
    .join('\n'),
  parts: book.maps.map(({ name }) => name),
});

function credits({ title, author, credits, rulesCredit }: Book): Chapter {
  const by = author ? ` by ${escapeHtml(author)}` : '';
  return {
    title: 'Credits',
    short: 'Credits',
    isPlain: true,
    entries: [
      `<p><b>${escapeHtml(title)}</b>${by}. Made with Corvane.</p>`,
      body(credits),
      ...paragraphsOf(rulesCredit).map((text) => `<p>${text}</p>`),
    ],
    parts: [],
  };
}
