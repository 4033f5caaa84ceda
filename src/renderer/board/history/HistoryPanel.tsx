import { useAnswer } from '@renderer/store/useAnswer';
import { ChangeLog } from './ChangeLog';
import { RemovedList } from './RemovedList';

/** Everything that was removed, to bring back or to delete for good, and the latest changes. */
export function HistoryPanel() {
  const history = useAnswer('history:view');
  if (!history) return <p>Loading…</p>;
  return (
    <div className="history">
      <RemovedList history={history} />
      <ChangeLog steps={history.log} />
    </div>
  );
}
