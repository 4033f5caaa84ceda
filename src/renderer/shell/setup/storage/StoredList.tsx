import { Button, RowList, useOnce } from '@renderer/kit';
import { IS_WEB, webLabel } from '@renderer/store/site';
import { query, useWindow } from '@renderer/store/useWindow';
import type { StoragePlace } from '@shared/store/storageRequests';
import type { ReactNode } from 'react';
import { deleteStored, type Listed } from './deleteStored';
import { sizeText } from './storageWords';

interface StoredListProps<R extends Listed> {
  label: string;
  place: StoragePlace;
  rows: readonly R[];
  /** What stands in a row beside its button. */
  children: (row: R) => ReactNode;
  /** Left out, the thing opens in the program that this computer has for it. */
  open?: { title: string; run: (path: string) => Promise<void> };
  /** What the game master should know before these are deleted. */
  warning?: (rows: readonly R[]) => string;
}

const bytesOf = (things: readonly Listed[]) =>
  things.reduce((sum, { bytes = 0 }) => sum + bytes, 0);

/** Files or folders, each to be opened, shown where it lies, or deleted. */
export function StoredList<R extends Listed>({
  label,
  place,
  rows,
  children,
  open,
  warning,
}: StoredListProps<R>) {
  const { refresh } = useWindow.getState();
  const [openIt] = useOnce(async ({ key: path }: R) => {
    if (open) await open.run(path);
    else if ((await query('storage:open', { place, path })) === undefined) await refresh(); // it may be gone
  });
  const remove = (rows: readonly R[]) => void deleteStored(place, rows, warning?.(rows));
  const menuOf = (rows: readonly R[]) => {
    const [row, ...others] = rows as [R, ...R[]];
    const hidden = others.length > 0;
    return [
      {
        label: open ? 'Open' : webLabel('Open'),
        hint: open?.title,
        hidden,
        onClick: () => void openIt(row),
      },
      {
        label: 'Show in folder',
        hidden: hidden || IS_WEB,
        onClick: () => void query('storage:showInFolder', { place, path: row.key }),
      },
      { label: 'Delete…', danger: true, onClick: () => remove(rows) },
    ];
  };
  return (
    <RowList
      label={label}
      rows={rows}
      menu={menuOf}
      actions={(picked) => (
        <>
          {picked[0]?.bytes !== undefined && <b>{sizeText(bytesOf(picked))}</b>}
          <Button look="danger" onClick={() => remove(picked)}>
            Delete…
          </Button>
        </>
      )}
    >
      {(row) => (
        <>
          {children(row)}
          <Button title={open?.title} onClick={() => void openIt(row)}>
            {open ? 'Open' : webLabel('Open')}
          </Button>
        </>
      )}
    </RowList>
  );
}
