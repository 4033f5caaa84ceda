import { callChannel } from '@renderer/store/callChannel';
import type { PictureQuestion } from '@shared/ai/answer';
import type { DrawnPicture } from '@shared/pictures/drawn';
import { useAsking } from './useAsking';

/**
 * What a screen needs to have a picture drawn: `useAsking`, with the picture that waits as its answer. All
 * of it is described above `askPicture` in `src/main/ai/askPicture.ts`.
 */
export function useDrawing<Kind extends PictureQuestion>(kind: Kind, key = '') {
  const asking = useAsking<Kind>(kind, key);
  const answer = asking.answer as DrawnPicture | undefined;
  const discard = async () => {
    if (answer) await callChannel('image:discard', { pendingId: answer.pendingId });
  };
  return { ...asking, answer, discard };
}
