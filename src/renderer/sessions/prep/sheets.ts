import { useBoard } from '@renderer/store/useBoard';

export const prepTitle = (number: number, title = ''): string =>
  title ? `Session Prep ${number}: ${title}` : `Session Prep ${number}`;

/** Copies a sheet to the next free number, and shows the copy. */
export async function saveSheetAs(id: string): Promise<void> {
  const { act, say, setPrepNumber } = useBoard.getState();
  const number = await act('prep:saveAs', { id });
  if (!number) return;
  await setPrepNumber(number);
  say(`Saved as Session Prep ${number}; the first sheet stays as it was.`);
}
