import { type RequestTable, request } from '@shared/basics/contract';
import { FilePath } from '@shared/basics/filePath';
import { Id, Name } from '@shared/basics/schemas';
import { ASSET_URL_PREFIX } from '@shared/store/assets';
import type { CampaignInfo } from '@shared/store/campaignInfo';
import { z } from 'zod';
import type { FilePlace, FolderListing, FoundPath } from './fileDialog';

/** A campaign that was opened on this computer. */
export const RecentCampaign = z.object({
  folder: z.string(),
  name: z.string(),
  /** ISO time of the last opening. */
  openedAt: z.string(),
});
export type RecentCampaign = z.infer<typeof RecentCampaign>;

export interface About {
  version: string;
  /** The open campaign's folder. */
  campaignFolder: string | null;
  /** Where Corvane keeps what belongs to this user and no campaign. */
  dataFolder: string;
  /** Whether this is an installed copy that can remove itself. */
  installed: boolean;
}

/** Folders of a campaign that can be shown in the file manager; "" is the campaign's own. */
const CAMPAIGN_FOLDERS = [
  '',
  'assets',
  'maps',
  'styles',
  'pictures',
  'notes',
  'board',
  'encounters',
  'exports',
  'outlines',
  'tokens',
] as const;
export type CampaignFolder = (typeof CAMPAIGN_FOLDERS)[number];

/** What stands around a campaign: its folder, the files on this computer, the program itself. */
export const platformRequests = {
  'app:about': request().answers<About>(),
  /** Ends Corvane, puts the downloaded version in its place and starts that. */
  'app:restartToUpdate': request(),

  'profile:recent': request().answers<RecentCampaign[]>(),
  /** Without `parent` the game master is asked where; a cancelled choice answers null. */
  'campaign:create': request(
    z.object({ name: Name, parent: FilePath.optional() }),
  ).answers<CampaignInfo | null>(),
  'campaign:openDialog': request().answers<CampaignInfo | null>(),
  'campaign:openRecent': request(z.object({ folder: FilePath })).answers<CampaignInfo>(),
  'campaign:close': request(),
  /** Answers the campaign's new folder. */
  'campaign:rename': request(z.object({ folder: FilePath, name: Name })).answers<string>(),
  'campaign:trash': request(z.object({ folder: FilePath })),
  'campaign:openFolder': request(z.object({ sub: z.enum(CAMPAIGN_FOLDERS) })),

  /** Answers the file's path, or null when the choice was cancelled. */
  'file:saveText': request(
    z.object({
      name: z.string().trim().min(1).max(120),
      content: z.string().max(5_000_000),
      ext: z.enum(['json', 'js', 'txt']),
    }),
  ).answers<string | null>(),

  /** Saves a campaign's file somewhere else; answers where, or null when that was cancelled. */
  'file:saveCopy': request(
    z.object({ asset: z.string().startsWith(ASSET_URL_PREFIX).max(4000), name: Name }),
  ).answers<string | null>(),

  /** The answer to what the core asked this window. */
  'window:answer': request(z.object({ id: Id, answer: z.unknown() })),
  'files:places': request().answers<FilePlace[]>(),
  'files:list': request(z.object({ folder: FilePath })).answers<FolderListing>(),
  /** What the text in the name field stands for while `folder` is shown. */
  'files:find': request(
    z.object({ folder: FilePath, typed: z.string().min(1).max(4000) }),
  ).answers<FoundPath>(),
  /** Answers the new folder's path. */
  'files:newFolder': request(z.object({ folder: FilePath, name: Name })).answers<string>(),
} satisfies RequestTable;
