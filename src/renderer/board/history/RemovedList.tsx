import { Button, RowList, Segments } from '@renderer/kit';
import { windowStore } from '@renderer/store/stores';
import type { HistoryView } from '@shared/store/history';
import { useMemo } from 'react';
import { bringBack, bringBackLabel } from './bringBack';
import { deleteForGood } from './deleteForGood';
import {
  HISTORY_SORTS,
  type HistorySort,
  type RemovedThing,
  removedThings,
  sortThings,
} from './removedThings';

/** Holds until the window closes. */
const useSort = windowStore<{ sort: HistorySort }>(() => ({ sort: 'recent' }));

/** What is in History, to bring back or to delete for good. */
export function RemovedList({ history }: { history: HistoryView }) {
  const { sort } = useSort();
  const all = useMemo(() => removedThings(history), [history]);
  const things = useMemo(
    () => sortThings(all, sort, history.removedOrder),
    [all, sort, history.removedOrder],
  );
  return (
    <>
      <header className="history-head">
        <h3 className="section">Removed from board</h3>
        {things.length > 0 && (
          <Button
            look="link"
            className="is-danger"
            title="Permanently deletes everything in this list; the Change log stays"
            onClick={() => void deleteForGood(things)}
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
          <RowList
            label="Removed items. Ctrl+click or Shift+click to select several, right-click to delete permanently"
            title="Right-click to restore or delete permanently"
            rows={things}
            menu={menuOf}
            actions={(picked) => (
              <Button look="danger" onClick={() => void deleteForGood(picked)}>
                Delete for good…
              </Button>
            )}
          >
            {(thing) => (
              <>
                <div>
                  <b>{thing.name}</b>
                  <span className="muted">{thing.about}</span>
                </div>
                <Button onClick={() => void bringBack(thing)}>{bringBackLabel(thing.kind)}</Button>
              </>
            )}
          </RowList>
        </>
      )}
    </>
  );
}

function menuOf(things: readonly RemovedThing[]) {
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
      onClick: () => void deleteForGood(things),
    },
  ];
}
