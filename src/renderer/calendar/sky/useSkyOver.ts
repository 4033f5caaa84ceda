import { useAnswer } from '@renderer/store/useAnswer';
import { useWindow } from '@renderer/store/useWindow';
import { useMemo } from 'react';
import { skyState } from '../skyState';
import { useSnowDepth } from './useSnowDepth';

/** The sky over the party's place at a campaign minute, and the snow on the ground below it. */
export function useSkyOver(minutes: number) {
  const calendar = useWindow((s) => s.calendar);
  const setting = useAnswer('desk:partyPlace')?.land?.setting ?? 'countryside';
  const snowCm = useSnowDepth(minutes, setting);
  return useMemo(
    () => calendar && { ...skyState(calendar, minutes), minutes, snowCm },
    [calendar, minutes, snowCm],
  );
}

export type SkyOver = NonNullable<ReturnType<typeof useSkyOver>>;
