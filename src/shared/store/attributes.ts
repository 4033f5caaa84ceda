import { z } from 'zod';
import { CardToken } from './tokens';

/** The texts that the program knows on cards. */
export const TEXT_KEYS = [
  'summary',
  'bio',
  'motivation',
  'location',
  'history',
  'secret',
  'sights',
  'sounds',
  'smells',
  'reward',
  'text',
  'from',
  'notes',
  'description',
  'details',
  'occupation',
  'appearance',
  'personality',
  'voice',
  'ideals',
  'bonds',
  'flaws',
  'tactics',
  'background',
  'gender',
  'age',
  'height',
  'weight',
  'eyes',
  'hair',
  'skin',
  'faith',
  'habitat',
  'lore',
  'colour',
  'picture',
  'picture_source',
  'initiative',
  'conditions',
  'place_kind',
  'biome',
  'folder',
  'battle_map_id',
  'adjusted_for',
  'adjusted_from_name',
  'spell_ability',
  'building_kind',
  'shop_type',
  'save_notes',
  'target',
  'size',
  'mood',
] as const;
export type TextKey = (typeof TEXT_KEYS)[number];

/** How long each of a card's texts can be. */
export const CARD_TEXT_LENGTH = 200_000;

const Text = z.string().max(CARD_TEXT_LENGTH).nullish();
const Count = z.int().min(0).max(10_000_000).nullish();
const Flag = z.boolean().nullish();

/** Where a picture's middle sits when it is cropped, in per cent. */
export const PictureFrame = z.object({
  x: z.number().min(0).max(100),
  y: z.number().min(0).max(100),
  zoom: z.number().min(1).max(4),
});
export type PictureFrame = z.infer<typeof PictureFrame>;

const texts = Object.fromEntries(TEXT_KEYS.map((key) => [key, Text])) as Record<
  TextKey,
  typeof Text
>;

/** A card's fields. Keys that are not listed here can hold anything. */
export const EntityAttributes = z.looseObject({
  ...texts,
  /** The read-aloud text of an encounter. */
  scene: Text,
  current_hp: Count,
  temp_hp: Count,
  xp: Count,
  exhaustion: Count,
  hit_dice_used: Count,
  count: Count,
  attacks_per_action: Count,
  prof_bonus: z.int().min(-10).max(30).nullish(),
  spell_bonus: z.int().min(-10).max(10).nullish(),
  encounter: Flag,
  inspiration: Flag,
  generated: Flag,
  link_name: Flag,
  token: CardToken.nullish(),
  picture_frame: PictureFrame.nullish(),
});
export type EntityAttributes = z.infer<typeof EntityAttributes>;

/**
 * Refuses values of the wrong form. Only keys whose value changes are looked at, so an old
 * card with an odd value can still be edited.
 */
export function checkAttributes(next: object, before: object = {}): void {
  const old = before as Record<string, unknown>;
  const problems: string[] = [];
  for (const [key, value] of Object.entries(next)) {
    const schema = Object.hasOwn(EntityAttributes.shape, key)
      ? EntityAttributes.shape[key as keyof typeof EntityAttributes.shape]
      : undefined;
    if (!schema || value === old[key]) continue;
    const issues = schema.safeParse(value).error?.issues;
    if (!issues || JSON.stringify(value) === JSON.stringify(old[key])) continue;
    for (const { path, message } of issues)
      problems.push(`${[key, ...path].join('.')} (${message})`);
  }
  if (problems.length > 0) {
    throw new Error(`A card value has the wrong type: ${problems.join(', ')}`);
  }
}
