import type { Campaign } from '@main/campaign';
import type { TableRows } from '@main/store/tables';
import { byName } from '@shared/basics/byName';
import { findById } from '@shared/basics/findById';
import { linkWords } from '@shared/board/links';
import { textOf } from '@shared/cards/cards';
import { notesOf } from '@shared/places/places';
import type { PersonHere, WhereView } from '@shared/sessions/live';
import type { PrepView } from '@shared/sessions/prep';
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
    .filter(({ type, status }) => type === 'LOCATION' && status !== 'stashed')
    .map(({ id, name }) => ({ id, name }));
  const heading = headingTo(campaign, party);
  const where = {
    place: place && {
      locationId: place.id,
      name: place.name,
      notes: notesOf(place.attributes),
      inside: place.parent_id && campaign.nameOf(place.parent_id),
    },
    isOnRoad: !!party?.road,
    isOnMap: party !== null,
    cameFrom: cameFrom(campaign, party),
    headingTo: heading,
    route: party && routeOf(campaign, party, heading),
    places,
    ...(place ? around(campaign, place, prep) : { people: [], secrets: [], encounters: [] }),
  };
  const buildings = place ? campaign.whereabouts().buildingsIn(place) : [];
  const tips = whereTips(where, prep, new Set(buildings.map(({ id }) => id)));
  const placing = 'Say where the party is to see who and what is around them.';
  return { ...where, tips: party || place ? tips : [placing, ...tips] };
}

/** Who and what is at a place. */
function around(
  campaign: Campaign,
  place: Card,
  prep: PrepView | null,
): Pick<WhereView, 'people' | 'secrets' | 'encounters'> {
  const where = campaign.whereabouts();
  const people = where.occupantsOf(place);
  const here = where.at(place);
  const known = campaign.knownOfCards();
  const clues = here.filter(({ id, type }) => type === 'CLUE' && !known.get(id)?.has('met'));
  return {
    people: peopleHere(campaign, people, prep),
    secrets: [
      ...secretLinks(campaign, new Set([place, ...people].map(({ id }) => id))),
      ...clues.map(({ id, name }) => ({ id, source: 'card' as const, text: name })),
    ],
    encounters: encountersAt(campaign, place),
  };
}

/** Those on the prep sheet first, then those the party has met. */
function peopleHere(campaign: Campaign, people: Card[], prep: PrepView | null): PersonHere[] {
  const known = campaign.knownOfCards();
  const npcLines = (prep?.items ?? []).filter(({ kind }) => kind === 'npc');
  const key = new Set(npcLines.map(({ entityId }) => entityId));
  return people
    .map(({ id, name, type, attributes }) => {
      const block = readStatBlock(attributes.statblock);
      const { picture, picture_frame } = attributes;
      return {
        id,
        name,
        type,
        met: known.get(id)?.has('met') === true,
        keyNpc: key.has(id),
        notes: textOf(attributes, 'notes').trim(),
        stat: block ? statLine(block) : '',
        portrait: { attributes: { picture, picture_frame } },
      };
    })
    .sort(
      (a, b) =>
        Number(b.keyNpc) - Number(a.keyNpc) || Number(b.met) - Number(a.met) || byName(a, b),
    );
}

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
