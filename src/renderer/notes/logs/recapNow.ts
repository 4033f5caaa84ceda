import { saveTypedTexts } from '@renderer/store/unsavedTexts';
import { useBoard } from '@renderer/store/useBoard';

/** The recap with what was typed a moment ago; nothing when it couldn't be stored. */
export async function recapNow(sessionId: string, isSafe = false): Promise<string | undefined> {
  if (!(await saveTypedTexts())) return undefined;
  const review = await useBoard.getState().query('review:view', { sessionId });
  return isSafe ? review?.session.playerRecap : review?.session.recap;
}
