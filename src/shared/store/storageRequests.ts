import { type RequestTable, request } from '@shared/basics/contract';
import type { Started } from '@shared/jobs/job';
import { z } from 'zod';
import type { BackupsView, CampaignSizes, ExportedFile, StoredFile } from './storage';

/** The folders of a campaign whose files the Storage window lists. */
export const StoragePlace = z.enum(['assets', 'backups', 'exports']);
export type StoragePlace = z.infer<typeof StoragePlace>;

/** A file or folder there: its path below that place. */
const Path = z.string().min(1).max(4000);
const Stored = z.object({ place: StoragePlace, path: Path });

export const storageRequests = {
  /** Every change is stored at once; this moves the last of them into the database file itself. */
  'campaign:save': request(),
  /** Ends with the copy's folder; null when the choice of a place was cancelled. */
  'campaign:saveCopy': request().answers<Started<string> | null>(),
  /** Ends with the name of the ZIP file among the exports. */
  'campaign:zip': request().answers<Started<string>>(),
  'campaign:backUp': request().answers<Started<void>>(),
  /** Ends with the folder of a copy, which can be opened as another campaign beside this one. */
  'campaign:copyBackup': request(z.object({ name: Path })).answers<Started<string>>(),

  'storage:files': request().answers<StoredFile[]>(),
  'storage:backups': request().answers<BackupsView>(),
  'storage:exports': request().answers<ExportedFile[]>(),
  'storage:sizes': request().answers<CampaignSizes>(),
  /** Opens it with the program that this computer has for it. */
  'storage:open': request(Stored),
  'storage:showInFolder': request(Stored),
  /** Moves things to the trash of this computer; answers how many. */
  'storage:trash': request(
    z.object({ place: StoragePlace, paths: z.array(Path).min(1).max(100_000) }),
  ).answers<number>(),
  'storage:openLogs': request(),
} satisfies RequestTable;
