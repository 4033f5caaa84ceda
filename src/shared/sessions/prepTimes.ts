import { twoDigits } from '@shared/calendar/clock';

const LONGEST_MIN = 1440;

/** Minutes as "1:05"; empty for no time. */
export function hm(minutes: number | null): string {
  if (minutes === null) return '';
  return `${Math.floor(minutes / 60)}:${twoDigits(minutes % 60)}`;
}

/**
 * The minutes that "1:30", "1h30", "2h" or "90" says; `null` for an empty text, and `undefined` where
 * it says no time or one of more than a day.
 */
export function parseHm(text: string): number | null | undefined {
  const typed = text.trim();
  if (!typed) return null;
  const [, hours, more] = /^(\d{1,2})\s*[:h]\s*(\d{1,2})?$/.exec(typed) ?? [];
  const minutes = hours
    ? Number(hours) * 60 + Number(more ?? 0)
    : /^\d{1,4}$/.test(typed)
      ? Number(typed)
      : Number.NaN;
  return minutes <= LONGEST_MIN ? minutes : undefined;
}

interface Timed {
  kind: string;
  targetStart: number | null;
  targetEnd: number | null;
}

/** How long the scenes with a start and an end take together. */
export function scenesMin(lines: readonly Timed[]): number {
  return lines
    .filter(({ kind }) => kind === 'scene')
    .map(({ targetStart, targetEnd }) => (targetEnd ?? 0) - (targetStart ?? targetEnd ?? 0))
    .reduce((sum, minutes) => sum + Math.max(0, minutes), 0);
}

/** A scene that was archived without having been played is no part of the evening. */
export const isPlanned = ({ done, archived }: { done: boolean; archived: boolean }): boolean =>
  done || !archived;
