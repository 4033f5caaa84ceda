import { Button, ContextMenu, LongList, Segments } from '@renderer/kit';
import type { HistoryView } from '@shared/store/history';
import { type MouseEvent, useMemo, useState } from 'react';
import { create } from 'zustand';
import { bringBack, bringBackLabel } from './bringBack';
import { deleteForGood } from './deleteForGood';
import { NOTHING_PICKED, pickRow, toggleRow } from './picking';
import { REMOVED_ROW_PX, RemovedRow } from './RemovedRow';
import {
  HISTORY_SORTS,
  type HistorySort,
  type RemovedThing,
  removedThings,
  sortThings,
} from './removedThings';

/** Holds until the window closes. */
const useSort = create<{ sort: HistorySort }>(() => ({ sort: 'recent' }));

interface OpenMenu {
  x: number;
  y: number;
  things: RemovedThing[];
}

/** What is in History. Rows are selected as in any list: with Shift a range, with Ctrl one by one. */
export function RemovedList({ history }: { history: HistoryView }) {
  const { sort } = useSort();
  const [chosen, setChosen] = useState(NOTHING_PICKED);
  const [menu, setMenu] = useState<OpenMenu | null>(null);
  const all = useMemo(() => removedThings(history), [history]);
  const things = useMemo(
    () => sortThings(all, sort, history.removedOrder),
    [all, sort, history.removedOrder],
  );
  const keys = useMemo(() => things.map(({ key }) => key), [things]);
  const picked = things.filter(({ key }) => chosen.keys.has(key));

  const forget = async (things: readonly RemovedThing[]) => {
    if (await deleteForGood(things)) setChosen(NOTHING_PICKED);
  };
  const onPick = (key: string, event: MouseEvent) => {
    const shown = { ...chosen, keys: new Set(picked.map(({ key }) => key)) };
    setChosen(pickRow(shown, key, keys, event));
  };
  const onMenu = (thing: RemovedThing, { clientX: x, clientY: y }: MouseEvent) => {
    const isPicked = chosen.keys.has(thing.key);
    if (!isPicked) setChosen({ keys: new Set([thing.key]), anchor: thing.key });
    setMenu({ x, y, things: isPicked ? picked : [thing] });
  };

  return (
    <>
      <header className="history-head">
        <h3 className="section">Removed from board</h3>
        {things.length > 0 && (
          <Button
            look="link"
            className="is-danger"
            title="Permanently deletes everything in this list; the Change log stays"
            onClick={() => void forget(things)}
          >
            Clear all history…
          </Button>
        )}
      </header>
      {things.length === 0 ? (
        <p className="hint">Anything you move to History shows here and can be revived.</p>
      ) : (
        <>
          <div className="btn-row">
            <span className="muted">Sort:</span>
            <Segments
              label="Sort removed things"
              value={sort}
              choices={HISTORY_SORTS}
              onChange={(sort) => useSort.setState({ sort })}
            />
          </div>
          <div className="btn-row">
            {picked.length === 0 ? (
              <Button onClick={() => setChosen({ keys: new Set(keys), anchor: null })}>
                Select all
              </Button>
            ) : (
              <>
                <span>{picked.length} selected</span>
                <Button look="danger" onClick={() => void forget(picked)}>
                  Delete for good…
                </Button>
                <Button look="link" onClick={() => setChosen(NOTHING_PICKED)}>
                  Clear selection
                </Button>
              </>
            )}
          </div>
          <div className="removed-list">
            <LongList
              label="Removed items. Ctrl+click or Shift+click to select several, right-click to delete permanently"
              items={things}
              rowPx={REMOVED_ROW_PX}
            >
              {(thing) => (
                <RemovedRow
                  key={thing.key}
                  thing={thing}
                  isPicked={chosen.keys.has(thing.key)}
                  onPick={(event) => onPick(thing.key, event)}
                  onToggle={() => setChosen(toggleRow(chosen, thing.key))}
                  onMenu={(event) => onMenu(thing, event)}
                />
              )}
            </LongList>
          </div>
        </>
      )}
      {menu && (
        <ContextMenu
          x={menu.x}
          y={menu.y}
          items={menuOf(menu.things, () => void forget(menu.things))}
          onClose={() => setMenu(null)}
        />
      )}
    </>
  );
}

function menuOf(things: RemovedThing[], onForget: () => void) {
  const [thing, ...others] = things as [RemovedThing, ...RemovedThing[]];
  const isOne = others.length === 0;
  return [
    {
      label: bringBackLabel(thing.kind),
      hidden: !isOne,
      onClick: () => void bringBack(thing),
    },
    {
      label: isOne ? 'Delete for good…' : `Delete ${things.length} for good…`,
      danger: true,
      onClick: onForget,
    },
  ];
}
