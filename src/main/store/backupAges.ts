import { twoDigits } from '@shared/calendar/clock';

/** A backup's folder is named after the local time it was made: "2026-01-31 18.05.09". */
export function backupName(at: Date): string {
  const date = [at.getFullYear(), twoDigits(at.getMonth() + 1), twoDigits(at.getDate())].join('-');
  return `${date} ${[at.getHours(), at.getMinutes(), at.getSeconds()].map(twoDigits).join('.')}`;
}

/** When the backup with this name was made; null for any other folder. */
export function backupTime(name: string): Date | null {
  const parts = /^(\d{4})-(\d\d)-(\d\d) (\d\d)\.(\d\d)\.(\d\d)$/.exec(name)?.slice(1).map(Number);
  if (!parts) return null;
  const [year, month, day, hour, minute, second] = parts as [number, ...number[]];
  return new Date(year, month! - 1, day, hour, minute, second);
}

/**
 * The backups that have served their time. All of the last 7 days stay, then the last of each week
 * for 8 weeks, then the last of each month. Only days, weeks and months that have a backup count:
 * neither a month without play nor a clock that was wrong takes any away. Those from the future stay
 * until it has come.
 */
export function outdatedBackups<B extends { at: Date }>(backups: B[], now: Date): B[] {
  const newestFirst = backups
    .filter(({ at }) => at <= now)
    .sort((a, b) => b.at.getTime() - a.at.getTime());
  const days = new Set<string>();
  const weeks = new Set<number>();
  const months = new Set<string>();
  return newestFirst.filter(({ at }) => {
    const day = at.toDateString();
    if (days.has(day) || days.size < 7) return !days.add(day);
    const week = mondayOf(at);
    if (weeks.has(week)) return true;
    if (weeks.size < 8) return !weeks.add(week);
    const month = `${at.getFullYear()}-${at.getMonth()}`;
    return months.has(month) || !months.add(month);
  });
}

function mondayOf(at: Date): number {
  const sinceMonday = (at.getDay() + 6) % 7;
  return new Date(at.getFullYear(), at.getMonth(), at.getDate() - sinceMonday).getTime();
}
