import { askConfirm } from '@renderer/kit';
import { act } from '@renderer/store/useWindow';
import { clockShiftLabel, MINUTES_PER_DAY, parseClockShift } from '@shared/calendar/clock';
import { Clock } from 'lucide-react';
import type { ActionItem } from './paletteItem';

/** The move of the clock that a text such as "+2h" asks for. */
export function clockStep(query: string): ActionItem | null {
  const minutes = parseClockShift(query);
  if (minutes === undefined) return null;
  const name = clockShiftLabel(minutes);
  return {
    kind: 'action',
    id: 'time-step',
    name,
    detail: 'Clock',
    icon: Clock,
    async run() {
      const isLong = Math.abs(minutes) > MINUTES_PER_DAY;
      if (isLong && !(await askConfirm('Move clock?', `${name}?`, 'Move clock'))) return;
      await act('clock:shift', { minutes });
    },
  };
}
