import { trashItem } from '@main/basics/trashItem';
import type { Campaign } from '@main/campaign';

export const trashNoteOperations = {
  /** Moves a note of History to the trash of this computer, with all its versions. */
  async trashNote(this: Campaign, id: string): Promise<void> {
    // The note goes last: with a file that can't go, it can be tried again.
    for (const file of this.filesToForget(id)) await trashItem(file);
    this.forgetNoteDoc(id);
  },
};
