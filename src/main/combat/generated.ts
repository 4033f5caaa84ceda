import type { Campaign } from '@main/campaign';
import { srdCopy, srdMonsterIndex } from '@main/rulebooks/srdView';
import type { Writer } from '@main/store/writer';
import { upperFirst } from '@shared/basics/upperFirst';
import type { Attributes } from '@shared/cards/cards';
import type { Generated, GeneratedOf, GenPerson } from '@shared/combat/generatorRequests';
import {
  type Building,
  buildingAttrs,
  MAIN_FLOOR,
  newItemId,
  SECRET_SCORES,
} from '@shared/places/building';
import type { EntityType } from '@shared/store/cardTypes';

export const generatedOperations = {
  /** Makes cards of what was made up on the spot, as one step; answers their ids. */
  keepGenerated(this: Campaign, made: Generated, stash: boolean): string[] {
    const title = made.kind === 'encounter' ? made.payload.summary : made.payload.name;
    const label = `${stash ? 'Saved for later' : 'Put on the board'}: ${title}`;
    return this.log.run(label, (write) => {
      const maker = new Maker(this, write, stash);
      if (made.kind === 'character') return [maker.person(made.payload)];
      return made.kind === 'tavern' ? keepTavern(maker, made) : keepEncounter(maker, made);
    });
  },
};

/** Makes cards within one step, each at a free spot of the board. */
class Maker {
  constructor(
    readonly campaign: Campaign,
    readonly write: Writer,
    readonly stash: boolean,
  ) {}

  card(type: EntityType, name: string, attributes: Attributes, copyOf?: string): string {
    const copy = copyOf === undefined ? undefined : srdCopy(copyOf);
    return this.campaign.insertEntity(this.write, {
      type,
      name,
      attributes: { ...copy?.attributes, ...attributes, generated: true },
      abilities: copy?.abilities,
      status: this.stash ? 'stashed' : 'active',
      boardId: this.campaign.globalBoard().id,
      position: this.campaign.freeGlobalSpot(),
    });
  }

  person(person: GenPerson, further: Attributes = {}): string {
    const { name, species, occupation, attitude, quirk, wants, summary, statblockName } = person;
    const known = srdMonsterIndex().find((monster) => monster.name === statblockName);
    const bio = `${species} ${occupation}. ${upperFirst(attitude)}; ${quirk}.`;
    return this.card('NPC', name, { summary, motivation: wants, bio, ...further }, known?.key);
  }
}

/** The tavern stands where the party is, unless it is for later. */
function keepTavern(maker: Maker, { payload }: GeneratedOf<'tavern'>): string[] {
  const { campaign } = maker;
  const { name, keeper, patrons, dish, rumour, summary } = payload;
  const partyPlace = maker.stash ? null : campaign.partyPlaceId();
  const place = campaign.cardsInPlay().find(({ id }) => id === partyPlace);
  const building = maker.card('BUILDING', name, {
    summary,
    description: `Tonight: ${dish}. Rumour: ${rumour}`,
    building_kind: 'tavern',
    ...(place && { location: place.name }),
  });
  if (place) putAt(campaign, building, place.id);
  const guests = [keeper, ...patrons];
  const people = guests.map((one) => maker.person(one, { location: name }));
  for (const id of people) putAt(campaign, id, building);
  const { attributes } = campaign.entityRow(building);
  const staffed = { ...attributes, ...buildingAttrs(peopled(guests, people, rumour)) };
  maker.write.update('entity', building, { attributes: staffed });
  return [building, ...people];
}

function putAt(campaign: Campaign, sourceId: string, targetId: string): void {
  campaign.createRelationship({ sourceId, targetId, type: 'LOCATED_AT', isSecret: false });
}

/** Who sits there and what is told, as the building's sheet shows them. */
function peopled(
  guests: readonly GenPerson[],
  cards: readonly string[],
  rumour: string,
): Pick<Building, 'patrons' | 'secrets'> {
  return {
    patrons: guests.map(({ name, occupation, attitude, quirk }, at) => ({
      id: newItemId(),
      name,
      role: occupation,
      desc: `${upperFirst(attitude)}; ${quirk}`,
      knows: '',
      floor: MAIN_FLOOR,
      entityId: cards[at],
      ...(at === 0 && { keeper: true }),
    })),
    secrets: [{ id: newItemId(), kind: 'rumour', score: SECRET_SCORES.rumour, text: rumour }],
  };
}

function keepEncounter(maker: Maker, { payload }: GeneratedOf<'encounter'>): string[] {
  const { summary, groups } = payload;
  const names = groups.map(({ name }) => name).join(' and ');
  const encounter = maker.card('ENCOUNTER', `Encounter: ${names}`, { summary });
  const creatures = groups.map(({ key, count }) => {
    const { type, name } = srdCopy(key);
    const id = maker.card(type, name, { summary: `${count} in this encounter`, count }, key);
    const ends = { sourceId: id, targetId: encounter };
    maker.campaign.createRelationship({ ...ends, type: 'IN_ENCOUNTER', isSecret: false });
    return id;
  });
  return [encounter, ...creatures];
}
