import { ENTITY_TYPES, type EntityType } from '@shared/store/cardTypes';

export const TYPE_LABELS: Record<EntityType, string> = {
  NPC: 'NPC',
  PC: 'PC',
  MONSTER: 'Monster',
  LOCATION: 'Location',
  QUEST: 'Quest',
  ITEM: 'Item',
  SCENE: 'Scene',
  CLUE: 'Clue',
  FACTION: 'Faction',
  HANDOUT: 'Handout',
  BUILDING: 'Building',
  ENCOUNTER: 'Encounter',
  OTHER: 'Other',
};

/** The label of so many cards: "Locations", beside their number. */
export const typeLabelOf = (type: EntityType, count: number): string =>
  count === 1 || type === 'OTHER' ? TYPE_LABELS[type] : `${TYPE_LABELS[type]}s`;

/** The types to choose from. */
export const TYPE_CHOICES = ENTITY_TYPES.map((value) => ({ value, label: TYPE_LABELS[value] }));

/** The colours that a campaign starts with; it may choose its own for each type. */
export const TYPE_COLOURS: Record<EntityType, string> = {
  NPC: '#2f5d8a',
  PC: '#23395b',
  MONSTER: '#8a2f2f',
  LOCATION: '#2f6b4f',
  QUEST: '#7a5a12',
  ITEM: '#9c4f1f',
  SCENE: '#4a4f57',
  CLUE: '#5a3f8a',
  FACTION: '#7a3a66',
  HANDOUT: '#6b5a3a',
  BUILDING: '#5c6b73',
  ENCOUNTER: '#9a6a10',
  OTHER: '#7a7464',
};
