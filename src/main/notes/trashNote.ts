import { trashItem } from '@main/basics/trashItem';
import type { Campaign } from '@main/campaign';

/** Moves a note of History to the trash of this computer, with all its versions. */
export async function trashNote(campaign: Campaign, id: string): Promise<void> {
  // The note goes last: with a file that can't go, it can be tried again.
  for (const file of campaign.filesToForget(id)) await trashItem(file);
  campaign.forgetNoteDoc(id);
}
