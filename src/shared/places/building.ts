import { type Attributes, textOf } from '@shared/cards/cards';
import { z } from 'zod';
import type { placesAttributes } from './attributes';

export const BUILDING_KINDS = ['tavern', 'shop', 'other'] as const;
export type BuildingKind = (typeof BUILDING_KINDS)[number];
export const KIND_LABELS: Record<BuildingKind, string> = {
  tavern: 'Tavern',
  shop: 'Shop',
  other: 'Building',
};

/** The kinds of shop that are offered; the game master can write another. */
export const SHOP_TYPES: readonly string[] = [
  'General store',
  'Blacksmith',
  'Armorer',
  'Weaponsmith',
  'Bowyer and fletcher',
  'Alchemist',
  'Apothecary',
  'Herbalist',
  'Magic shop',
  'Bookseller and scribe',
  'Jeweler',
  'Tailor',
  'Leatherworker',
  'Tinker',
  'Stables',
  'Provisioner',
  'Pawnshop',
  'Curiosity shop',
];

export const BUILDING_SECRET_KINDS = ['rumour', 'secret', 'clue'] as const;
export type BuildingSecretKind = (typeof BUILDING_SECRET_KINDS)[number];
export const SECRET_KIND_LABELS: Record<BuildingSecretKind, string> = {
  rumour: 'Rumour',
  secret: 'Secret',
  clue: 'Clue',
};
/** What the players must roll for a new one, until the game master says otherwise. */
export const SECRET_SCORES: Record<BuildingSecretKind, number> = {
  rumour: 4,
  secret: 10,
  clue: 16,
};

export const ROOM_STATUSES = ['free', 'taken', 'closed'] as const;
export type RoomStatus = (typeof ROOM_STATUSES)[number];
export const ROOM_STATUS_LABELS: Record<RoomStatus, string> = {
  free: 'Free',
  taken: 'Taken',
  closed: 'Not for rent',
};

/** The id of the floor that every building has. */
export const MAIN_FLOOR = 'main';
/** The names that a further floor is offered. */
export const FLOOR_NAMES: readonly string[] = [
  'Basement',
  'Cellar',
  'Upper floor',
  'Second floor',
  'Attic',
  'Tower',
  'Roof',
];

const text = z.string();
const Kept = z.object({
  id: text,
  /** In History: such items stay in their list. */
  removed: z.boolean().optional(),
});
type Kept = z.infer<typeof Kept>;

const BuildingFloor = Kept.extend({
  name: text,
  layout: z.unknown().optional(),
  mapId: text.optional(),
});
export type BuildingFloor = z.infer<typeof BuildingFloor>;

/** Somebody of the building: its keeper, a guest, a customer. */
const Patron = Kept.extend({
  name: text,
  role: text,
  desc: text,
  knows: text,
  floor: text,
  keeper: z.boolean().optional(),
  /** The card that was made for them. */
  entityId: text.optional(),
});
export type Patron = z.infer<typeof Patron>;

const BuildingSecret = Kept.extend({
  kind: z.enum(BUILDING_SECRET_KINDS),
  /** What the players must roll to learn it: 1 to 20. */
  score: z.number(),
  text,
  patronId: text.optional(),
  cardId: text.optional(),
});
export type BuildingSecret = z.infer<typeof BuildingSecret>;

const BuildingRoom = Kept.extend({
  no: text,
  name: text,
  /** In copper pieces, before any price scale; so is that of stock. */
  price: z.number(),
  status: z.enum(ROOM_STATUSES),
  who: text,
  floor: text,
});
export type BuildingRoom = z.infer<typeof BuildingRoom>;

const StockItem = Kept.extend({
  name: text,
  notes: text,
  /** 0 is sold out, null always in stock. */
  qty: z.number().nullable(),
  price: z.number(),
  floor: text,
});
export type StockItem = z.infer<typeof StockItem>;

/** What there is in a building. */
export const BuildingLists = z.object({
  floors: z.array(BuildingFloor),
  patrons: z.array(Patron),
  secrets: z.array(BuildingSecret),
  rooms: z.array(BuildingRoom),
  stock: z.array(StockItem),
});
export type BuildingLists = z.infer<typeof BuildingLists>;

/** What a building card keeps beside the fields of every card. */
export interface Building extends BuildingLists {
  kind: BuildingKind;
  /** In percent. */
  priceScale: number;
  /** The players' latest skill check here. */
  roll: number | null;
}

/** For a new thing of a building; ids only have to differ within one list. */
export const newItemId = (): string => Math.random().toString(36).slice(2, 10);

/** Reads a building from its card's attributes; whatever has the wrong form counts as absent. */
export function readBuilding(attributes: Attributes): Building {
  const { price_scale: priceScale, players_roll: roll } = attributes;
  return {
    kind: BUILDING_KINDS.find((kind) => kind === attributes.building_kind) ?? 'other',
    floors: withMainFloor(readItems<BuildingFloor>(attributes.floors, ['name'], {})),
    patrons: readItems<Patron>(attributes.patrons, ['name'], {
      role: '',
      desc: '',
      knows: '',
      floor: MAIN_FLOOR,
    }),
    secrets: readBuildingSecrets(attributes.secrets),
    rooms: readItems<BuildingRoom>(attributes.rooms, [], {
      no: '',
      name: '',
      price: 0,
      status: 'free',
      who: '',
      floor: MAIN_FLOOR,
    }).map((room) => ({
      ...room,
      status: ROOM_STATUSES.find((status) => status === room.status) ?? 'free',
    })),
    stock: readItems<StockItem>(attributes.stock, ['name'], {
      notes: '',
      qty: null,
      price: 0,
      floor: MAIN_FLOOR,
    }),
    priceScale: isNumber(priceScale) && priceScale > 0 ? priceScale : 100,
    roll: isNumber(roll) ? roll : null,
  };
}

export function readBuildingSecrets(value: unknown): BuildingSecret[] {
  type Read = Omit<BuildingSecret, 'score'> & { score: number | null };
  return readItems<Read>(value, ['text'], { kind: 'secret', score: null })
    .filter((secret): secret is BuildingSecret => secret.score !== null)
    .map((secret) => ({
      ...secret,
      kind: BUILDING_SECRET_KINDS.find((kind) => kind === secret.kind) ?? 'secret',
    }));
}

/** The same without its ties to cards that were deleted for good. */
export const withoutGoneCards = (building: Building, gone: readonly string[]): Building => ({
  ...building,
  patrons: building.patrons.map((one) =>
    gone.includes(one.entityId ?? '') ? { ...one, entityId: undefined } : one,
  ),
  secrets: withoutCards(building.secrets, gone),
});

/** The same with the people whose cards are in History as if they had gone there from the building. */
export const withPeopleInHistory = (building: Building, cardIds: readonly string[]): Building => ({
  ...building,
  patrons: building.patrons.map((one) =>
    cardIds.includes(one.entityId ?? '') ? { ...one, removed: true } : one,
  ),
});

export const withoutCards = (
  secrets: BuildingSecret[],
  gone: readonly string[],
): BuildingSecret[] =>
  secrets.map((one) => (gone.includes(one.cardId ?? '') ? { ...one, cardId: undefined } : one));

type Scored = Pick<BuildingSecret, 'score'>;

/** The nearest score that a secret can have. */
export const clampScore = (score: number): number =>
  Math.min(20, Math.max(1, Math.round(score) || 1));

/** What is learned most easily comes first. */
export const byScore = (a: Scored, b: Scored): number => a.score - b.score;

/** Whether the players have rolled high enough to learn it. */
export const withinScore = ({ score }: Scored, roll: number | null): boolean =>
  roll !== null && score <= roll;

/** What the card of a clue says in short. */
export const clueWords = (attributes: Attributes): string =>
  textOf(attributes, 'summary').trim() || textOf(attributes, 'description').trim();

/** What is learned in a building of a clue that has a card. */
export const clueText = (name: string, words: string): string =>
  words ? `${name}: ${words}` : name;

/** All that an item must have, beside its id and the text that it is known by. */
type Needed<Item> = {
  [Key in keyof Item as undefined extends Item[Key]
    ? never
    : Exclude<Key, 'id' | 'name' | 'text'>]: Item[Key];
};

/** The objects of a list that have an id and the named texts, with what they lack filled in. */
function readItems<Item extends Kept>(
  value: unknown,
  texts: (keyof Item & string)[],
  defaults: Needed<Item> & Partial<Item>,
): Item[] {
  if (!Array.isArray(value)) return [];
  return value
    .filter((item) => ['id', ...texts].every((key) => typeof item?.[key] === 'string'))
    .map((item) => {
      const fitting = Object.entries(defaults).filter(([key, usual]) =>
        hasFormOf(usual, item[key]),
      );
      return {
        ...item,
        ...defaults,
        ...Object.fromEntries(fitting.map(([key]) => [key, item[key]])),
      };
    });
}

/** Where `null` is the usual value, the others are numbers. */
function hasFormOf(usual: unknown, value: unknown): boolean {
  if (usual === null) return value === null || isNumber(value);
  return typeof usual === 'number' ? isNumber(value) : typeof value === typeof usual;
}

function withMainFloor(floors: BuildingFloor[]): BuildingFloor[] {
  if (floors.some(({ id }) => id === MAIN_FLOOR)) return floors;
  return [{ id: MAIN_FLOOR, name: 'Main floor' }, ...floors];
}

function isNumber(value: unknown): value is number {
  return Number.isFinite(value);
}

const BUILDING_KEYS = {
  kind: 'building_kind',
  floors: 'floors',
  patrons: 'patrons',
  secrets: 'secrets',
  rooms: 'rooms',
  stock: 'stock',
  priceScale: 'price_scale',
  roll: 'players_roll',
} satisfies Record<keyof Building, keyof typeof placesAttributes>;

/** The card attributes that change when a part of its building does. */
export function buildingAttrs(part: Partial<Building>): Attributes {
  return Object.fromEntries(
    Object.entries(part).map(([field, value]) => [BUILDING_KEYS[field as keyof Building], value]),
  );
}
