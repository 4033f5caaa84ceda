import { RemovedList } from '@renderer/board/history/RemovedList';
import { removedThings } from '@renderer/board/history/removedThings';
import { Empty } from '@renderer/kit';
import { useAnswer } from '@renderer/store/useAnswer';

/** History, where "Clear all history…" deletes what was removed. */
export function RemovedThings() {
  const history = useAnswer('history:view');
  if (!history) return null;
  if (removedThings(history).length === 0) {
    return (
      <Empty emblem="story-wheel" title="History is empty">
        Anything you move to History shows here and can be revived.
      </Empty>
    );
  }
  return <RemovedList history={history} />;
}
