import {
  CardToken,
  isTokenType,
  RENDER_VERSION,
  type TokenSettings,
  type TokenSpec,
  type TokenType,
} from '@shared/store/tokens';

/** The round token of a card with a picture. */
export interface TokenEntry {
  entityId: string;
  name: string;
  type: TokenType;
  /** The card's picture, under the campaign's assets. */
  picture: string;
  spec: TokenSpec;
  /** Stands for the picture and the look: another one means another file. */
  key: string;
  /** The card has a look of its own. */
  own: boolean;
  /** The token's file, under the assets. */
  file: string;
  /** Whether that is painted yet. */
  exists: boolean;
  /** It can't be painted: the file of its picture is missing or damaged. */
  unreadable: boolean;
}

/** The next tokens to paint. */
export interface MissingTokens {
  /** `readFrom` stands for the state of the picture's file. */
  tokens: (TokenEntry & { readFrom: string })[];
  /** Others wait for a file that can be read, which may come at any time, as in a synced folder. */
  areWaiting: boolean;
}

/** How a card's token looks; null when it has none. */
export function tokenSpecFor(
  type: string,
  own: unknown,
  settings: TokenSettings,
): TokenSpec | null {
  const { removed, ...look } = readCardToken(own);
  if (!isTokenType(type) || removed) return null;
  const { size, width, types } = settings;
  const plain = { bg: null, fit: 'body', zoom: 1, dx: 0, dy: 0 } as const;
  return { ...types[type], ...plain, size, width, ...look };
}

/** A card's own look as far as it can be read. */
export const readCardToken = (value: unknown): CardToken => CardToken.safeParse(value).data ?? {};

/** 32-bit FNV-1a of everything that decides what a token looks like, as 8 hexadecimal digits. */
export function tokenKey(picture: string, look: TokenSpec): string {
  const { border, tint, bg, fit, zoom, dx, dy, size, width } = look;
  const text = JSON.stringify([
    RENDER_VERSION,
    picture,
    border,
    tint,
    bg,
    fit,
    zoom,
    dx,
    dy,
    size,
    width,
  ]);
  let hash = 2_166_136_261;
  for (let at = 0; at < text.length; at++) {
    hash = Math.imul(hash ^ text.charCodeAt(at), 16_777_619);
  }
  return (hash >>> 0).toString(16).padStart(8, '0');
}
