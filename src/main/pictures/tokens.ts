import { readdirSync, rmSync } from 'node:fs';
import { mkdir } from 'node:fs/promises';
import { join } from 'node:path';
import { fileState } from '@main/basics/fileState';
import { replaceFile } from '@main/basics/replaceFile';
import type { Campaign } from '@main/campaign';
import { linkOut, refuseLinkOut } from '@main/store/linksOut';
import type { TableRows } from '@main/store/tables';
import {
  type MissingTokens,
  readCardToken,
  type TokenEntry,
  tokenKey,
  tokenSpecFor,
} from '@shared/pictures/tokens';
import { ASSETS_DIR } from '@shared/store/assets';
import {
  type CardToken,
  readTokenSettings,
  type TokenSettings,
  type TokenSpec,
  type TokenType,
  tokenPath,
} from '@shared/store/tokens';

const TOKEN_SETTINGS = Symbol('token settings');
const EXPECTED_TOKENS = Symbol('expected tokens');

type Card = TableRows['entity'];
type ExpectedToken = Omit<TokenEntry, 'exists' | 'unreadable'>;

const TOKENS = join(ASSETS_DIR, 'tokens');
/** "<card id>-<key>.png": other files in the folder are the game master's. */
const PAINTED = /^[0-9a-f-]{36}-[0-9a-f]{8}\.png$/;

/** Of the pictures that a window could not read, the state of their files: another one is tried again. */
const unreadable = new WeakMap<Campaign, Map<string, string>>();

/** More are asked for after every few that were painted. */
const MOST_MISSING = 30;

export const tokenOperations = {
  /** The token of every player character, NPC and monster with a picture, by name. */
  tokens(this: Campaign): TokenEntry[] {
    const isPainted = paintedTokens(this);
    return expectedTokens(this).map((token) => {
      const exists = isPainted(token);
      return { ...token, exists, unreadable: !exists && !readableState(this, token.picture) };
    });
  },

  missingTokens(this: Campaign): MissingTokens {
    const isPainted = paintedTokens(this);
    const missing: MissingTokens = { tokens: [], areWaiting: false };
    for (const token of expectedTokens(this)) {
      if (isPainted(token)) continue;
      const readFrom = readableState(this, token.picture);
      if (!readFrom) missing.areWaiting = true;
      else missing.tokens.push({ ...token, exists: false, unreadable: false, readFrom });
      if (missing.tokens.length === MOST_MISSING) break;
    }
    return missing;
  },

  /** No window can read these pictures while their files are what they were then. */
  markUnreadable(this: Campaign, pictures: { picture: string; readFrom: string }[]): void {
    const states = unreadable.get(this) ?? new Map<string, string>();
    for (const { picture, readFrom } of pictures) states.set(picture, readFrom);
    unreadable.set(this, states);
  },

  /** The full path of a card's token; null while it isn't painted. */
  tokenFile(this: Campaign, cardId: string): string | null {
    const token = expectedTokens(this).find(({ entityId }) => entityId === cardId);
    return token ? this.assetFile(token.file) : null;
  },

  /** The file that dragging a card's picture out gives in its place; null for the picture itself. */
  tokenForPicture(this: Campaign, picture: string): string | null {
    if (this.info().tokens.drag === 'picture') return null;
    const drawn = this.tokens().find((token) => token.picture === picture && token.exists);
    return drawn?.file ?? null;
  },

  /**
   * Keeps a token that a window has painted. One of a look or a picture that the card no longer has is
   * dropped, and a file that is there stays as it is.
   */
  async writeToken(this: Campaign, cardId: string, key: string, png: Uint8Array): Promise<boolean> {
    const token = expectedTokens(this).find(({ entityId }) => entityId === cardId);
    if (token?.key !== key || this.assetFile(token.file)) return false;
    refuseLinkOut(this.folder, TOKENS);
    await mkdir(join(this.folder, TOKENS), { recursive: true });
    await replaceFile(join(this.folder, ASSETS_DIR, token.file), png);
    return true;
  },

  /** Gives a card's token a look of its own; null takes it back to that of its type. */
  setToken(this: Campaign, cardId: string, look: TokenSpec | null): void {
    const { name } = this.entityRow(cardId);
    storeToken(this, cardId, look, `${look ? 'Changed' : 'Reset'} the token of ${name}`);
  },

  /** Moves a token to History, or back; its look stays with the card. */
  setTokenRemoved(this: Campaign, cardId: string, removed: boolean): void {
    const { name, attributes } = this.entityRow(cardId);
    const { removed: _, ...look } = readCardToken(attributes.token);
    const token = removed ? { ...look, removed } : look;
    const label = `${removed ? 'Removed' : 'Restored'} the token of ${name}`;
    storeToken(this, cardId, Object.keys(token).length > 0 ? token : null, label);
  },

  /** Deletes the tokens that no card leads to any more: those of looks that were only tried. */
  clearOldTokens(this: Campaign): void {
    const files = paintedFiles(this);
    if (files.length === 0) return;
    const settings = readTokenSettings(this.setting('token_settings'));
    const used = new Set(
      this.rows('entity', "type IN ('PC', 'NPC', 'MONSTER')").flatMap((card) => {
        // Also of what is in History: it comes back as it was.
        const own = { ...readCardToken(card.attributes.token), removed: undefined };
        return tokenOf(card, settings, own)?.file ?? [];
      }),
    );
    for (const file of files) {
      if (!used.has(`tokens/${file}`)) rmSync(join(this.folder, TOKENS, file), { force: true });
    }
  },
};

function paintedTokens(campaign: Campaign): (token: { file: string }) => boolean {
  const painted = new Set(paintedFiles(campaign));
  return ({ file }) => painted.has(file.slice('tokens/'.length));
}

/** What stands for the state of a picture's file; null when there is nothing to read. */
function readableState(campaign: Campaign, picture: string): string | null {
  const file = campaign.assetFile(picture);
  const state = file && fileState(file);
  return state === unreadable.get(campaign)?.get(picture) ? null : state;
}

function paintedFiles({ folder }: Campaign): string[] {
  if (linkOut(folder, TOKENS)) return [];
  try {
    return readdirSync(join(folder, TOKENS)).filter((file) => PAINTED.test(file));
  } catch {
    return []; // no token yet
  }
}

function expectedTokens(campaign: Campaign): readonly ExpectedToken[] {
  const stored = campaign.setting('token_settings');
  const settings = campaign.madeOf(TOKEN_SETTINGS, [JSON.stringify(stored)], () =>
    readTokenSettings(stored),
  );
  const make = (card: Card) => tokenOf(card, settings);
  return campaign.madeOfEach(EXPECTED_TOKENS, campaign.cardsByName(), make, [settings]);
}

function tokenOf(
  { id, name, type, attributes }: Card,
  settings: TokenSettings,
  own: CardToken = readCardToken(attributes.token),
): ExpectedToken | null {
  const { picture } = attributes;
  const spec = tokenSpecFor(type, own, settings);
  if (!spec || typeof picture !== 'string' || !picture) return null;
  const key = tokenKey(picture, spec);
  const about = { entityId: id, name, type: type as TokenType, picture };
  return { ...about, spec, key, own: Object.keys(own).length > 0, file: tokenPath(id, key) };
}

function storeToken(
  campaign: Campaign,
  cardId: string,
  token: CardToken | null,
  label: string,
): void {
  const { token: _, ...others } = campaign.entityRow(cardId).attributes;
  campaign.log.run(label, (write) =>
    write.update('entity', cardId, { attributes: token ? { ...others, token } : others }),
  );
}
