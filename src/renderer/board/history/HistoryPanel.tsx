import { useBoard } from '@renderer/store/useBoard';
import { ChangeLog } from './ChangeLog';
import { RemovedList } from './RemovedList';

/** Everything that was removed, to bring back or to delete for good, and the latest changes. */
export function HistoryPanel() {
  const history = useBoard((s) => s.history);
  if (!history) return <p>Loading…</p>;
  return (
    <div className="history">
      <RemovedList history={history} />
      <ChangeLog steps={history.log} />
    </div>
  );
}
