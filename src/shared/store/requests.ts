import { type RequestTable, request } from '@shared/basics/contract';
import { gather } from '@shared/basics/gather';
import { Colour, Id, Name } from '@shared/basics/schemas';
import { z } from 'zod';
import type { CampaignInfo } from './campaignInfo';
import type { FindEntry } from './findEntry';
import { type HistoryView, RemovedItem } from './history';
import { Outline } from './outline';
import { storageRequests } from './storageRequests';
import { TokenSettingsPatch } from './tokens';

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
    tokens: TokenSettingsPatch,
    partyName: Name,
    partyColour: Colour,
  })
  .partial();
export type CampaignPatch = z.infer<typeof CampaignPatch>;

export const storeRequests = gather(
  {
    /** Null while no campaign is open. */
    'campaign:info': request().answers<CampaignInfo | null>(),
    'campaign:update': request(CampaignPatch),
    'guide:finish': request(),
    'find:index': request().answers<FindEntry[]>(),

    /** Both answer the label of the step, or null when there was none. */
    'history:undo': request().answers<string | null>(),
    'history:redo': request().answers<string | null>(),
    /** Answers how many steps it undid. None goes that came after `newestId`, the newest one listed. */
    'history:undoTo': request(z.object({ commandId: Id, newestId: Id })).answers<number>(),
    /** Brings back what a step took back, as it was then: what was changed since goes. */
    'history:bringBack': request(z.object({ stepId: Id })),
    'history:view': request().answers<HistoryView>(),
    /** Answers how many things were deleted for good. Notes go to the trash, with all their versions. */
    'history:forget': request(
      z.object({
        items: z.array(RemovedItem).max(100_000),
        noteDocs: z.array(Id).max(100_000).default([]),
      }),
    ).answers<number>(),

    /** Takes back a new thing that nobody touched; answers whether it did. */
    'blank:discard': request(z.object({ id: Id })).answers<boolean>(),
    'blank:restore': request(z.object({ id: Id })).answers<boolean>(),
  },
  storageRequests,
) satisfies RequestTable;
