import { cardTexts } from '@shared/cards/attributes';
import { placeTexts } from '@shared/places/attributes';
import { type EntityType, HAS_STATBLOCK } from '@shared/store/cardTypes';

const texts = { ...cardTexts, ...placeTexts };
type TextKey = keyof typeof texts;

/** One text field of a card type. */
export interface CardField {
  /** The attribute that holds its text. */
  key: string;
  label: string;
  /** Several lines. */
  long?: boolean;
  hint?: string;
}

/** The field of an attribute; a type can have its own hint or height for it. */
function field(key: TextKey, own: Partial<CardField> = {}): CardField {
  const { label, long, hint }: Omit<CardField, 'key'> = texts[key];
  return { key, label, long, hint, ...own };
}

function fields(...keys: TextKey[]): CardField[] {
  return keys.map((key) => field(key));
}

export const SUMMARY = field('summary');
const BIO = field('bio');
export const MOTIVATION = field('motivation');
export const LOCATION = field('location');
export const DESCRIPTION = field('description');
export const HISTORY = field('history');
export const SECRET = field('notes');
export const SENSES: readonly CardField[] = fields('sights', 'sounds', 'smells');

/** What each card type tells of itself, beside the fields that most types have. */
export const DETAIL_FIELDS: Record<EntityType, readonly CardField[]> = {
  NPC: [
    ...fields('occupation', 'appearance', 'personality', 'voice', 'ideals', 'bonds', 'flaws'),
    field('tactics', { hint: 'How they fight or get their way' }),
    ...fields('background', 'player_notes'),
  ],
  PC: fields(
    'nickname',
    'objective',
    'gender',
    'age',
    'height',
    'weight',
    'eyes',
    'hair',
    'skin',
    'faith',
    'appearance',
    'personality',
    'ideals',
    'bonds',
    'flaws',
    'background',
  ),
  MONSTER: fields('appearance', 'tactics', 'habitat', 'lore', 'player_notes'),
  LOCATION: [
    ...fields('size', 'mood'),
    field('description', { label: 'Description (DM)', hint: undefined }),
    ...SENSES,
    ...fields('atmosphere', 'dangers', 'player_notes'),
    HISTORY,
  ],
  FACTION: [...fields('goals', 'leader', 'resources', 'symbol', 'player_notes'), HISTORY],
  QUEST: [...fields('hook', 'stakes', 'complications'), HISTORY],
  ITEM: [field('appearance', { long: false }), ...fields('properties', 'value'), HISTORY],
  CLUE: [field('leads_to'), HISTORY],
  HANDOUT: [
    field('description', {
      hint: 'What it looks like: paper, seal, handwriting. Shown beside the board; the AI starts from it.',
    }),
    HISTORY,
  ],
  OTHER: [field('details'), HISTORY],
  SCENE: [...SENSES, field('tactics')],
  ENCOUNTER: [...SENSES, field('tactics')],
  BUILDING: [field('history', { hint: 'Always says how the place got its name.' })],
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
  QUEST: fields('reward'),
  HANDOUT: fields('text', 'from'),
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
