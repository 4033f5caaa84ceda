import { replaceById } from '@shared/basics/replaceById';
import type { EntityView } from '@shared/cards/cards';
import type { CardPatch } from '@shared/cards/requests';
import type { PersonThere } from '@shared/cards/sheet';
import {
  type Building,
  type BuildingFloor,
  buildingAttrs,
  MAIN_FLOOR,
  type Patron,
  readBuilding,
  withoutGoneCards,
  withPeopleInHistory,
} from '@shared/places/building';
import { formatPrice, scaledPrice } from '@shared/places/prices';
import { createContext, useContext, useMemo, useState } from 'react';
import { createStore, type StoreApi, useStore } from 'zustand';

/** What changes while the pointer moves or a figure is typed: only what shows it is drawn again. */
interface AtHand {
  /** The number of the room that is pointed at. */
  room: string | null;
  /** The players' roll while it is typed. */
  typedRoll?: number | null;
}

/** The sheet that a building stands on hands these over. */
interface Host {
  card: EntityView;
  /** The price scales around it, in percent: the campaign's and the place's. */
  campaignPct: number;
  placePct: number;
  /** The cards its people and secrets had that were deleted for good. */
  goneCards?: readonly string[];
  /** The cards of its people that are in History. */
  peopleInHistory?: readonly string[];
  /** All who live or work there. */
  people?: readonly PersonThere[];
  fieldId: (part: string) => string;
  updateFromNewest: (change: (card: EntityView) => CardPatch | null) => Promise<unknown>;
}

export interface OpenBuilding extends Pick<Host, 'card' | 'campaignPct' | 'placePct' | 'fieldId'> {
  building: Building;
  /** Those that aren't in History. */
  floors: BuildingFloor[];
  floor: BuildingFloor;
  showFloor: (id: string) => void;
  /** What a base price is here, to say aloud. */
  priceHere: (cp: number) => string;
  /** "1.46" */
  multiplier: string;
  /** Not of somebody whose card was set aside. */
  isThere: (patron: Patron) => boolean;
  /** Not only the building has put them into History: their card is there. */
  isInHistory: (patron: Patron) => boolean;
  /** Changes a part of the newest building; null for no change. */
  change: (part: (newest: Building) => Partial<Building> | null) => Promise<unknown>;
  atHand: StoreApi<AtHand>;
}

export const BuildingContext = createContext<OpenBuilding | null>(null);

/** The building whose sheet is around this. */
export const useBuilding = (): OpenBuilding => useContext(BuildingContext)!;

export const useAtHand = <T>(select: (now: AtHand) => T): T =>
  useStore(useBuilding().atHand, select);

/** The players' last skill check here, as it stands in its field. */
export function useRoll(): number | null {
  const typed = useAtHand((now) => now.typedRoll);
  const { roll } = useBuilding().building;
  return typed === undefined ? roll : typed;
}

const NONE: readonly never[] = [];

/** Null for a card that is no building. */
export function useOpenBuilding({
  card,
  campaignPct,
  placePct,
  goneCards = NONE,
  peopleInHistory = NONE,
  people = NONE,
  fieldId,
  updateFromNewest,
}: Host): OpenBuilding | null {
  const { type, attributes } = card;
  const [floorId, showFloor] = useState(MAIN_FLOOR);
  // Whom a link or their own card puts here: to keep them is to change something of them.
  const linked = useMemo(
    () => people.filter(({ isWritten }) => !isWritten).map(asPatron),
    [people],
  );
  const building = useMemo(() => {
    if (type !== 'BUILDING') return null;
    const stored = withoutGoneCards(readBuilding(attributes), goneCards);
    return withPeople(withPeopleInHistory(stored, peopleInHistory), linked);
  }, [type, attributes, goneCards, peopleInHistory, linked]);
  const [atHand] = useState(() => createStore<AtHand>(() => ({ room: null })));
  if (!building) return null;

  const floors = withoutRemoved(building.floors);
  const around = (campaignPct * placePct) / 100;
  return {
    card,
    campaignPct,
    placePct,
    fieldId,
    building,
    floors,
    floor: floors.find(({ id }) => id === floorId) ?? floors[0]!,
    showFloor,
    priceHere: (cp) => formatPrice(scaledPrice(cp, around, building.priceScale)),
    isThere: ({ entityId }) =>
      !entityId || goneCards.includes(entityId) || people.some(({ id }) => id === entityId),
    isInHistory: ({ entityId = '' }) => peopleInHistory.includes(entityId),
    multiplier: ((around * building.priceScale) / 10_000).toFixed(2),
    change: (part) =>
      updateFromNewest(({ attributes }) => {
        const changed = part(withPeople(readBuilding(attributes), linked));
        if (!changed) return null;
        const patrons = changed.patrons?.filter((patron) => !linked.includes(patron));
        return { attributes: buildingAttrs({ ...changed, ...(patrons && { patrons }) }) };
      }),
    atHand,
  };
}

const withPeople = (building: Building, linked: readonly Patron[]): Building => ({
  ...building,
  patrons: [...building.patrons, ...linked],
});

const asPatron = ({ id, name, role }: PersonThere): Patron => ({
  id,
  name,
  role,
  desc: '',
  knows: '',
  floor: MAIN_FLOOR,
  entityId: id,
});

interface Item {
  id: string;
  removed?: boolean;
}

export const withoutRemoved = <Kept extends Item>(items: readonly Kept[]): Kept[] =>
  items.filter(({ removed }) => removed !== true);

type Lists = 'patrons' | 'secrets' | 'rooms' | 'stock' | 'floors';

/** The ways to change one of the building's lists. */
export function useBuildingList<Key extends Lists>(key: Key) {
  const { building, change } = useBuilding();
  type One = Building[Key][number];
  const changeList = (list: (newest: One[]) => One[]) =>
    change((newest) => ({ [key]: list(newest[key] as One[]) }));
  return {
    all: building[key] as One[],
    changeList,
    add: (item: One) => changeList((newest) => [...newest, item]),
    /** Answers `undefined` when it failed, so that a field keeps what was typed. */
    set: (id: string, patch: Partial<One>) =>
      changeList((newest) => replaceById(newest, id, patch)),
  };
}
