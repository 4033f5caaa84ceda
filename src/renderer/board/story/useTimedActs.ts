import { useAnswer } from '@renderer/store/useAnswer';
import { query } from '@renderer/store/useWindow';
import { groupBy } from '@shared/basics/groupBy';
import type { StorylineStatus } from '@shared/store/story';
import type { TimelineView } from '@shared/timeline/view';
import { useMemo } from 'react';

type TimedActs = ReadonlyMap<string, TimelineView['acts']>;

/** What triggers have made of each storyline by now, by its id. */
export function useStatusesNow(): ReadonlyMap<string, StorylineStatus> {
  const timeline = useAnswer('timeline:view');
  return useMemo(
    () =>
      new Map(
        timeline?.storylines.map(({ storylineId, projectedStatus }) => [
          storylineId,
          projectedStatus,
        ]),
      ),
    [timeline],
  );
}

/** The acts of each storyline as the campaign clock moves them; null while that isn't known. */
export function useTimedActs(): TimedActs | null {
  const timeline = useAnswer('timeline:view');
  return useMemo(() => (timeline ? byStoryline(timeline) : null), [timeline]);
}

export async function loadTimedActs(): Promise<TimedActs | null> {
  const timeline = await query('timeline:view');
  return timeline ? byStoryline(timeline) : null;
}

const byStoryline = ({ acts }: TimelineView): TimedActs =>
  groupBy(acts, ({ storylineId }) => storylineId);
