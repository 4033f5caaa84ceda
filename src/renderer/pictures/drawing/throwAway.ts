import { askConfirm } from '@renderer/kit';
import { query } from '@renderer/store/useWindow';
import type { DrawnPicture } from '@shared/pictures/drawn';

/** Asked before a drawn picture goes that nobody has kept: it may have cost money. */
export const askThrowAway = (): Promise<boolean> =>
  askConfirm(
    'Throw this picture away?',
    'It has not been kept yet, and drawing it again would cost the same again.',
    'Throw away',
    true,
  );

/** Puts away a job whose picture waits, if the game master says so. */
export async function throwAwayDrawing({ id }: { id: string }): Promise<void> {
  const waiting = await query('jobs:result', { id });
  if (!waiting || !(await askThrowAway())) return;
  const { pendingId } = waiting.result as DrawnPicture;
  await query('image:discard', { pendingId });
}
