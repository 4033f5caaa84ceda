import { useWindow } from '@renderer/store/useWindow';
import { MINUTES_PER_HOUR } from '@shared/calendar/clock';
import type { SurroundingSetting } from '@shared/calendar/surroundings/settings';
import { snowDepth } from '@shared/calendar/surroundings/snow';
import { useMemo } from 'react';

/** The snow on the ground in centimetres, worked out once an hour of the world. */
export function useSnowDepth(minutes: number, setting: SurroundingSetting): number {
  const calendar = useWindow((s) => s.calendar);
  const hour = Math.floor(minutes / MINUTES_PER_HOUR);
  return useMemo(
    () => (calendar ? snowDepth({ ...calendar, minutes: hour * MINUTES_PER_HOUR, setting }) : 0),
    [calendar, hour, setting],
  );
}
