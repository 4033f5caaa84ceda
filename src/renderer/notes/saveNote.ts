import { act, say } from '@renderer/store/useWindow';
import { counted } from '@shared/basics/counted';
import type { Block } from '@shared/notes/blocks';
import type { SavedNote } from '@shared/notes/requests';
import type { NewSection } from '@shared/notes/sections';

interface SaveOptions {
  /** When the version was saved that this one was made from: tells whether somebody saved meanwhile. */
  since?: string;
  /** A heading that is new in it. */
  section?: NewSection;
  /** What was done, in a sentence. */
  did?: string;
}

/**
 * Saves a text as the note's new version, and says what the game master has to know of it. To be called
 * within `edit`, as `changeText` does. Answers `undefined` when it failed.
 */
export async function saveNote(
  id: string,
  blocks: Block[],
  { did = '', ...options }: SaveOptions = {},
): Promise<(SavedNote & { told: string }) | undefined> {
  const saved = await act('notedoc:save', { id, blocks, ...options });
  if (!saved) return;
  const { notFollowing, isOverOther, lostPictures } = saved;
  const told = savedWords(notFollowing, isOverOther ? OVER_OTHER : '', lostWords(lostPictures));
  tellSaved([], did, told);
  return { ...saved, told };
}

const OVER_OTHER =
  'This note was changed elsewhere while you wrote. Yours is the note now; the other text is under File ▾ › Earlier versions.';

const lostWords = (pictures: number): string =>
  pictures > 0
    ? `${counted(pictures, 'picture')} of the Word file stayed behind: the version with ${pictures === 1 ? 'it' : 'them'} is under File ▾ › Earlier versions.`
    : '';

/** What there is to say after a note was saved, and which cards stay as they are. */
export function savedWords(notFollowing: readonly string[], ...told: string[]): string {
  const names = notFollowing.join(', ');
  const cards = `${names}: the section’s old words are not in the DM notes any more, so nothing was changed there.`;
  return [...told, names && cards].filter(Boolean).join(' ');
}

export function tellSaved(...saved: Parameters<typeof savedWords>): void {
  const text = savedWords(...saved);
  if (text) say(text);
}
