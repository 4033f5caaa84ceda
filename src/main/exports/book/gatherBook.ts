import type { Campaign } from '@main/campaign';
import { type Job, unseenJob } from '@main/jobs/job';
import { srdRules } from '@main/rulebooks/srdView';
import { groupBy } from '@shared/basics/groupBy';
import { isRecord } from '@shared/basics/isRecord';
import { linkWords } from '@shared/board/links';
import { formatClock } from '@shared/calendar/clock';
import { textOf } from '@shared/cards/cards';
import type { SheetConnection, SheetView } from '@shared/cards/sheet';
import { type BookWish, canBeCover } from '@shared/exports/book';
import type { MapInfo } from '@shared/places/maps';
import { ASSET_URL_PREFIX } from '@shared/store/assets';
import { isEncounterCard } from '@shared/store/cardTypes';
import type { Book, BookCard, BookPicture, BookStoryline } from './book';
import { picturePlace } from './bookTexts';

/** Enough for a column in print, and for the whole width of a page; names on a map want more. */
const CARD_PX = 1000;
const BANNER_PX = 1400;
const MAP_PX = 1800;
/** The browser that prints holds every picture in memory: those of a long campaign are smaller. */
const MANY_CARDS = 200;
const SMALL_CARD_PX = 600;
const MOST_BANNERS = 4;

/** What the campaign has to say in a book. */
export async function gatherBook(
  campaign: Campaign,
  wish: BookWish,
  job: Job = unseenJob(),
): Promise<Book> {
  const notes: Book['notes'] = [];
  for (const id of wish.noteIds) {
    const { title } = campaign.noteRow(id);
    notes.push({ title, blocks: await campaign.noteText(id, job) });
  }

  const sheets = sheetsInBook(campaign);
  const cardPx = sheets.length > MANY_CARDS ? SMALL_CARD_PX : CARD_PX;
  const pictureOf = (file: string, px = cardPx) =>
    wish.pictures && campaign.assetFile(file) ? picturePlace(file, px) : null;
  const mapPicture = ({ url }: MapInfo) => {
    const file = url.slice(ASSET_URL_PREFIX.length);
    return wish.maps && campaign.assetFile(file) ? picturePlace(file, MAP_PX) : null;
  };
  const maps = campaign.maps();
  const inBook = new Map(sheets.map(({ entity }) => [entity.id, entity.name]));
  const cards = sheets.map((sheet) => bookCard(sheet, inBook, pictureOf));
  const worldMaps = maps
    .filter(({ kind }) => kind === 'world')
    .flatMap((map) => named(map.name, mapPicture(map)));
  const coverCard = wish.cover ? campaign.row('entity', wish.cover) : null;
  const coverFile =
    coverCard && canBeCover(coverCard) ? textOf(coverCard.attributes, 'picture') : '';
  // It is chosen by itself, whatever other pictures the book has.
  const chosenCover = campaign.assetFile(coverFile) ? picturePlace(coverFile, MAP_PX) : null;

  return {
    title: wish.title,
    subtitle: wish.subtitle,
    author: wish.author,
    introduction: wish.introduction,
    credits: wish.credits,
    cover: chosenCover ?? worldMaps[0]?.picture ?? null,
    banners: bannersOf(
      cards.filter(({ entity }) => entity.id !== wish.cover),
      (file) => pictureOf(file, BANNER_PX),
    ),
    notes,
    storylines: storylinesOf(campaign),
    cards,
    encounters: campaign.encountersView().encounters.map((encounter) => {
      const map = maps.find(({ id }) => id === encounter.battleMapId);
      return { ...encounter, map: map ? mapPicture(map) : null };
    }),
    maps: worldMaps,
    secrets: wish.secrets,
    rulesCredit: cards.some(isFromRules) ? srdRules().attribution : '',
  };
}

const named = (name: string, picture: string | null): BookPicture[] =>
  picture ? [{ name, picture }] : [];

/** The players' characters are none of the book's, and encounters have a chapter of their own. */
const sheetsInBook = (campaign: Campaign): SheetView[] =>
  campaign
    .search({ query: '' })
    .results.map(({ entity }) => entity)
    .filter(({ type, status }) => type !== 'PC' && (status === 'active' || status === 'resolved'))
    .filter((entity) => !isEncounterCard(entity))
    .map(({ id }) => campaign.sheet(id));

function bookCard(
  { entity, abilities, connections, here }: SheetView,
  inBook: ReadonlyMap<string, string>,
  pictureOf: (file: string) => string | null,
): BookCard {
  const named = entity.type === 'BUILDING' ? textOf(entity.attributes, 'location').trim() : '';
  return {
    entity,
    abilities,
    picture: pictureOf(textOf(entity.attributes, 'picture')),
    parent: inBook.get(entity.parentId ?? '') ?? (named || null),
    connections: connections
      .filter(({ other }) => inBook.has(other.id))
      .map((connection) => ({
        words: connectionWords(entity.name, connection),
        secret: connection.relationship.isSecret,
      })),
    here: (here?.people ?? [])
      .filter(({ houseId }) => !houseId || houseId === entity.id)
      .filter(({ cardId }) => cardId === null || inBook.has(cardId))
      .map(({ id, name }) => ({ name, secret: isSecretlyThere(id, connections) })),
  };
}

/** Whatever else puts them there, a secret link to the place is a secret. */
const isSecretlyThere = (id: string, connections: readonly SheetConnection[]): boolean =>
  connections.some(({ other, relationship }) => other.id === id && relationship.isSecret);

const LINK_WORDS: Record<string, string> = {
  HOSTILE_TO: 'is hostile to',
  ALLIED_WITH: 'is allied with',
  LOCATED_AT: 'is at',
  TIED_TO_QUEST: 'is tied to the quest',
  MEMBER_OF: 'is a member of',
  CONTROLLED_BY: 'is controlled by',
};

function connectionWords(name: string, { relationship, other, outgoing }: SheetConnection): string {
  const words = LINK_WORDS[relationship.type] ?? linkWords(relationship.type);
  return outgoing ? `${name} ${words} ${other.name}` : `${other.name} ${words} ${name}`;
}

function isFromRules({ entity }: BookCard): boolean {
  const { source } = entity.attributes;
  return isRecord(source) && Boolean(source.key);
}

/** The places that most is tied to. */
function bannersOf(
  cards: readonly BookCard[],
  pictureOf: (file: string) => string | null,
): BookPicture[] {
  const weight = ({ entity, connections }: BookCard) => connections.length + 2 * entity.acts.length;
  return cards
    .filter(({ entity }) => entity.type === 'LOCATION' || entity.type === 'BUILDING')
    .sort((a, b) => weight(b) - weight(a))
    .flatMap(({ entity }) => named(entity.name, pictureOf(textOf(entity.attributes, 'picture'))))
    .slice(0, MOST_BANNERS);
}

function storylinesOf(campaign: Campaign): BookStoryline[] {
  const { storylines, acts } = campaign.timeline();
  const actsOf = groupBy(acts, ({ storylineId }) => storylineId);
  return storylines.map(({ storylineId, title, isMajor }) => ({
    title,
    isMajor,
    acts: [...(actsOf.get(storylineId) ?? [])]
      .sort((a, b) => a.number - b.number)
      .map(({ number, title, summary, plannedStartMin, outcomes, cards }) => ({
        number,
        title,
        summary,
        when: formatClock(plannedStartMin),
        outcomes,
        cards: cards.map(({ name }) => name),
      })),
  }));
}
