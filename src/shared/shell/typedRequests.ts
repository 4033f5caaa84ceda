import { type RequestTable, request } from '@shared/basics/contract';
import { z } from 'zod';

/** Where in its window a text is being typed, such as "note:…". */
const Place = z.string().min(1).max(200);

/** What was being typed in a window that went without a word. */
export interface LostText {
  id: string;
  place: string;
  /** As the window kept it. */
  text: unknown;
}

const Lost = z.object({ id: z.string().max(400) });

/** A window can crash and the power can go at any moment: what is being typed then waits in the core. */
export const typedRequests = {
  /** Keeps what is being typed in this window, in place of what it was there before; null keeps nothing. */
  'typed:keep': request(z.object({ place: Place, text: z.json() })),
  /** All that was lost of the open campaign, the oldest first. */
  'typed:lost': request().answers<LostText[]>(),
  /** From now on it is being typed in this window. */
  'typed:take': request(Lost),
  /** Once the game master has decided about it. */
  'typed:forget': request(Lost),
} satisfies RequestTable;
