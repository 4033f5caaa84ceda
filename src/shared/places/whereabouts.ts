import type { Attributes } from '@shared/cards/cards';
import { addToGroup, groupBy } from '@shared/store/groupBy';

export interface PlacedCard {
  id: string;
  type: string;
  name: string;
  status: string;
  attributes: Attributes;
}

/** An active link between two cards. */
export interface LiveLink {
  sourceId: string;
  targetId: string;
  type: string;
}

type Named = Pick<PlacedCard, 'id' | 'name'>;

/**
 * Who and what is where: a card is at a place that its `location` names, or that a "located at"
 * link points to. Built once of all cards and links, then asked for many places; every answer is
 * in the order of the cards, without cards that are set aside or in History.
 */
export class Whereabouts<Card extends PlacedCard> {
  private readonly order = new Map<string, number>();
  private readonly cards: Card[];
  private readonly byLocation = new Map<string, string[]>();
  private readonly linksTo: Map<string, LiveLink[]>;
  private readonly linksFrom: Map<string, LiveLink[]>;

  constructor(cards: readonly Card[], links: readonly LiveLink[]) {
    this.cards = cards.filter(({ status }) => status === 'active' || status === 'resolved');
    for (const [index, card] of this.cards.entries()) {
      this.order.set(card.id, index);
      const location = card.attributes.location;
      if (typeof location === 'string') addToGroup(this.byLocation, placeKey(location), card.id);
    }
    this.linksTo = groupBy(links, ({ targetId }) => targetId);
    this.linksFrom = groupBy(links, ({ sourceId }) => sourceId);
  }

  /** The cards at the place itself. */
  at(place: Named): Card[] {
    return this.inOrder(this.idsAt(place));
  }

  /** The cards from which such a link leads to the place. */
  linkedTo(place: Named, types: readonly string[]): Card[] {
    return this.inOrder(this.idsTo(place, types));
  }

  buildingsIn(place: Named): Card[] {
    return this.at(place).filter(({ type }) => type === 'BUILDING');
  }

  /** The people and monsters at a place, or belonging to one of its buildings. */
  occupantsOf(place: Named): Card[] {
    const ids = this.idsAt(place);
    for (const building of this.buildingsIn(place)) ids.push(...this.idsOf(building));
    return this.inOrder(ids).filter(({ type }) => type === 'NPC' || type === 'MONSTER');
  }

  /** Whether a card names a building as its location, or is tied to it by any link. */
  belongsTo(card: Named, building: Named): boolean {
    return this.idsOf(building).includes(card.id);
  }

  private idsAt(place: Named): string[] {
    const named = this.byLocation.get(placeKey(place.name)) ?? [];
    return [...named, ...this.idsTo(place, ['LOCATED_AT'])];
  }

  private idsTo({ id }: Named, types?: readonly string[]): string[] {
    const links = this.linksTo.get(id) ?? [];
    return links.filter(({ type }) => !types || types.includes(type)).map((link) => link.sourceId);
  }

  private idsOf(building: Named): string[] {
    const named = this.byLocation.get(placeKey(building.name)) ?? [];
    const from = this.linksFrom.get(building.id) ?? [];
    return [...named, ...this.idsTo(building), ...from.map(({ targetId }) => targetId)];
  }

  private inOrder(ids: string[]): Card[] {
    const places = [...new Set(ids)]
      .map((id) => this.order.get(id))
      .filter((at) => at !== undefined);
    return places.sort((a, b) => a - b).map((at) => this.cards[at]!);
  }
}

/** Places are told apart by name, whatever the letter case and the blanks around it. */
export function placeKey(name: string): string {
  return name.trim().toLowerCase();
}
