import { useBoard } from '@renderer/shell/useBoard';
import { groupBy } from '@shared/board/groupBy';
import type { TimelineView } from '@shared/board/timeline/view';
import { useEffect, useState } from 'react';

type TimedActs = ReadonlyMap<string, TimelineView['acts']>;

/** The acts of each storyline as the campaign clock moves them; null while that isn't known. */
export function useTimedActs(): TimedActs | null {
  const rev = useBoard((s) => s.rev);
  const [timed, setTimed] = useState<TimedActs | null>(null);
  // biome-ignore lint/correctness/useExhaustiveDependencies: asked anew after every change
  useEffect(() => {
    let isNewest = true;
    void loadTimedActs().then((acts) => isNewest && setTimed(acts));
    return () => {
      isNewest = false;
    };
  }, [rev]);
  return timed;
}

export async function loadTimedActs(): Promise<TimedActs | null> {
  const timeline = await useBoard.getState().query('timeline:view');
  return timeline ? groupBy(timeline.acts, ({ storylineId }) => storylineId) : null;
}
