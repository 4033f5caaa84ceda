import type { Campaign } from '@main/campaign';
import { companionOf } from '@main/cards/companions';
import type { TableRows } from '@main/store/tables';
import { byName } from '@shared/basics/byName';
import { findById } from '@shared/basics/findById';
import { groupBy } from '@shared/basics/groupBy';
import { isRecord } from '@shared/basics/isRecord';
import { keptWith } from '@shared/basics/keptWith';
import { textOf } from '@shared/cards/cards';
import { adaptation, DIFFICULTIES, rateEncounter } from '@shared/combat/budgets';
import { type EncounterStory, readStory } from '@shared/combat/encounterStory';
import type {
  EncounterCreatureView,
  EncounterPc,
  EncountersView,
  EncounterView,
} from '@shared/combat/encounters';
import { limitedUses } from '@shared/combat/fight/creatureTexts';
import { hasLair, ratingNow } from '@shared/combat/fight/lair';
import { readFollow } from '@shared/places/follow';
import { readSketch } from '@shared/places/sketch';
import { xpForCr } from '@shared/stats/challengeRatings';
import { isEncounterCard } from '@shared/store/cardTypes';
import { readStatBlock, statFigures, statLine } from '@shared/store/statBlock';
import { isInLair } from './lairs';

const ENCOUNTERS = Symbol('encounters');
const ENCOUNTERS_OF_CARD = Symbol('encounters of');
const ENCOUNTER_CARDS = Symbol('encounter cards');
const FIGHTERS = Symbol('fighters');
const PLACES = Symbol('places');
const BUILDINGS = Symbol('buildings');
const OPEN_PLACES = Symbol('open places');
const PLACES_OF_CARDS = Symbol('places of cards');
const CARDS_ON_ANY_BOARD = Symbol('cards on any board');

type Card = TableRows['entity'];
type Creature = Omit<EncounterCreatureView, 'rowId' | 'count' | 'notes' | 'isAlly' | 'inLair'> & {
  isDweller: boolean;
};

export const encounterViewOperations = {
  encountersView(this: Campaign): EncountersView {
    return this.whileUnchanged(ENCOUNTERS, () => viewEncounters(this));
  },

  encounterView(this: Campaign, id: string): EncounterView {
    const card = this.entityRow(id);
    return viewer(this)(card);
  },

  /** Where an encounter is to take place; `undefined` for anywhere. */
  placeOfEncounter(this: Campaign, id: string): Card | undefined {
    return placesOfCards(this)(id);
  },

  /** The encounters that a card fights in, or is the place of, by name. */
  encountersOf(this: Campaign, cardId: string): { id: string; name: string }[] {
    return this.whileUnchanged([ENCOUNTERS_OF_CARD, cardId], () => {
      const placeOf = placesOfCards(this);
      const linesOf = creatureLines(this);
      const isInParty = this.partyHealth().some(({ id }) => id === cardId);
      const takesPart = (card: Card) =>
        placeOf(card.id)?.id === cardId ||
        linesOf(card.id).some(({ entityId }) => entityId === cardId) ||
        (isInParty && !leftOut(card).includes(cardId));
      const encounters = this.encounterCards().filter(takesPart);
      return encounters.map(({ id, name }) => ({ id, name })).sort(byName);
    });
  },

  /** Every encounter that isn't in History. */
  encounterCards(this: Campaign): readonly Card[] {
    return this.madeOfEach(ENCOUNTER_CARDS, this.cardsInPlay(), (card) =>
      isEncounterCard(card) ? card : null,
    );
  },
};

function viewEncounters(campaign: Campaign): EncountersView {
  const cards = campaign.cardsByName();
  const battleMaps = campaign.rows('map', "kind = 'battle' AND status = 'active'");
  const houseRules = campaign.setting('house_rules');
  const partyPlace = campaign.partyPlaceId();
  return {
    encounters: campaign.encounterCards().map(viewer(campaign)).sort(byName),
    folders: campaign.itemFolders('encounter'),
    party: { ...campaign.partyLevel(), size: campaign.partySize() },
    sessionRunning: campaign.openSession() !== null,
    adaptation: adaptation(campaign.fightFeedback()),
    houseRules: typeof houseRules === 'string' ? houseRules : '',
    fighters: campaign.madeOfEach(FIGHTERS, cards, (card) =>
      isFighter(card) ? toFighter(card) : null,
    ),
    places: campaign.madeOfEach(PLACES, campaign.cardRefs(), (card) =>
      card.type === 'LOCATION' ? card : null,
    ),
    buildings: campaign.madeOfEach(BUILDINGS, campaign.cardRefs(), (card) =>
      card.type === 'BUILDING' ? card : null,
    ),
    battleMaps: battleMaps
      .map(({ id, name, image_path: picture }) => ({ id, name, picture }))
      .sort(byName),
    secrets: campaign.secretViews().map(({ id, kind, label }) => ({ id, kind, label })),
    isPartyOnMap: campaign.partyNow() !== null,
    partyPlace: partyPlace ? { id: partyPlace, name: campaign.nameOf(partyPlace) } : null,
  };
}

/** Reads once what all encounters need, and answers how each is seen. */
function viewer(campaign: Campaign): (card: Card) => EncounterView {
  const onBoard = campaign.whileSame(['board_item', 'board', 'storyline'], CARDS_ON_ANY_BOARD, () =>
    onAnyBoard(campaign),
  );
  const placeOf = placesOfCards(campaign);
  const linesOf = creatureLines(campaign);
  const runsOf = fightsPlayed(campaign);
  const roundsNow = campaign.roundsNow();
  const { level } = campaign.partyLevel();
  const size = campaign.partySize();
  const { factor } = adaptation(campaign.fightFeedback());
  const cards = campaign.cardsInPlay();
  const party = campaign.partyHealth().map(({ id, name, level: own, hp, maxHp }) => ({
    id,
    name,
    hp,
    maxHp,
    level: own || level,
    portrait: portraitOf(findById(cards, id)!),
  }));
  return (card) => {
    const place = placeOf(card.id);
    const out = leftOut(card);
    const pcs = party.map((pc) => ({ ...pc, in: !out.includes(pc.id) }));
    const creatures = linesOf(card.id);
    const plan = planOf(card);
    return {
      id: card.id,
      name: card.name,
      createdAt: card.created_at,
      onBoard: onBoard.has(card.id),
      locationId: place?.id ?? null,
      locationName: place?.name ?? null,
      ...plan,
      story: withNamesNow(plan.story, cards),
      creatures,
      pcs,
      difficulty: rateEncounter(
        creatures
          .filter(({ isAlly }) => !isAlly)
          .map(({ cr, count, inLair }) => ({ cr: ratingNow({ inLair: !!inLair }, cr), count })),
        levelsOf(pcs, level),
        size,
        factor,
      ),
      round: roundsNow.get(card.id) ?? null,
      runs: runsOf(card.id),
    };
  };
}

/** The boards of removed storylines are gone with them. */
function onAnyBoard(campaign: Campaign): Set<unknown> {
  const removed =
    'SELECT board.id FROM board JOIN storyline ON storyline.id = storyline_id WHERE removed';
  const cards = `SELECT entity_id FROM board_item
    WHERE kind = 'card' AND status = 'active' AND board_id NOT IN (${removed})`;
  return new Set(campaign.db.prepare(cards).pluck().all());
}

/** The characters who don't take part. */
const leftOut = ({ attributes: { pcs_out: out } }: Card): unknown[] =>
  Array.isArray(out) ? out : [];

/** What the game master wrote. */
const planOf = keptWith(({ attributes }: Card) => ({
  target: DIFFICULTIES.find((target) => target === attributes.target) ?? ('moderate' as const),
  tactics: textOf(attributes, 'tactics'),
  notes: textOf(attributes, 'summary'),
  scene: textOf(attributes, 'scene'),
  battleMapId: textOf(attributes, 'battle_map_id') || null,
  sketch: readSketch(attributes.sketch),
  follow: readFollow(attributes.follow),
  story: readStory(attributes.story),
}));

/** People of the story are called as their cards are by now. */
function withNamesNow(story: EncounterStory, cards: readonly Card[]): EncounterStory {
  const npcs = story.npcs.map((npc) => {
    const card = findById(cards, npc.entityId ?? '');
    const isRenamed = card?.type === 'NPC' && card.name !== npc.name;
    return isRenamed ? { ...npc, name: card.name } : npc;
  });
  return npcs.every((npc, at) => npc === story.npcs[at]) ? story : { ...story, npcs };
}

/** Who the fight is measured against: those who take part, else one character of the party's level. */
function levelsOf(pcs: readonly EncounterPc[], partyLevel: number): number | number[] {
  if (pcs.length === 0) return partyLevel;
  const levels = pcs.filter((pc) => pc.in).map(({ level }) => level);
  return levels.length > 0 ? levels : [partyLevel];
}

export const portraitOf = ({
  attributes: { picture, picture_frame },
}: Pick<Card, 'attributes'>) => ({
  attributes: { picture, picture_frame },
});

const isFighter = ({ type }: Card) => type === 'MONSTER' || type === 'NPC';

const toCreature = keptWith(({ id, type, name, status, attributes }: Card): Creature => {
  const block = readStatBlock(attributes.statblock);
  const cr = block?.cr ?? '';
  const traits = (block?.traits ?? []).map(({ name, desc }) => ({ name, text: desc }));
  const { ai_filled: filled } = attributes;
  return {
    entityId: id,
    name,
    type,
    cr,
    xpEach: xpForCr(cr),
    isDweller: hasLair({ limited: limitedUses(traits) }),
    statLine: block ? statLine(block) : '',
    figures: block && statFigures(block),
    stashed: status === 'stashed',
    aiMade: isRecord(filled) && Boolean(filled.statblock),
    portrait: portraitOf({ attributes }),
  };
});

const toFighter = keptWith((card: Card) => {
  const { id, type, name, status } = card;
  return { id, type, name, status, cr: toCreature(card).cr };
});

/** Who fights in each encounter. A creature whose card is in History is left out until it returns. */
function creatureLines(campaign: Campaign): (encounterId: string) => EncounterCreatureView[] {
  const cards = campaign.cardsInPlay();
  const rows = groupBy(campaign.allRows('encounter_creature'), (row) => row.encounter_id);
  const isLegacy = "type = 'IN_ENCOUNTER' AND status = 'active' ORDER BY rowid";
  const links = groupBy(campaign.rows('relationship', isLegacy), (link) => link.target_id);
  const metIn = (encounter: Card | undefined, card: Card) => {
    const { isDweller, ...creature } = toCreature(card);
    const isAlly = companionOf(campaign, card) !== undefined;
    const inLair = isDweller && encounter ? isInLair(encounter, card) : null;
    const xpEach = inLair ? xpForCr(ratingNow({ inLair }, creature.cr)) : creature.xpEach;
    return { ...creature, isAlly, inLair, xpEach: isAlly ? 0 : xpEach };
  };
  return (encounterId) => {
    const encounter = findById(cards, encounterId);
    const own = rows.get(encounterId);
    if (own) {
      return own
        .filter(({ status }) => status === 'active')
        .sort((a, b) => a.sort - b.sort)
        .flatMap(({ id, entity_id, count, notes }) => {
          const card = findById(cards, entity_id);
          return card ? [{ ...metIn(encounter, card), rowId: id, count, notes }] : [];
        });
    }
    return (links.get(encounterId) ?? []).flatMap(({ source_id }) => {
      const card = findById(cards, source_id);
      if (!card) return [];
      return [{ ...metIn(encounter, card), rowId: null, count: legacyCount(card), notes: '' }];
    });
  };
}

/** How many fight of a card that is only linked to the encounter, as in older campaigns. */
export const legacyCount = ({ attributes }: Card) => Number(attributes.count) || 1;

/** The fights logged from each encounter, the oldest first. */
function fightsPlayed(campaign: Campaign): (encounterId: string) => EncounterView['runs'] {
  const numbers = new Map(campaign.allRows('session').map(({ id, number }) => [id, number]));
  const fights = groupBy(
    campaign.rows(
      'log_entry',
      "encounter_id IS NOT NULL AND status = 'active' ORDER BY at_min, created_at",
    ),
    (line) => line.encounter_id!,
  );
  return (encounterId) =>
    (fights.get(encounterId) ?? []).map(({ at_min: atMin, session_id, feedback }) => ({
      atMin,
      session: numbers.get(session_id) ?? 0,
      feedback,
    }));
}

/** The place that each card's first "located at" link points to, unless it is in History. */
function placesOfCards(campaign: Campaign): (cardId: string) => Card | undefined {
  const links = campaign.madeOfEach(OPEN_PLACES, campaign.allRows('relationship'), (link) =>
    link.type === 'LOCATED_AT' && link.status === 'active' && !link.is_secret ? link : null,
  );
  const places = campaign.madeOf(
    PLACES_OF_CARDS,
    [links],
    () => new Map(links.toReversed().map((link) => [link.source_id, link.target_id])),
  );
  const cards = campaign.cardsInPlay();
  return (cardId) => findById(cards, places.get(cardId) ?? '');
}
