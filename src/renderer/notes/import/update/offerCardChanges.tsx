import { openDialog } from '@renderer/kit';
import { runJob } from '@renderer/store/jobs';
import { query, say } from '@renderer/store/useWindow';
import { counted } from '@shared/basics/counted';
import { MOST_LINES } from '@shared/notes/import/requests';
import { blockLines } from '@shared/notes/noteLines';
import { UpdateCardsDialog } from './UpdateCardsDialog';

const ask = (id: string, lines: readonly string[], isWhole = false): void =>
  openDialog((onClose) => (
    <UpdateCardsDialog id={id} lines={lines} isWhole={isWhole} onClose={onClose} />
  ));

/**
 * Says what has happened to a note. Where an AI service is chosen, it can read what is new in it for the
 * cards. It is only an offer: whoever types on after saving must not send anything.
 */
export async function offerCardChanges(
  id: string,
  lines: readonly string[],
  told: string,
): Promise<void> {
  const canAsk = lines.length > 0 && (await query('ai:asked', { kind: 'text' }));
  const run = () => ask(id, lines.slice(0, MOST_LINES));
  say(told, false, canAsk ? { label: 'Update cards…', run } : undefined);
}

/** The same for all of a note. */
export async function readAgain(id: string): Promise<void> {
  let content = await query('notedoc:content', { id });
  if (content && !content.blocks) {
    await runJob('notedoc:read', { id });
    content = await query('notedoc:content', { id });
  }
  const lines = blockLines(content?.blocks ?? []);
  if (lines.length > MOST_LINES) {
    say(
      `This note has ${counted(lines.length, 'line')}; an AI can read ${MOST_LINES} at once.`,
      true,
    );
  } else if (lines.length > 0) ask(id, lines, true);
  else say('There is nothing to read in this note.');
}
