import { Button, Progress, useOnce } from '@renderer/kit';
import { useAnswer } from '@renderer/store/useAnswer';
import { useBoard } from '@renderer/store/useBoard';
import { useEffect } from 'react';
import { backUpNow, openBackup } from '../campaignFile';
import { StoredList } from './StoredList';
import { storageTime } from './storageWords';

/** The campaign as it was on other days. */
export function Backups() {
  const view = useAnswer('storage:backups');
  const isAtWork = view?.isRunning;
  const [backUp] = useOnce(backUpNow);
  useEffect(() => {
    if (!isAtWork) return;
    // Nobody tells when a backup that the core makes by itself is done.
    const timer = setInterval(() => void useBoard.getState().refresh(), 1000);
    return () => clearInterval(timer);
  }, [isAtWork]);
  if (!view) return null;
  const { backups, isRunning, problem } = view;
  const rows = backups.map(({ name, madeAt }) => ({ key: name, name: storageTime(madeAt) }));
  const [newest] = rows;
  return (
    <>
      <div className="storage-head">
        <div>
          <b>{newest ? `Last backup: ${newest.name}` : 'No backup yet'}</b>
          {problem && <p className="problem">The last try failed. {problem}</p>}
          <p className="hint">
            Made by itself every day and after every session. Old ones thin out to one a week, then
            one a month.
          </p>
        </div>
        <Button look="main" disabled={isRunning} onClick={() => void backUp()}>
          Back up now
        </Button>
      </div>
      {isRunning && <Progress>Making a backup…</Progress>}
      {rows.length > 0 && (
        <StoredList
          label="Backups"
          place="backups"
          rows={rows}
          open={{
            title: 'Opens a copy of it beside your campaign. Both stay as they are.',
            run: openBackup,
          }}
        >
          {({ name }) => (
            <div>
              <b>{name}</b>
            </div>
          )}
        </StoredList>
      )}
    </>
  );
}
