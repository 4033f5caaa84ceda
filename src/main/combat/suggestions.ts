import type { Campaign } from '@main/campaign';
import { type MonsterIndexEntry, srdMonsterIndex } from '@main/rulebooks/srdView';
import { type Difficulty, partyBudget } from '@shared/combat/budgets';
import type { DraftInput } from '@shared/combat/creatureRequests';
import type { GeneratedOf } from '@shared/combat/generatorRequests';
import type { BuildAsk, EncounterSuggestion } from '@shared/combat/suggestRequests';
import { type PlaceKind, placeLook } from '@shared/places/places';
import { xpForCr } from '@shared/stats/challengeRatings';
import { landsFromWords } from './landWords';
import {
  suggestEncounter,
  suggestGroup,
  suggestThemed,
  type ThemeOptions,
  type Wanted,
} from './suggestCreatures';

export const suggestionOperations = {
  /** Without words a group that suits the place, else creatures that the words are found in. */
  suggestEncounter(
    this: Campaign,
    difficulty: Difficulty,
    words = '',
    locationId?: string | null,
  ): EncounterSuggestion | null {
    const wanted = wantedFor(this, difficulty);
    const monsters = srdMonsterIndex();
    const lands = locationId ? landsOf(this, locationId) : [];
    if (words.trim()) return suggestEncounter(Math.random, monsters, wanted, words);
    return suggestSuiting(monsters, wanted, { lands });
  },

  /** An encounter around the cards that are to be in it; null where nothing fits. */
  rollEncounter(this: Campaign, ask: BuildAsk): DraftInput | null {
    const { difficulty, creatureType, instead } = ask;
    const { wanted, place, include, spentXp } = readAsk(this, ask);
    const includeNames = include.map(({ name }) => name);
    const options = { lands: place.lands, creatureType, spentXp, includeNames, instead };
    const found = suggestSuiting(srdMonsterIndex(), wanted, options);
    if (!found && include.length === 0) return null;
    const who = includeNames.length > 0 ? includeNames : (found?.groups ?? []).map(nameOf);
    const name = found?.theme ?? who.slice(0, 2).join(' and ');
    return {
      name: (place.name ? `${name} at ${place.name}` : name).slice(0, 200),
      scene: found?.scene ?? '',
      banner: found?.banner,
      difficulty,
      locationId: place.id,
      placeName: place.name,
      groups: (found?.groups ?? []).map((group) => ({ ...group, notes: '' })),
      include,
      totalXp: spentXp + (found?.totalXp ?? 0),
      budget: wanted.budget,
      story: null,
      tactics: '',
      source: null,
    };
  },

  /** Creatures at random, by the budgets as they are written; null where the party can take none. */
  rollCreatures(
    this: Campaign,
    difficulty: Difficulty,
    creatureType = '',
  ): GeneratedOf<'encounter'> | null {
    const type = creatureType.trim().toLowerCase();
    const monsters = srdMonsterIndex().filter(
      (monster) => !type || monster.creatureType.toLowerCase() === type,
    );
    const wanted = wantedFor(this, difficulty, 1);
    const found = suggestEncounter(Math.random, monsters, wanted, '');
    if (!found || found.groups.length === 0) return null;
    return { kind: 'encounter', payload: found };
  },
};

const nameOf = ({ name }: { name: string }) => name;

/** With a story where one is a match for the party. */
const suggestSuiting = (
  monsters: readonly MonsterIndexEntry[],
  wanted: Wanted,
  options: ThemeOptions,
): EncounterSuggestion | null =>
  suggestThemed(Math.random, monsters, wanted, options) ??
  suggestGroup(Math.random, monsters, wanted, options);

function wantedFor(campaign: Campaign, difficulty: Difficulty, factor?: number): Wanted {
  const { adaptation } = campaign.encountersView();
  const levels = campaign.partyLevels();
  const budget = partyBudget(levels, difficulty);
  const adapted = Math.round(budget * (factor ?? adaptation.factor));
  return { difficulty, budget: adapted, partySize: levels.length };
}

/** What the new encounter is for, where it is, and who is in it already. */
export function readAsk(campaign: Campaign, ask: BuildAsk) {
  const include = includedCards(campaign, ask.include);
  return {
    wanted: wantedFor(campaign, ask.difficulty),
    place: placeOf(campaign, ask.place),
    include,
    spentXp: include.reduce((sum, { xp }) => sum + xp, 0),
  };
}

function placeOf(campaign: Campaign, place: BuildAsk['place']) {
  if ('custom' in place) {
    return { id: null, name: place.custom, lands: landsFromWords(place.custom) };
  }
  const id = place.locationId ?? campaign.encountersView().partyPlace?.id;
  if (!id) return { id: null, name: '', lands: [] };
  return { id, name: campaign.entityRow(id).name, lands: landsOf(campaign, id) };
}

const KIND_LANDS: Partial<Record<PlaceKind, string>> = {
  village: 'settlement',
  town: 'settlement',
  city: 'settlement',
  dungeon: 'dungeon',
  sea: 'water',
};

/** The kinds of land of a place: what its card says, and what its name does. No wolves come into a tavern. */
export function landsOf(campaign: Campaign, locationId: string): string[] {
  const { type, name, attributes } = campaign.entityRow(locationId);
  const { kind, biome } = placeLook(attributes);
  const said = type === 'BUILDING' ? ['settlement'] : [biome, kind && KIND_LANDS[kind]];
  return [...said.filter((land) => typeof land === 'string'), ...landsFromWords(name)];
}

/** Cards that can't fight, or are gone by now, are left out. */
function includedCards(campaign: Campaign, include: BuildAsk['include']): DraftInput['include'] {
  const fighters = new Map(campaign.encountersView().fighters.map((card) => [card.id, card]));
  return include.flatMap(({ entityId, count }) => {
    const card = fighters.get(entityId);
    if (!card) return [];
    return [{ entityId, name: card.name, cr: card.cr, count, xp: count * xpForCr(card.cr) }];
  });
}
