import type { Campaign } from '@main/campaign';
import type { Somebody } from '@main/places/people';
import { toRef } from '@main/store/cardsInPlay';
import type { TableRows } from '@main/store/tables';
import { byName } from '@shared/basics/byName';
import { findById } from '@shared/basics/findById';
import { linkWords } from '@shared/board/links';
import { textOf } from '@shared/cards/cards';
import type { Patron } from '@shared/places/building';
import { notesOf } from '@shared/places/places';
import type { PersonHere, WhereView } from '@shared/sessions/live';
import type { PrepView } from '@shared/sessions/prep';
import { isEncounterCard } from '@shared/store/cardTypes';
import { readStatBlock, statLine } from '@shared/store/statBlock';
import { cameFrom, headingTo, routeOf } from './partyRoute';
import { whereTips } from './whereTips';

const WHERE_VIEW = Symbol('where');

type Card = TableRows['entity'];

export const whereViewOperations = {
  liveWhere(this: Campaign): WhereView {
    return this.whileUnchanged(WHERE_VIEW, () => viewWhere(this));
  },

  setHeading(this: Campaign, locationId: string | null): void {
    const label = locationId
      ? `The party heads to ${this.entityRow(locationId).name}`
      : 'The party heads nowhere in particular';
    this.setSetting('heading_location_id', locationId, label);
  },
};

function viewWhere(campaign: Campaign): WhereView {
  const party = campaign.partyNow();
  const placeId = campaign.partyPlaceId();
  const place = placeId ? campaign.entityRow(placeId) : null;
  const prep = campaign.prepFor();
  const places = campaign
    .cardsByName()
    .filter(({ status }) => status !== 'stashed')
    .flatMap(({ id, name, type }) =>
      type === 'LOCATION' || type === 'BUILDING' ? [{ id, name, type }] : [],
    );
  const heading = headingTo(campaign, party);
  const around = place && placeAround(campaign, place);
  const where = {
    place: place && {
      locationId: place.id,
      name: place.name,
      notes: notesOf(place.attributes),
      inside: around?.name ?? null,
    },
    isOnRoad: !!party?.road,
    isOnMap: party !== null,
    hasMap: campaign.maps().some(({ kind }) => kind === 'world'),
    cameFrom: cameFrom(campaign, party),
    headingTo: heading,
    route: party && routeOf(campaign, party, heading),
    places,
    ...(place ? whatIsAt(campaign, place, around, prep) : NOTHING_THERE),
  };
  const buildings = place ? campaign.whereabouts().buildingsIn(place) : [];
  const tips = whereTips(where, prep, new Set(buildings.map(({ id }) => id)));
  const placing = 'Say where the party is to see who and what is around them.';
  return { ...where, tips: party || place ? tips : [placing, ...tips] };
}

/** The place that another lies in; a building tells it as every card does. */
function placeAround(campaign: Campaign, place: Card): Card | null {
  if (place.parent_id) return campaign.row('entity', place.parent_id);
  const where = campaign.whereabouts();
  const isAround = (card: Card) =>
    card.type === 'LOCATION' && where.at(card).some(({ id }) => id === place.id);
  return (place.type === 'BUILDING' && campaign.cardsInPlay().find(isAround)) || null;
}

type AtPlace = Pick<WhereView, 'people' | 'things' | 'nearby' | 'secrets' | 'encounters'>;
const NOTHING_THERE: AtPlace = { people: [], things: [], nearby: [], secrets: [], encounters: [] };

/** Who and what is at a place. */
function whatIsAt(
  campaign: Campaign,
  place: Card,
  around: Card | null,
  prep: PrepView | null,
): AtPlace {
  const where = campaign.whereabouts();
  const people = campaign.peopleAt(place).filter(({ card }) => card?.type !== 'PC');
  const here = where.at(place);
  const known = campaign.knownOfCards();
  const clues = here.filter(({ id, type }) => type === 'CLUE' && !known.get(id)?.has('met'));
  return {
    people: peopleHere(campaign, people, prep),
    things: campaign
      .thingsAt(place)
      .filter((card) => !isEncounterCard(card))
      .map(toRef),
    nearby: around
      ? where
          .at(around)
          .filter(({ id, type }) => type === 'LOCATION' && id !== place.id)
          .map(toRef)
      : [],
    secrets: [
      ...secretLinks(campaign, new Set([place, ...people].map(({ id }) => id))),
      ...clues.map(({ id, name }) => ({ id, source: 'card' as const, text: name })),
    ],
    encounters: encountersAt(campaign, place),
  };
}

/** Those on the prep sheet first, then those the party has met. */
function peopleHere(
  campaign: Campaign,
  people: readonly Somebody[],
  prep: PrepView | null,
): PersonHere[] {
  const known = campaign.knownOfCards();
  const npcLines = (prep?.items ?? []).filter(({ kind }) => kind === 'npc');
  const key = new Set(npcLines.map(({ entityId }) => entityId));
  return people
    .map(({ id, name, card, house, patron }) => {
      const attributes = card?.attributes ?? {};
      const block = readStatBlock(attributes.statblock);
      const { picture, picture_frame } = attributes;
      return {
        id,
        key: house && patron ? `${house.id}:${patron.id}` : id,
        cardId: card?.id ?? house!.id,
        written: card ? null : { buildingId: house!.id, patronId: patron!.id },
        name,
        type: card?.type ?? ('NPC' as const),
        met: known.get(id)?.has('met') === true,
        keyNpc: key.has(id),
        notes: card ? textOf(attributes, 'notes').trim() : writtenNotes(patron!),
        stat: block ? statLine(block) : '',
        portrait: { attributes: { picture, picture_frame } },
      };
    })
    .sort(
      (a, b) =>
        Number(b.keyNpc) - Number(a.keyNpc) || Number(b.met) - Number(a.met) || byName(a, b),
    );
}

const writtenNotes = ({ role, desc, knows }: Patron): string =>
  [role, desc, knows && `Knows: ${knows}`].filter(Boolean).join('. ');

/** What the links of the cards here hide from the party, in its own words where it has any. */
function secretLinks(campaign: Campaign, here: ReadonlySet<string>): WhereView['secrets'] {
  const known = campaign.knownLinks();
  const learnt = campaign.knownSecrets();
  const secrets = campaign.secretMap();
  const cards = campaign.cardsInPlay();
  const texts = new Map<string, string>();
  for (const link of campaign.allRows('relationship')) {
    const { id, is_secret, status, source_id, target_id, secret_id } = link;
    const isOfHere = here.has(source_id) || here.has(target_id);
    if (!is_secret || status !== 'active' || !isOfHere) continue;
    // Nobody in History has a secret left.
    if (!findById(cards, source_id) || !findById(cards, target_id)) continue;
    if (known.has(id) || learnt.has(secret_id ?? '')) continue;
    const words = campaign.toRelationshipView(link, secrets).description.trim();
    const sentence = `${campaign.nameOf(source_id)} ${linkWords(link.type)} ${campaign.nameOf(target_id)}`;
    // A secret about two people here is one secret.
    const text = words || sentence;
    if (!texts.has(text)) texts.set(text, id);
  }
  return [...texts].map(([text, id]) => ({ id, source: 'string', text }));
}

const encountersAt = (campaign: Campaign, place: Card): WhereView['encounters'] =>
  campaign
    .whereabouts()
    .encountersAt(place)
    .map(({ id }) => campaign.encounterView(id))
    .map(({ id, name, difficulty, runs, round }) => ({
      id,
      name,
      rating: difficulty.rating,
      runs: runs.length,
      round,
    }));
