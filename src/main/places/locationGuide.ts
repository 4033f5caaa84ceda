import type { TableRows } from '@main/store/tables';
import { byName } from '@shared/basics/byName';
import { counted } from '@shared/basics/counted';
import { type Attributes, textOf } from '@shared/cards/cards';
import {
  type Building,
  byScore,
  KIND_LABELS,
  type Patron,
  readBuilding,
} from '@shared/places/building';
import { bannerFor, placeBanner } from '@shared/places/buildingBanner';
import type { GuideEntry, LocationGuide } from '@shared/places/locationGuide';
import { PLACE_KIND_LABELS, placeLook } from '@shared/places/places';
import { formatPrice, placePct, priceWord, scaledPrice } from '@shared/places/prices';
import type { Whereabouts } from '@shared/places/whereabouts';
import type { Somebody } from './people';

type Card = TableRows['entity'];

interface OpenBuilding {
  card: Card;
  building: Building;
}

interface GuideSources {
  cards: readonly Card[];
  where: Whereabouts<Card>;
  people: readonly Somebody[];
  /** Whose card went to History, or was set aside. */
  isAway: (patron: Patron) => boolean;
  /** The cards whose name the party knows, and whom it has met. */
  known: ReadonlySet<string>;
  /** The cards that have a region on some map. */
  mapped: ReadonlySet<string>;
  /** The campaign's price scale. */
  campaignPct: number;
}

export function locationGuide(
  location: Pick<Card, 'id' | 'name' | 'attributes'>,
  { cards, where, people, isAway, known, mapped, campaignPct }: GuideSources,
): LocationGuide {
  // A building without a region of its own lies in the place.
  const onMap = ({ id }: Card) => [id, location.id].find((cardId) => mapped.has(cardId)) ?? null;
  const there = new Set(where.at(location));
  const buildings = where
    .buildingsIn(location)
    .sort(byName)
    .map((card) => ({ card, building: withoutRemoved(readBuilding(card.attributes)) }));
  const sights = cards
    .filter((card) => card.type === 'LOCATION' && isInPlay(card) && card.id !== location.id)
    .filter((card) => card.parent_id === location.id || there.has(card))
    .sort(byName);
  const placeScale = placePct(location.attributes);
  const keeperCard = ({ card }: OpenBuilding) =>
    people.find(({ house, patron }) => house?.id === card.id && patron?.keeper)?.card;
  const keeperOf = ({ building }: OpenBuilding) =>
    building.patrons.find((patron) => patron.keeper && !isAway(patron))?.name ?? '';

  return {
    places: [
      ...buildings.map((open) => ({
        ...buildingEntry(open, keeperOf(open), placeScale, campaignPct, known),
        keeperPicture: pictureOf(keeperCard(open)),
        onMap: onMap(open.card),
      })),
      ...sights.map((card) => ({ ...sightEntry(card, known), onMap: onMap(card) })),
    ],
    people: people.map((somebody) =>
      somebody.isOnlyWritten
        ? patronEntry(somebody)
        : personEntry(somebody.card!, (somebody.house ?? location).name, known),
    ),
    rumours: buildings
      .flatMap(({ card, building }) =>
        building.secrets.map(({ score, kind, text }) => ({ score, kind, text, where: card.name })),
      )
      .sort(byScore),
  };
}

function isInPlay({ status }: Card): boolean {
  return status === 'active' || status === 'resolved';
}

function withoutRemoved(building: Building): Building {
  const isKept = (item: { removed?: boolean }) => item.removed !== true;
  return {
    ...building,
    patrons: building.patrons.filter(isKept),
    secrets: building.secrets.filter(isKept),
    rooms: building.rooms.filter(isKept),
    stock: building.stock.filter(isKept),
  };
}

/** The attributes that a card's picture is drawn from. */
function pictureOf(card: Card | null | undefined): Attributes {
  const { picture, picture_frame } = card?.attributes ?? {};
  return { picture, picture_frame };
}

const KEEPER_WORDS = { tavern: 'Barkeeper', shop: 'Shopkeeper', other: 'Keeper' };

function buildingEntry(
  { card, building }: OpenBuilding,
  keeper: string,
  placeScale: number,
  campaignPct: number,
  known: ReadonlySet<string>,
): Omit<GuideEntry, 'onMap'> {
  const { kind, rooms, stock } = building;
  const scale = (placeScale * building.priceScale) / 100;
  const priced = (name: string, price: number) =>
    `${name}, ${formatPrice(scaledPrice(price, campaignPct, scale))}`;
  const freeRooms = rooms.filter(({ status }) => status === 'free');
  const inStock = stock.filter(({ qty }) => qty !== 0);

  return {
    id: card.id,
    cardId: card.id,
    cat: kind === 'other' ? 'building' : kind,
    name: card.name,
    tag: buildingTag(building, text(card, 'shop_type')),
    line: text(card, 'summary') || firstLine(card, 'description'),
    who: keeper,
    known: known.has(card.id),
    facts: facts([
      [KEEPER_WORDS[kind], keeper],
      ['Rooms', rooms.length > 0 && `${freeRooms.length} of ${rooms.length} free`],
      [
        kind === 'tavern' ? 'Menu & stock' : 'Stock',
        stock.length > 0 && stockWords(stock.length, stock.length - inStock.length),
      ],
      ['Prices', priceWord(Math.round(scale))],
    ]),
    listTitle: kind === 'tavern' ? 'Rooms and menu' : 'For sale',
    list: [
      ...freeRooms.slice(0, 2).map((room) => priced(room.name || `Room ${room.no}`, room.price)),
      ...inStock.slice(0, 3).map((item) => priced(item.name, item.price)),
    ].slice(0, 4),
    ...easiestSecret(building),
    picture: pictureOf(card),
    banner: bannerFor(kind, text(card, 'shop_type'), card.name, card.id),
  };
}

function buildingTag({ kind }: Building, shopType: string): string {
  if (kind === 'tavern') return 'Tavern & inn';
  return (kind === 'shop' && shopType) || KIND_LABELS[kind];
}

function stockWords(items: number, soldOut: number): string {
  const count = counted(items, 'item');
  return soldOut > 0 ? `${count}, ${soldOut} sold out` : count;
}

/** What the lowest roll uncovers. */
function easiestSecret(
  { secrets }: Building,
  patronId?: string,
): Pick<GuideEntry, 'secret' | 'secretKind'> {
  const [easiest] = secrets
    .filter((secret) => !patronId || secret.patronId === patronId)
    .sort(byScore);
  if (!easiest) return { secret: '' };
  return { secret: `${easiest.score} · ${easiest.text}`, secretKind: easiest.kind };
}

function sightEntry(card: Card, known: ReadonlySet<string>): Omit<GuideEntry, 'onMap'> {
  const look = placeLook(card.attributes);
  const kind = look.kind && PLACE_KIND_LABELS[look.kind];
  const sights = text(card, 'sights');
  return {
    id: card.id,
    cardId: card.id,
    cat: 'sight',
    name: card.name,
    tag: kind ? `Sight · ${kind}` : 'Sight',
    line: text(card, 'summary') || firstLine(card, 'description'),
    who: '',
    known: known.has(card.id),
    facts: facts([
      ['Kind', kind ?? ''],
      ['Biome', text(card, 'biome')],
      ['Danger', firstLine(card, 'dangers')],
    ]),
    listTitle: 'What’s there',
    list: sights ? [sights] : [],
    secret: firstLine(card, 'notes'),
    picture: pictureOf(card),
    banner: placeBanner(look.kind, look.biome),
  };
}

function personEntry(card: Card, where: string, known: ReadonlySet<string>): GuideEntry {
  return {
    id: card.id,
    cardId: card.id,
    cat: 'person',
    name: card.name,
    tag: card.type === 'MONSTER' ? 'Monster' : 'NPC',
    line: text(card, 'summary') || firstLine(card, 'appearance'),
    who: text(card, 'occupation') || text(card, 'summary'),
    known: known.has(card.id),
    facts: facts([
      ['Occupation', text(card, 'occupation')],
      ['Wants', text(card, 'motivation')],
      ['Voice', text(card, 'voice')],
      ['Personality', text(card, 'personality')],
    ]),
    listTitle: '',
    list: [],
    secret: firstLine(card, 'notes'),
    where,
    picture: pictureOf(card),
    banner: null,
    onMap: null,
  };
}

/**
 * Somebody of a building who isn't among the people here by a card of their own. Who has one all the
 * same is a character of the party, or is elsewhere by now.
 */
function patronEntry(somebody: Somebody): GuideEntry {
  const { id, card: own } = somebody;
  const [house, patron] = [somebody.house!, somebody.patron!];
  const part = patron.keeper ? 'Keeper' : 'Patron';
  return {
    id,
    cardId: own?.id ?? house.id,
    cat: 'person',
    name: patron.name,
    tag: own ? part : `${part} · no card yet`,
    line: patron.desc,
    who: patron.role,
    known: false,
    facts: facts([
      ['Role', patron.role],
      ['Knows', patron.knows],
    ]),
    listTitle: '',
    list: [],
    ...easiestSecret(withoutRemoved(readBuilding(house.attributes)), patron.id),
    where: house.name,
    picture: pictureOf(own),
    banner: null,
    onMap: null,
  };
}

function facts(all: [label: string, value: string | false][]): [string, string][] {
  return all.filter((fact): fact is [string, string] => Boolean(fact[1]));
}

function text({ attributes }: Card, key: string): string {
  return textOf(attributes, key).trim();
}

function firstLine(card: Card, key: string): string {
  return text(card, key).split('\n', 1)[0]!.trim();
}
