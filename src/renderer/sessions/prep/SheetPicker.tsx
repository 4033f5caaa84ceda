import { useMenu } from '@renderer/kit';
import { prepPlace } from '@renderer/store/prepPlace';
import type { PrepSheets } from '@shared/sessions/prep';
import { prepTitle, startSheet } from './sheets';

/** Chooses the sheet to work on: those that are there, and the next new one. */
export function SheetPicker({ view, number }: { view: PrepSheets; number: number }) {
  const { sheets, nextNumber, openNumber } = view;
  const titles = new Map(sheets.map((sheet) => [sheet.number, sheet.title]));
  const numbers = [...new Set([...titles.keys(), nextNumber, number])].sort((a, b) => a - b);
  const playing = (of: number) => (of === openNumber ? '● ' : '');
  const nameOf = (of: number) =>
    of === nextNumber && !titles.has(of) ? 'New Session Prep' : prepTitle(of, titles.get(of));
  const show = (number: number) => prepPlace.set({ number });
  const { menu, button } = useMenu('Selected session', () =>
    numbers.map((of) => ({
      label: playing(of) + nameOf(of),
      checked: of === number,
      onClick: () => void (of === nextNumber && !titles.has(of) ? startSheet(of) : show(of)),
    })),
  );
  return (
    <>
      <button
        type="button"
        className="prep-picker"
        title="Pick which Session Prep sheet to work on, or start a new one"
        {...button}
      >
        {playing(number)}Session Prep {number} ▾
      </button>
      {menu}
    </>
  );
}
