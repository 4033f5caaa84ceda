import { callChannel } from '@renderer/store/callChannel';
import type { DrawnPicture, PictureQuestion } from '@shared/pictures/drawn';
import { useQuestion } from './useQuestion';

/**
 * What a screen needs to have a picture drawn: `useQuestion`, with the picture that waits as its answer. All
 * of it is described above `askPicture` in `src/main/ai/askPicture.ts`.
 */
export function useDrawing<Kind extends PictureQuestion>(kind: Kind, key = '') {
  const asking = useQuestion<Kind>(kind, key);
  const answer = asking.answer as DrawnPicture | undefined;
  const discard = async () => {
    if (answer) await callChannel('image:discard', { pendingId: answer.pendingId });
  };
  return { ...asking, answer, discard };
}
