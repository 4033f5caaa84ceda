import { twoDigits } from '@shared/calendar/clock';

export const MINUTE = 60_000;

export type TimerMode = 'stopwatch' | 'countdown';
export type TimerFace = 'watch' | 'digital' | 'glass';
export type TimerSound = 'off' | 'chime' | 'bell' | 'beeper';

export const TIMER_FACES: { value: TimerFace; label: string }[] = [
  { value: 'watch', label: 'Pocket watch' },
  { value: 'digital', label: 'Digital' },
  { value: 'glass', label: 'Hourglass' },
];

export const TIMER_SOUNDS: { value: TimerSound; label: string }[] = [
  { value: 'off', label: 'No sound' },
  { value: 'chime', label: 'Chime' },
  { value: 'bell', label: 'Bell' },
  { value: 'beeper', label: 'Beeper' },
];

/** The time that is running. */
export interface TimerRun {
  /** The milliseconds before the current start. */
  base: number;
  /** By the computer's clock; null while it stands still. */
  startedAt: number | null;
}

export const AT_ZERO: TimerRun = { base: 0, startedAt: null };

/** Never less than before the start, even where somebody sets the computer's clock back. */
export const elapsedOf = ({ base, startedAt }: TimerRun, now: number) =>
  startedAt === null ? base : base + Math.max(0, now - startedAt);

/** What the faces show of so many milliseconds. */
export function timerFigures(ms: number) {
  const seconds = Math.floor(ms / 1000);
  const [minutes, rest] = [Math.floor(seconds / 60), seconds % 60];
  return {
    clock: `${twoDigits(minutes)}:${twoDigits(rest)}`,
    tenth: Math.floor((ms % 1000) / 100),
    /** Combat rounds of six seconds, counted from 1. */
    round: Math.floor(seconds / 6) + 1,
    spoken: `${minutes} minutes ${rest} seconds`,
  };
}
