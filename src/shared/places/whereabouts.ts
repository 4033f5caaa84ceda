import { placeOfId } from '@shared/basics/findById';
import { FollowingGroups } from '@shared/basics/followingGroups';
import { RowByRow } from '@shared/basics/rowByRow';
import type { Attributes } from '@shared/cards/cards';
import { isEncounterCard } from '@shared/store/cardTypes';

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
 * link points to. It follows all cards and links, and is asked for many places; every answer is in the
 * order of the cards, without cards that are set aside or in History.
 */
export class Whereabouts<Card extends PlacedCard> {
  private readonly present = new RowByRow<Card, Card>();
  private cards: readonly Card[] = [];
  private readonly byLocation = new FollowingGroups<Card>(({ attributes: { location } }) =>
    typeof location === 'string' ? placeKey(location) : null,
  );
  private readonly linksTo = new FollowingGroups<LiveLink>(({ targetId }) => targetId);
  private readonly linksFrom = new FollowingGroups<LiveLink>(({ sourceId }) => sourceId);

  follow(cards: readonly Card[], links: readonly LiveLink[]): this {
    this.cards = this.present.of(cards, (card) =>
      card.status === 'active' || card.status === 'resolved' ? card : null,
    );
    this.byLocation.follow(this.cards);
    this.linksTo.follow(links);
    this.linksFrom.follow(links);
    return this;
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

  /** The buildings of a place; a building is one itself. */
  housesAt(place: Named): Card[] {
    const own = this.cards[placeOfId(this.cards, place.id) ?? -1];
    return [...(own?.type === 'BUILDING' ? [own] : []), ...this.buildingsIn(place)];
  }

  /** The people and monsters at a place, or belonging to one of its buildings. */
  occupantsOf(place: Named): Card[] {
    const ids = this.idsAt(place);
    for (const building of this.housesAt(place)) ids.push(...this.idsOf(building));
    return this.inOrder(ids).filter(({ type }) => type === 'NPC' || type === 'MONSTER');
  }

  /** The encounters planned at a place or in one of its buildings. */
  encountersAt(place: Named): Card[] {
    const ids = [place, ...this.buildingsIn(place)].flatMap((there) => [
      ...this.idsAt(there),
      ...this.idsTo(there, ['IN_ENCOUNTER']),
    ]);
    return this.inOrder(ids).filter(isEncounterCard);
  }

  /** Whether a card names a building as its location, or is tied to it by any link. */
  belongsTo(card: Named, building: Named): boolean {
    return this.idsOf(building).includes(card.id);
  }

  private idsAt(place: Named): string[] {
    return [...this.idsNaming(place), ...this.idsTo(place, ['LOCATED_AT'])];
  }

  private idsNaming({ name }: Named): string[] {
    return this.byLocation.of(placeKey(name)).map(({ id }) => id);
  }

  private idsTo({ id }: Named, types?: readonly string[]): string[] {
    const links = this.linksTo.of(id);
    return links.filter(({ type }) => !types || types.includes(type)).map((link) => link.sourceId);
  }

  private idsOf(building: Named): string[] {
    const from = this.linksFrom.of(building.id).map(({ targetId }) => targetId);
    return [...this.idsNaming(building), ...this.idsTo(building), ...from];
  }

  private inOrder(ids: string[]): Card[] {
    const places = [...new Set(ids)]
      .map((id) => placeOfId(this.cards, id))
      .filter((at) => at !== undefined);
    return places.sort((a, b) => a - b).map((at) => this.cards[at]!);
  }
}

/** Places are told apart by name, whatever the letter case and the blanks around it. */
export function placeKey(name: string): string {
  return name.trim().toLowerCase();
}
