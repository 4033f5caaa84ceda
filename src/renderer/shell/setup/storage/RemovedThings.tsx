import { RemovedList } from '@renderer/board/history/RemovedList';
import { useAnswer } from '@renderer/store/useAnswer';

/** History, where "Clear all history…" deletes what was removed. */
export function RemovedThings() {
  const history = useAnswer('history:view');
  return history ? <RemovedList history={history} /> : null;
}
