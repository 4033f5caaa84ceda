import { type RequestTable, request } from '@shared/basics/contract';
import { Id } from '@shared/basics/schemas';
import { TokenSpec } from '@shared/store/tokens';
import { z } from 'zod';
import type { MissingTokens, TokenEntry } from './tokens';

const OneCard = z.object({ entityId: Id });
const Path = z.string().max(4000);

/** The round tokens that cards have for virtual tabletops. */
export const tokenRequests = {
  'token:list': request().answers<TokenEntry[]>(),
  /** Some of those that have no file yet. */
  'token:missing': request().answers<MissingTokens>(),
  /** The token that stands for a card's picture when that is dragged out; null: the picture itself. */
  'token:forPicture': request(z.object({ picture: Path })).answers<string | null>(),
  /** Keeps tokens that the window has painted, and which pictures it could not read. */
  'token:write': request(
    z.object({
      tokens: z
        .array(
          OneCard.extend({
            key: z.string().regex(/^[0-9a-f]{8}$/),
            /** In Base64. */
            png: z.string().min(1).max(40_000_000),
          }),
        )
        .max(50),
      unreadable: z.array(z.object({ picture: Path, readFrom: z.string().max(100) })).max(50),
    }),
  ),
  'token:set': request(OneCard.extend({ spec: TokenSpec.nullable() })),
  'token:setRemoved': request(OneCard.extend({ removed: z.boolean() })),
  'token:copy': request(OneCard),
  /** Asks where; answers the file, or null when that was cancelled. */
  'token:saveAs': request(OneCard).answers<string | null>(),
  /** Copies them all into one folder, shows that and answers its path. */
  'token:saveAll': request(z.object({ entityIds: z.array(Id).max(10_000) })).answers<string>(),
} satisfies RequestTable;
