import { Colour } from '@shared/basics/schemas';
import { z } from 'zod';

/** The card types that have tokens for virtual tabletops. */
export const TOKEN_TYPES = ['PC', 'NPC', 'MONSTER'] as const;
export type TokenType = (typeof TOKEN_TYPES)[number];

export function isTokenType(type: string): type is TokenType {
  return (TOKEN_TYPES as readonly string[]).includes(type);
}

/** The finishes of a token's ring. */
export const TOKEN_BORDERS = [
  'ember',
  'gold',
  'silver',
  'bronze',
  'blood',
  'iron',
  'plain',
  'none',
] as const;

/** In pixels. */
export const TOKEN_SIZE_MIN = 128;
export const TOKEN_SIZE_MAX = 1024;
/** The ring's thickness, in per cent of the token's width. */
export const TOKEN_WIDTH_MIN = 2;
export const TOKEN_WIDTH_MAX = 15;

const Border = z.enum(TOKEN_BORDERS);
const Size = z.int().min(TOKEN_SIZE_MIN).max(TOKEN_SIZE_MAX);
const Width = z.number().min(TOKEN_WIDTH_MIN).max(TOKEN_WIDTH_MAX);

/** Everything that decides how a token is painted. */
export const TokenSpec = z.object({
  border: Border,
  tint: Colour.nullable(),
  /** Null takes the colour found at the picture's edges. */
  bg: Colour.nullable(),
  fit: z.enum(['body', 'head']),
  /** On top of the automatic fit; shifts are in token widths. */
  zoom: z.number().min(0.2).max(5),
  dx: z.number().min(-2).max(2),
  dy: z.number().min(-2).max(2),
  size: Size,
  width: Width,
});
export type TokenSpec = z.infer<typeof TokenSpec>;

/** A card's own look; what it leaves out comes from the campaign's settings. */
export const CardToken = TokenSpec.partial().extend({ removed: z.boolean().optional() });
export type CardToken = z.infer<typeof CardToken>;

const TypeLook = TokenSpec.pick({ border: true, tint: true });

export const TokenSettings = z.object({
  /** What dragging a card's picture out of the program gives. */
  drag: z.enum(['token', 'picture']),
  size: Size,
  width: Width,
  types: z.object({ PC: TypeLook, NPC: TypeLook, MONSTER: TypeLook }),
});
export type TokenSettings = z.infer<typeof TokenSettings>;

/** What is changed of the settings. */
export const TokenSettingsPatch = TokenSettings.extend({
  types: z
    .object({ PC: TypeLook.partial(), NPC: TypeLook.partial(), MONSTER: TypeLook.partial() })
    .partial(),
}).partial();
export type TokenSettingsPatch = z.infer<typeof TokenSettingsPatch>;

export function changedTokenSettings(
  settings: TokenSettings,
  { types = {}, ...patch }: TokenSettingsPatch,
): TokenSettings {
  const { PC, NPC, MONSTER } = settings.types;
  return {
    ...settings,
    ...patch,
    types: {
      PC: { ...PC, ...types.PC },
      NPC: { ...NPC, ...types.NPC },
      MONSTER: { ...MONSTER, ...types.MONSTER },
    },
  };
}

const DEFAULT_TOKEN_SETTINGS: TokenSettings = {
  drag: 'token',
  size: 512,
  width: 6,
  types: {
    PC: { border: 'ember', tint: null },
    NPC: { border: 'silver', tint: null },
    MONSTER: { border: 'blood', tint: null },
  },
};

const StoredSettings = TokenSettings.partial().extend({
  types: TokenSettings.shape.types.partial().optional(),
});

/** The stored settings over the defaults; a value that does not read gives the defaults. */
export function readTokenSettings(value: unknown): TokenSettings {
  const stored = StoredSettings.safeParse(value).data;
  return {
    ...DEFAULT_TOKEN_SETTINGS,
    ...stored,
    types: { ...DEFAULT_TOKEN_SETTINGS.types, ...stored?.types },
  };
}

/** Part of every token's key: raise it when tokens are painted differently. */
export const RENDER_VERSION = 3;

/** The token's file, under the campaign's `assets`. */
export function tokenPath(cardId: string, key: string): string {
  return `tokens/${cardId}-${key}.png`;
}
