import { saveTypedTexts } from '@renderer/store/unsavedTexts';
import { query } from '@renderer/store/useWindow';

/** The recap with what was typed a moment ago; nothing when it couldn't be stored. */
export async function recapNow(sessionId: string, isSafe = false): Promise<string | undefined> {
  if (!(await saveTypedTexts())) return undefined;
  const review = await query('review:view', { sessionId });
  return isSafe ? review?.session.playerRecap : review?.session.recap;
}
