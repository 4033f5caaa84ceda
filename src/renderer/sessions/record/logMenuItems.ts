import type { MenuItem } from '@renderer/kit';
import { useWindow } from '@renderer/store/useWindow';
import { endSessionLog } from './EndSessionDialog';
import { ensureSessionLog, pauseSessionLog } from './sessionLogs';

/** What the record buttons do, for a menu: a narrow top bar has no room for them. */
export function logMenuItems(): MenuItem[] {
  const log = useWindow.getState().info?.recording;
  if (!log) {
    return [
      {
        label: 'Start session log',
        hint: 'The session log notes what happens from now on',
        onClick: () => void ensureSessionLog(),
      },
    ];
  }
  const { number, paused } = log;
  return [
    {
      label: 'End session log',
      hint: 'Its recap, then its review',
      onClick: () => void endSessionLog(),
    },
    {
      label: paused ? 'Resume log' : 'Pause log',
      hint: paused ? `Resume recording Session ${number}.` : 'Pauses the session log',
      onClick: () => void pauseSessionLog(!paused),
    },
  ];
}
