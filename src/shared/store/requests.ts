import { type RequestTable, request } from '@shared/shell/contract';
import { Colour, Name } from '@shared/shell/schemas';
import { z } from 'zod';
import type { CampaignInfo } from './campaignInfo';
import { Outline } from './outline';
import { TokenSettings } from './tokens';

/** The settings that "campaign:update" can change. */
export const CampaignPatch = z
  .object({
    name: Name,
    rulesEdition: z.enum(['2014', '2024']),
    moonOffsetDays: z.number().min(-10_000).max(10_000),
    units: z.enum(['metric', 'imperial']),
    artStyle: z.string().trim().max(2000),
    priceScale: z.int().min(1).max(10_000),
    worldOutline: Outline,
    tokens: TokenSettings,
    partyName: Name,
    partyColour: Colour,
  })
  .partial();
export type CampaignPatch = z.infer<typeof CampaignPatch>;

export const storeRequests = {
  /** Null while no campaign is open. */
  'campaign:info': request().answers<CampaignInfo | null>(),
  'campaign:update': request(CampaignPatch),
  'guide:finish': request(),
} satisfies RequestTable;
