import { IconButton, Popover, useMenu, useOnce } from '@renderer/kit';
import { PrepFinder } from '@renderer/sessions/finder/PrepFinder';
import { prepTitle } from '@renderer/sessions/prep/sheets';
import { useTrackerPrep } from '@renderer/sessions/record/trackerPrep';
import { act } from '@renderer/store/useWindow';
import type { PrepSheets, PrepView } from '@shared/sessions/prep';
import { X } from 'lucide-react';
import { useState } from 'react';

interface SheetChoiceProps {
  sheets: PrepSheets;
  /** The sheet that is shown; null where there is none of that number. */
  prep: PrepView | null;
  /** Null while none is followed. */
  number: number | null;
}

/** Chooses the sheet to follow: one beside it, a new one, or any that is searched for. */
export function SheetChoice({ sheets: view, prep, number }: SheetChoiceProps) {
  const { sheets, openNumber, nextNumber } = view;
  const [isSearching, setSearching] = useState(false);
  const follow = (number: number) => useTrackerPrep.getState().set(number);
  const [create] = useOnce(async () => {
    const id = await act('prep:create', { number: nextNumber });
    if (id !== undefined) follow(nextNumber);
  });
  const titles = new Map(sheets.map((sheet) => [sheet.number, sheet.title]));
  const nameOf = (of: number) =>
    (of === openNumber ? '● ' : '') + prepTitle(of, titles.get(of) ?? '');
  const { button, menu } = useMenu('Session Prep', () => [
    ...around([...titles.keys()], number ?? sheets.at(-1)!.number).map((of) => ({
      label: nameOf(of),
      checked: of === number,
      onClick: () => follow(of),
    })),
    'separator',
    { label: 'New Session Prep', onClick: () => void create() },
    { label: 'Search all Session Prep…', onClick: () => setSearching(true) },
  ]);
  const close = () => setSearching(false);
  return (
    <>
      <button
        type="button"
        className="select"
        title={number === null ? undefined : prepTitle(number, titles.get(number))}
        {...button}
      >
        {number === null ? 'Choose a sheet…' : nameOf(number)}
      </button>
      {menu}
      {isSearching && (
        <Popover
          opener={button.ref.current!}
          onClose={close}
          label="Search"
          className="tracker-search"
        >
          <header>
            <h2 className="section">Search</h2>
            <IconButton icon={X} label="Close" onClick={close} />
          </header>
          <PrepFinder prep={prep} sheets={view} openPrep={follow} done={close} />
        </Popover>
      )}
    </>
  );
}

/** The sheets before and after one, and it itself; the last three where it is none of them. */
function around(numbers: readonly number[], shown: number): number[] {
  const at = numbers.indexOf(shown);
  return at < 0 ? [...numbers.slice(-3), shown] : numbers.slice(Math.max(0, at - 1), at + 2);
}
