import type { EntityType } from '@shared/store/cardTypes';

/** Words that name too many things to link by themselves. */
export const COMMON_WORDS = [
  'inn',
  'tavern',
  'rat',
  'rats',
  'guard',
  'guards',
  'the docks',
  'docks',
  'king',
  'queen',
  'temple',
  'market',
  'castle',
  'tower',
  'gate',
  'road',
  'river',
  'forest',
  'city',
  'town',
  'village',
  'shop',
  'farm',
  'mill',
  'bridge',
  'cave',
  'church',
  'priest',
  'merchant',
  'soldier',
  'bandit',
  'bandits',
  'wolf',
  'wolves',
  'spider',
  'goblin',
  'goblins',
  'orc',
  'orcs',
  'dragon',
  'letter',
  'map',
  'key',
  'sword',
  'ring',
  'book',
];

export interface LinkRules {
  /** Words that never link by themselves. */
  never: readonly string[];
  /** The shortest name that links by itself. */
  minLength: number;
  /** One-word names link only when they are written with the same capitals. */
  capitalOnly: boolean;
}

export const DEFAULT_LINK_RULES: LinkRules = {
  never: COMMON_WORDS,
  minLength: 4,
  capitalOnly: true,
};

/** A card as far as links need it. */
export interface LinkableCard {
  id: string;
  type: EntityType;
  name: string;
  /** The card's own choice whether its name links by itself; without it the type decides. */
  linkName?: boolean;
}

/** The types whose names link by themselves. */
export const BY_ITSELF: readonly EntityType[] = ['NPC', 'PC', 'LOCATION', 'FACTION'];

export function linksByItself(card: Pick<LinkableCard, 'type' | 'linkName'>): boolean {
  return card.linkName ?? BY_ITSELF.includes(card.type);
}
