import { saveTypedTexts } from '@renderer/store/unsavedTexts';
import { act } from '@renderer/store/useWindow';

/** Starts the next session log. What is still being typed belongs to the time before it. */
export async function startSession(prepNumber: number | null = null) {
  if (!(await saveTypedTexts())) return undefined;
  return act('session:start', { prepNumber });
}
