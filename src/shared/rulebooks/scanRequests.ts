import { type RequestTable, request } from '@shared/basics/contract';
import { FilePath } from '@shared/basics/filePath';
import type { Started } from '@shared/jobs/job';
import { z } from 'zod';
import { BookId } from './bookReads';
import type { ChosenFile } from './importRequests';

const MOST_PAGES = 2000;

/** Scanned books whose pages are too faded for this computer. */
export const scanRequests = {
  /**
   * Has the writing AI read pages of a chosen book from their pictures. Ends with the book as it's planned
   * then; pages that were read before it was stopped are not asked for again.
   */
  'homebrew:readPages': request(
    z.object({ path: FilePath, pages: z.array(z.int().min(1)).min(1).max(MOST_PAGES) }),
  ).answers<Started<ChosenFile>>(),
  /** Has it read a creature whose numbers don't add up, from the picture of its stat block. */
  'homebrew:readPicture': request(
    z.object({ id: BookId, key: z.string().min(1).max(400) }),
  ).answers<Started<void>>(),
} satisfies RequestTable;
