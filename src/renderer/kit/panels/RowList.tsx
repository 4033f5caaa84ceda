import { type MouseEvent, type ReactNode, useMemo, useState } from 'react';
import { Button } from '../buttons/Button';
import { CheckBox } from '../fields/CheckBox';
import { ContextMenu } from '../menus/ContextMenu';
import type { MenuItem } from '../menus/MenuItem';
import { LongList } from './LongList';
import { NOTHING_PICKED, pickRow, toggleRow } from './picking';

/** The height of a row, as in the styles. */
const ROW_PX = 44;

const SHIFT = { shiftKey: true, ctrlKey: false, metaKey: false };

interface Row {
  key: string;
  name: string;
}

interface RowListProps<R extends Row> {
  label: string;
  rows: readonly R[];
  /** What stands in a row after its check box. */
  children: (row: R) => ReactNode;
  /** The buttons for the selected rows. */
  actions: (picked: readonly R[]) => ReactNode;
  /** A right-click's menu, for one row or for the selected ones. */
  menu: (rows: readonly R[]) => MenuItem[];
  /** A row's tooltip. */
  title?: string;
}

/**
 * A list that may hold thousands of things, to do something with one or several. Rows are selected as
 * in any list: with Shift a range, with Ctrl one by one.
 */
export function RowList<R extends Row>({
  label,
  rows,
  children,
  actions,
  menu,
  title,
}: RowListProps<R>) {
  const [chosen, setChosen] = useState(NOTHING_PICKED);
  const [open, setOpen] = useState<{ x: number; y: number; rows: readonly R[] } | null>(null);
  const keys = useMemo(() => rows.map(({ key }) => key), [rows]);
  const picked = rows.filter(({ key }) => chosen.keys.has(key));
  // What has left the list is no longer selected, also when it comes back.
  if (picked.length < chosen.keys.size) {
    setChosen({ ...chosen, keys: new Set(picked.map(({ key }) => key)) });
  }

  const onClick = (key: string, event: MouseEvent) => {
    if ((event.target as Element).closest('button, label')) return;
    setChosen(pickRow(chosen, key, keys, event));
  };
  const onContextMenu = (row: R, event: MouseEvent) => {
    event.preventDefault();
    const isPicked = chosen.keys.has(row.key);
    if (!isPicked) setChosen({ keys: new Set([row.key]), anchor: row.key });
    setOpen({ x: event.clientX, y: event.clientY, rows: isPicked ? picked : [row] });
  };

  return (
    <>
      <div className="btn-row">
        {picked.length === 0 ? (
          <Button
            disabled={rows.length === 0}
            onClick={() => setChosen({ keys: new Set(keys), anchor: null })}
          >
            Select all
          </Button>
        ) : (
          <>
            <span>{picked.length} selected</span>
            {actions(picked)}
            <Button look="link" onClick={() => setChosen(NOTHING_PICKED)}>
              Clear selection
            </Button>
          </>
        )}
      </div>
      <div className="row-list">
        <LongList label={label} items={rows} rowPx={ROW_PX}>
          {(row) => (
            // biome-ignore lint/a11y/useKeyWithClickEvents: for keys there is its check box
            <li
              key={row.key}
              className={chosen.keys.has(row.key) ? 'list-row is-picked' : 'list-row'}
              title={title}
              onClick={(event) => onClick(row.key, event)}
              onContextMenu={(event) => onContextMenu(row, event)}
            >
              <CheckBox
                checked={chosen.keys.has(row.key)}
                onChange={(_, withShift) =>
                  setChosen(
                    withShift ? pickRow(chosen, row.key, keys, SHIFT) : toggleRow(chosen, row.key),
                  )
                }
              >
                <span className="sr">Select {row.name}</span>
              </CheckBox>
              {children(row)}
            </li>
          )}
        </LongList>
      </div>
      {open && (
        <ContextMenu x={open.x} y={open.y} items={menu(open.rows)} onClose={() => setOpen(null)} />
      )}
    </>
  );
}
