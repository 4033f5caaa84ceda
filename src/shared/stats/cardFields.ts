import { type EntityType, HAS_STATBLOCK } from '@shared/store/cardTypes';

/** One text field of a card type. */
export interface CardField {
  /** The attribute that holds its text. */
  key: string;
  label: string;
  /** Several lines. */
  long?: boolean;
  hint?: string;
}

export const SUMMARY: CardField = { key: 'summary', label: 'One-line summary' };
export const BIO: CardField = { key: 'bio', label: 'Bio', long: true };
export const MOTIVATION: CardField = { key: 'motivation', label: 'Motivation' };
export const LOCATION: CardField = { key: 'location', label: 'Default location' };
export const DESCRIPTION: CardField = {
  key: 'description',
  label: 'Description',
  long: true,
  hint: 'The main description. Shown on the board side panel; the AI starts from it.',
};
export const HISTORY: CardField = { key: 'history', label: 'History', long: true };
export const SECRET: CardField = {
  key: 'notes',
  label: 'DM Notes',
  long: true,
  hint: 'Only you see these. Never shown to players.',
};
export const SENSES: readonly CardField[] = [
  { key: 'sights', label: 'Sights', long: true },
  { key: 'sounds', label: 'Sounds' },
  { key: 'smells', label: 'Smells' },
];

const CHARACTER: readonly CardField[] = [
  { key: 'ideals', label: 'Ideals' },
  { key: 'bonds', label: 'Bonds' },
  { key: 'flaws', label: 'Flaws' },
];
const APPEARANCE: CardField = { key: 'appearance', label: 'Appearance', long: true };
const PERSONALITY: CardField = { key: 'personality', label: 'Personality' };
const BACKGROUND: CardField = { key: 'background', label: 'Background', long: true };
const TACTICS: CardField = { key: 'tactics', label: 'Tactics', long: true };

/** What each card type tells of itself, beside the fields that most types have. */
export const DETAIL_FIELDS: Record<EntityType, readonly CardField[]> = {
  NPC: [
    { key: 'occupation', label: 'Occupation' },
    APPEARANCE,
    PERSONALITY,
    { key: 'voice', label: 'Voice and manner', hint: 'How they talk, a phrase they use' },
    ...CHARACTER,
    { ...TACTICS, hint: 'How they fight or get their way' },
    BACKGROUND,
  ],
  PC: [
    {
      key: 'nickname',
      label: 'Nickname',
      hint: 'A short name for the table: The Party window can show it instead of the full name.',
    },
    {
      key: 'objective',
      label: 'Current objective',
      hint: 'What this character is after right now. The Party window shows it.',
    },
    { key: 'gender', label: 'Gender' },
    { key: 'age', label: 'Age' },
    { key: 'height', label: 'Height' },
    { key: 'weight', label: 'Weight' },
    { key: 'eyes', label: 'Eyes' },
    { key: 'hair', label: 'Hair' },
    { key: 'skin', label: 'Skin' },
    { key: 'faith', label: 'Faith' },
    APPEARANCE,
    PERSONALITY,
    ...CHARACTER,
    BACKGROUND,
  ],
  MONSTER: [
    APPEARANCE,
    TACTICS,
    { key: 'habitat', label: 'Habitat' },
    { key: 'lore', label: 'Lore', long: true, hint: 'What legends and scholars say about it' },
  ],
  LOCATION: [
    { key: 'size', label: 'Size', hint: 'Market town · about 2,400' },
    { key: 'mood', label: 'Mood right now' },
    { key: 'description', label: 'Description (DM)', long: true },
    ...SENSES,
    {
      key: 'atmosphere',
      label: 'Atmosphere',
      long: true,
      hint: 'How the townsfolk behave. Scene descriptions draw on this.',
    },
    { key: 'dangers', label: 'Dangers', long: true },
    {
      key: 'player_notes',
      label: 'What the players see',
      long: true,
      hint: 'Shown in Player preview',
    },
    HISTORY,
  ],
  FACTION: [
    { key: 'goals', label: 'Goals' },
    { key: 'leader', label: 'Leader' },
    { key: 'resources', label: 'Resources' },
    { key: 'symbol', label: 'Symbol and colours' },
    HISTORY,
  ],
  QUEST: [
    { key: 'hook', label: 'Hook', hint: 'How the party hears of it' },
    { key: 'stakes', label: 'Stakes', hint: 'What happens if nobody acts' },
    { key: 'complications', label: 'Complications', long: true },
    HISTORY,
  ],
  ITEM: [
    { key: 'appearance', label: 'Appearance' },
    { key: 'properties', label: 'Properties' },
    { key: 'value', label: 'Value' },
    HISTORY,
  ],
  CLUE: [{ key: 'leads_to', label: 'Leads to' }, HISTORY],
  HANDOUT: [
    {
      ...DESCRIPTION,
      hint: 'What it looks like: paper, seal, handwriting. Shown on the board side panel; the AI starts from it.',
    },
    HISTORY,
  ],
  OTHER: [{ key: 'details', label: 'Details', long: true }, HISTORY],
  SCENE: [...SENSES, TACTICS],
  ENCOUNTER: [...SENSES, TACTICS],
  BUILDING: [{ ...HISTORY, hint: 'Always says how the place got its name.' }],
};

const WITH_MOTIVATION: readonly EntityType[] = ['NPC', 'PC', 'MONSTER', 'FACTION'];
const WITH_LOCATION: readonly EntityType[] = ['NPC', 'MONSTER', 'ITEM', 'BUILDING'];

/** The fields of a type's traits tab. */
export function tabFields(type: EntityType): CardField[] {
  const details = DETAIL_FIELDS[type];
  const hasOwnDescription = details.some(({ key }) => key === DESCRIPTION.key);
  return [
    ...(hasOwnDescription ? [] : [DESCRIPTION]),
    ...(WITH_MOTIVATION.includes(type) ? [MOTIVATION] : []),
    ...details,
    ...(type === 'BUILDING' ? [] : [BIO]),
  ];
}

/** A card's main text. */
export function descriptionField(type: EntityType): CardField {
  return tabFields(type).find(({ key }) => key === DESCRIPTION.key)!;
}

const ONLY_OF: { [Type in EntityType]?: readonly CardField[] } = {
  QUEST: [{ key: 'reward', label: 'Reward' }],
  HANDOUT: [
    { key: 'text', label: 'Handout text', long: true },
    { key: 'from', label: 'Signed by' },
  ],
};

/** The fields of a type that can be filled with suggestions. */
export function fillableFields(type: EntityType): CardField[] {
  const fields = tabFields(type);
  return [
    SUMMARY,
    ...(WITH_LOCATION.includes(type) ? [LOCATION] : []),
    ...(ONLY_OF[type] ?? []),
    ...fields.filter((field) => field !== BIO),
    SECRET,
    ...fields.filter((field) => field === BIO),
  ];
}

export function traitsTabLabel(type: EntityType): string {
  return HAS_STATBLOCK.includes(type) ? 'Features, traits, background' : 'Descriptions & history';
}

/** The kind of link that ties a card to its factions. Other types have none. */
export const FACTION_LINK_TYPE: { [Type in EntityType]?: string } = {
  NPC: 'MEMBER_OF',
  PC: 'MEMBER_OF',
  LOCATION: 'CONTROLLED_BY',
  BUILDING: 'CONTROLLED_BY',
};

/** The attributes that the program itself writes. Any other text on a card is the game master's. */
export const BUILT_IN_KEYS: ReadonlySet<string> = new Set(
  `statblock source custom colour color generated count encounter target battle_map_id provenance
  imported ai_filled picture current_hp notes summary bio motivation location reward text from secret
  temp_hp conditions picture_source biome place_kind level spell_slots slots_used slots_bonus
  pact_slots pact_used action_groups prof_bonus initiative spell_ability prepared proficiencies folder
  building_kind shop_type floors patrons secrets rooms stock price_scale players_roll sketch classes
  inspiration uses carried_by hit_dice_used death_saves exhaustion save_notes skill_adv
  attacks_per_action xp spell_bonus`.split(/\s+/),
);
