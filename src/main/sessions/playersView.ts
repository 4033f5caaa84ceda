import type { Campaign } from '@main/campaign';
import type { KnownOfCards } from '@main/cards/partyKnows';
import type { TableRows } from '@main/store/tables';
import { byName } from '@shared/basics/byName';
import { findById } from '@shared/basics/findById';
import { upperFirst } from '@shared/basics/upperFirst';
import { linkWords } from '@shared/board/links';
import { dayOfMinutes, formatClock, timeText } from '@shared/calendar/clock';
import { formatDay } from '@shared/calendar/dates';
import { occurrences } from '@shared/calendar/events';
import { lookOn } from '@shared/calendar/moonLooks';
import { activeMoons, moonAt } from '@shared/calendar/moons';
import { weatherAt } from '@shared/calendar/weather';
import { textOf } from '@shared/cards/cards';
import { placeLook } from '@shared/places/places';
import type { PartyNow } from '@shared/places/travel/travel';
import type { PlayersMap, PlayersPerson, PlayersView } from '@shared/sessions/players';
import { ASSET_URL_PREFIX } from '@shared/store/assets';
import type { EntityType, KnowledgeField } from '@shared/store/cardTypes';
import { readStatBlock, statLine } from '@shared/store/statBlock';
import { cameFrom, headingTo } from './partyRoute';

const PLAYERS_VIEW = Symbol('players');

type Card = TableRows['entity'];

export const playersViewOperations = {
  /** What the party has seen or found out by now. */
  playersView(this: Campaign): PlayersView {
    return this.whileUnchanged(PLAYERS_VIEW, () => viewForPlayers(this));
  },
};

/** Each part takes what may be known and adds nothing to it: a full view with parts left out would leak. */
function viewForPlayers(campaign: Campaign): PlayersView {
  const now = campaign.clockMin();
  const known = campaign.knownOfCards();
  const party = campaign.partyNow();
  const from = cameFrom(campaign, party);
  const goal = headingTo(campaign, party);
  // On the road the party is in no place, whatever region it walks through.
  const placeId = party?.road ? null : campaign.partyPlaceId();
  const place = placeId ? campaign.entityRow(placeId) : null;
  return {
    campaignName: campaign.info().name,
    when: formatClock(now),
    sky: skyOver(campaign, now),
    recap: latestRecap(campaign),
    place: place && {
      name: place.name,
      inside: place.parent_id && campaign.nameOf(place.parent_id),
      notes: noteOn(place),
    },
    cameFrom: from?.locationId ? from.name : null,
    headingTo: goal && { name: goal.name, isUnderWay: goal.arriveMin !== null },
    people: peopleMet(campaign, known),
    discoveries: discoveries(campaign, now),
    connections: connections(campaign, known, now),
    map: party && mapOf(campaign, party, place, known),
    dates: datesKnown(campaign, now),
  };
}

/** What the players themselves keep of a card. */
const noteOn = ({ attributes }: Card): string => textOf(attributes, 'player_notes').trim();

function skyOver(campaign: Campaign, minutes: number): PlayersView['sky'] {
  const def = campaign.calendar();
  const [moon] = activeMoons(def);
  return {
    minutes,
    weather: weatherAt(def, campaign.weatherDays(), minutes).kind,
    moonPhase: moon ? moonAt(def, moon, minutes).phase : 0.5,
    moonLook: moon && lookOn(moon.looks, dayOfMinutes(minutes)),
  };
}

function latestRecap(campaign: Campaign): PlayersView['recap'] {
  const isTold = "status = 'active' AND trim(player_recap, char(9, 10, 13, 32)) != ''";
  const [session] = campaign.rows('session', `${isTold} ORDER BY number DESC LIMIT 1`);
  if (!session) return null;
  const { number, start_min, end_min, player_recap: text } = session;
  const when = formatDay(campaign.calendar(), dayOfMinutes(end_min ?? start_min));
  return { number, when, text };
}

const CAN_BE_MET: ReadonlySet<EntityType> = new Set(['NPC', 'FACTION', 'MONSTER']);

/** Who is in History was met all the same. */
function peopleMet(campaign: Campaign, known: KnownOfCards): PlayersPerson[] {
  const places = campaign.believedPlaces();
  return [...known.keys()]
    .map((id) => campaign.row('entity', id))
    .filter((card) => card !== null)
    .filter(({ type }) => CAN_BE_MET.has(type))
    .map((card) => personOf(card, known.get(card.id)!, places.get(card.id)))
    .sort(byName);
}

function personOf(
  card: Card,
  known: ReadonlySet<KnowledgeField>,
  place: string | undefined,
): PlayersPerson {
  const { id, type, name, attributes } = card;
  const block = known.has('statblock') ? readStatBlock(attributes.statblock) : null;
  const text = (field: KnowledgeField) =>
    known.has(field) ? textOf(attributes, field).trim() : '';
  const facts = [
    { label: 'Where', value: known.has('location') ? (place ?? '') : '' },
    { label: 'Wants', value: text('motivation') },
    { label: 'Seen in a fight', value: block ? statLine(block) : '' },
    { label: 'About', value: text('bio') },
    { label: 'Note', value: noteOn(card) },
  ];
  return {
    id,
    type,
    name: known.has('name') ? name : 'A stranger',
    facts: facts.filter(({ value }) => value),
  };
}

interface Found {
  id: string;
  title: string;
  text: string;
  session: number | null;
  secretId: string | null;
  sinceMin: number;
}

/** What came out on a prep sheet, and what they learnt of a card: a secret once, whichever it was. */
function discoveries(campaign: Campaign, now: number): PlayersView['discoveries'] {
  const ticked = campaign.db
    .prepare<[], Found>(
      `SELECT line.id, line.title, line.body AS text, sheet.number AS session,
         line.secret_id AS secretId, coalesce(line.done_at_min, 0) AS sinceMin
       FROM prep_item AS line JOIN session_prep AS sheet ON sheet.id = line.prep_id
       WHERE line.kind = 'discovery' AND line.done AND line.status = 'active'
         AND sheet.status = 'active'
       ORDER BY line.rowid`,
    )
    .all();
  const learnt = [...campaign.knownLinks()].flatMap(([linkId, sinceMin]): Found[] => {
    const secret = secretOf(campaign, linkId);
    if (!secret) return [];
    const { id, text } = secret;
    return [{ id, title: '', text, session: null, secretId: id, sinceMin }];
  });
  const found = new Map<string, Found>();
  for (const one of [...ticked, ...learnt]) {
    const key = one.secretId ?? one.id;
    if (one.sinceMin <= now && !found.has(key)) found.set(key, one);
  }
  return [...found.values()]
    .sort((a, b) => a.sinceMin - b.sinceMin)
    .map(({ id, title, text, session }) => ({ id, title, text, session }));
}

/** The secret or clue behind a link, where it has words: they say it all. */
function secretOf(campaign: Campaign, linkId: string): TableRows['secret'] | null {
  const link = campaign.row('relationship', linkId);
  const secret = link?.status === 'active' && link.secret_id ? link.secret_id : null;
  const row = secret && campaign.secretMap().get(secret);
  return row && row.kind !== 'connection' && row.text.trim() ? row : null;
}

/**
 * "Mira member of The Drowned Guard". Who hasn't been named is a stranger here, too, and who is in
 * History is not told of.
 */
function connections(campaign: Campaign, known: KnownOfCards, now: number): string[] {
  const cards = campaign.cardsInPlay();
  const nameOf = ({ id, type, name }: Card): string => {
    const isHidden = CAN_BE_MET.has(type) && !known.get(id)?.has('name');
    return isHidden ? 'a stranger' : name;
  };
  return [...campaign.knownLinks()].flatMap(([linkId, since]) => {
    const link = since <= now ? campaign.row('relationship', linkId) : null;
    if (link?.status !== 'active' || secretOf(campaign, linkId)) return [];
    const [source, target] = [findById(cards, link.source_id), findById(cards, link.target_id)];
    if (!source || !target) return [];
    return upperFirst(`${nameOf(source)} ${linkWords(link.type)} ${nameOf(target)}`);
  });
}

/** The map the party is on, with the places where somebody of it has been; null before there are any. */
function mapOf(
  campaign: Campaign,
  party: PartyNow,
  place: Card | null,
  known: KnownOfCards,
): PlayersMap | null {
  const { id, name, image_path, width, height } = campaign.mapRow(party.mapId);
  // A region that was drawn around the party later counts, too.
  const here = [place?.id, place?.parent_id];
  const places = campaign
    .mapPlaces(party.mapId)
    .filter(({ locationId }) => here.includes(locationId) || known.get(locationId)?.has('met'));
  if (places.length === 0) return null;
  const { partyName, partyColour } = campaign.info();
  return {
    id,
    name,
    url: `${ASSET_URL_PREFIX}${image_path}`,
    width,
    height,
    regions: places.map(({ id, locationId, name, polygon }) => {
      const card = campaign.entityRow(locationId);
      const { kind } = placeLook(card.attributes);
      return { id, name, kind, polygon, note: noteOn(card) };
    }),
    party: place && {
      name: partyName,
      colour: partyColour,
      face: campaign.partyFace(),
      x: party.x,
      y: party.y,
      way: campaign.partyWay()?.behind ?? [],
    },
  };
}

const DAYS_AHEAD = 400;
const MOST_DATES = 12;

/** The next time of each event that the players know of. */
function datesKnown(campaign: Campaign, now: number): PlayersView['dates'] {
  const def = campaign.calendar();
  const today = dayOfMinutes(now);
  const events = campaign.calendarEvents().filter(({ known }) => known);
  const next = new Map(
    occurrences(def, events, today, today + DAYS_AHEAD)
      .reverse()
      .map((occurrence) => [occurrence.event.id, occurrence]),
  );
  return [...next.values()]
    .sort((a, b) => a.startMin - b.startMin)
    .slice(0, MOST_DATES)
    .map(({ event, startDay, startMin }) => {
      const day = startDay === today ? 'Today' : formatDay(def, startDay);
      return {
        when: event.allDay ? day : `${day} · ${timeText(startMin)}`,
        title: event.title,
        notes: event.showNotes ? event.notes.trim() : '',
      };
    });
}
