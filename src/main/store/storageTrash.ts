import { trashItem } from '@main/basics/trashItem';
import type { Campaign } from '@main/campaign';
import type { StoragePlace } from '@shared/store/storageRequests';
import { refuseLinkOut } from './linksOut';

/**
 * Moves stored things to the trash and answers how many. One that can't go, such as a file that is
 * open in another program, doesn't keep the others.
 */
export async function trashStored(
  campaign: Campaign,
  place: StoragePlace,
  paths: string[],
): Promise<number> {
  const reasons: string[] = [];
  for (const path of paths) {
    try {
      const file = campaign.storedThing(place, path);
      refuseLinkOut(campaign.folder, place);
      await trashItem(file);
    } catch (failure) {
      reasons.push((failure as Error).message);
    }
  }
  const gone = paths.length - reasons.length;
  const [reason] = reasons;
  if (!reason) return gone;
  if (paths.length === 1) throw new Error(reason);
  throw new Error(`${gone} of ${paths.length} are in the trash. The others stayed: ${reason}`);
}
