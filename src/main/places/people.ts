import type { Campaign } from '@main/campaign';
import type { TableRows } from '@main/store/tables';
import { findById } from '@shared/basics/findById';
import { keptWith } from '@shared/basics/keptWith';
import { type Patron, readBuilding } from '@shared/places/building';
import { placeKey } from '@shared/places/whereabouts';

type Card = TableRows['entity'];

/** Somebody who lives, works or stays at a place. */
export interface Somebody {
  /** Their card's; without one "<building id>:<patron id>". */
  id: string;
  name: string;
  card: Card | null;
  /** The building that they belong to, and what its sheet tells of them. */
  house: Card | null;
  patron: Patron | null;
  /** Nothing else puts them here: they have no card, or one that is elsewhere. */
  isOnlyWritten: boolean;
}

export const peopleOperations = {
  /**
   * Everybody at a place, whatever tells of them: their card, a link, or the sheet of a building there.
   * Whoever shows who is somewhere asks this.
   */
  peopleAt(this: Campaign, place: Card): Somebody[] {
    const where = this.whereabouts();
    const houses = where.housesAt(place);
    const people = new Map<string, Somebody>();
    for (const card of where.occupantsOf(place)) {
      const patronIn = (house: Card) => buildingOf(house).patrons.find((one) => isThem(one, card));
      const isOf = (house: Card) => where.belongsTo(card, house) || !!patronIn(house);
      const house = houses.find(isOf) ?? null;
      const patron = (house && patronIn(house)) ?? null;
      // The game master has taken them out of the building.
      if (patron?.removed) continue;
      const { id, name } = card;
      people.set(id, { id, name, card, house, patron, isOnlyWritten: false });
    }
    const known = [...people.values()];
    for (const house of houses) {
      for (const patron of buildingOf(house).patrons) {
        if (patron.removed || known.some(({ card }) => isThem(patron, card!))) continue;
        if (this.isAway(patron)) continue;
        const card = findById(this.cardsInPlay(), patron.entityId ?? '') ?? null;
        const id = card?.id ?? `${house.id}:${patron.id}`;
        const { name } = patron;
        if (!people.has(id)) people.set(id, { id, name, card, house, patron, isOnlyWritten: true });
      }
    }
    return [...people.values()];
  },

  /** Whose card went to History, or was set aside, is nowhere. */
  isAway(this: Campaign, { entityId }: Patron): boolean {
    const status = entityId && this.row('entity', entityId)?.status;
    return status === 'defunct' || status === 'stashed';
  },

  /** The other cards at a place, its encounters among them. */
  thingsAt(this: Campaign, place: Card): Card[] {
    const where = this.whereabouts();
    const people = new Set(where.occupantsOf(place));
    return where.at(place).filter((card) => card.id !== place.id && !people.has(card));
  },
};

const buildingOf = keptWith((house: Card) => readBuilding(house.attributes));

/** Somebody who was written down by name alone is the card of that name here. */
const isThem = ({ entityId, name }: Patron, card: Card): boolean =>
  entityId ? entityId === card.id : placeKey(name) === placeKey(card.name);
