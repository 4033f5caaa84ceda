import { prepPlace } from '@renderer/store/prepPlace';
import { saveTypedTexts } from '@renderer/store/unsavedTexts';
import { useBoard } from '@renderer/store/useBoard';
import { romanNumeral } from '@shared/board/storylineLooks';
import { sessionLabel } from '@shared/calendar/playDate';
import type { PrepView } from '@shared/sessions/prep';
import { whenDrawn } from './openLine';
import type { PrepSection } from './prepSections';

export const prepTitle = (number: number, title = ''): string =>
  title ? `Session Prep ${number}: ${title}` : `Session Prep ${number}`;

/** What stands on the seal of a sheet. A longer numeral has no room there. */
export const sealText = (number: number): string =>
  number < 40 ? romanNumeral(number) : String(number);

/** Shows a sheet on its own screen, at one of its sections. */
export async function openSheetAt(number: number, section: PrepSection): Promise<void> {
  await prepPlace.goTo({ number });
  (await whenDrawn(`#prep-${section}`))?.scrollIntoView({ block: 'start' });
}

/** Copies a sheet to the next free number, and shows the copy. */
export async function saveSheetAs(id: string): Promise<void> {
  const { act, say } = useBoard.getState();
  const number = await act('prep:saveAs', { id });
  if (!number) return;
  prepPlace.set({ number });
  say(`Saved as Session Prep ${number}; the first sheet stays as it was.`);
}

/** Keeps a sheet among the notes, with what is still being typed. */
export async function saveAsNote({ id, number, title, playDate }: PrepView): Promise<void> {
  const { act, say } = useBoard.getState();
  if (!(await saveTypedTexts()) || !(await act('prep:saveNote', { id }))) return;
  say(`Saved to Notes › Sessions as “${sessionLabel(number, title, playDate)}”.`);
}
