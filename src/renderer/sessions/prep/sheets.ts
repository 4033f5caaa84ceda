import { singly } from '@renderer/kit';
import { typeIntoNew } from '@renderer/kit/fields/typeIntoNew';
import { whenDrawn } from '@renderer/kit/whenDrawn';
import { prepPlace } from '@renderer/store/prepPlace';
import { saveTypedTexts } from '@renderer/store/unsavedTexts';
import { act, query, say } from '@renderer/store/useWindow';
import { romanNumeral } from '@shared/board/storylineLooks';
import { sessionLabel } from '@shared/calendar/playDate';
import type { PrepView } from '@shared/sessions/prep';
import type { PrepSection } from './prepSections';

export const prepTitle = (number: number, title = ''): string =>
  title ? `Session Prep ${number}: ${title}` : `Session Prep ${number}`;

/** What stands on the seal of a sheet. A longer numeral has no room there. */
export const sealText = (number: number): string =>
  number < 40 ? romanNumeral(number) : String(number);

/** Shows a sheet on its own screen, at one of its sections. */
export async function openSheetAt(number: number, section: PrepSection): Promise<void> {
  await prepPlace.goTo({ number });
  const heading = await whenDrawn(() => document.getElementById(`prep-${section}`));
  heading?.scrollIntoView({ block: 'start' });
}

/** Of the title's field: the sheet before is still shown for a moment. */
export const titleId = (number: number): string => `prep-title-${number}`;

/** Starts the sheet of a session, else the next one, and opens it with its title ready to be typed. */
export const startSheet = singly((of?: number) =>
  typeIntoNew(async () => {
    const number = of ?? (await query('prep:sheets'))?.nextNumber;
    if (!number || (await act('prep:create', { number })) === undefined) return undefined;
    await prepPlace.goTo({ number });
    return titleId(number);
  }),
);

/** Copies a sheet to the next free number, and shows the copy. */
export async function saveSheetAs(id: string): Promise<void> {
  const number = await act('prep:saveAs', { id });
  if (!number) return;
  prepPlace.set({ number });
  say(`Saved as Session Prep ${number}; the first sheet stays as it was.`);
}

/** Keeps a sheet among the notes, with what is still being typed. */
export async function saveAsNote({ id, number, title, playDate }: PrepView): Promise<void> {
  if (!(await saveTypedTexts()) || !(await act('prep:saveNote', { id }))) return;
  say(`Saved to Notes › Sessions as “${sessionLabel(number, title, playDate)}”.`);
}
