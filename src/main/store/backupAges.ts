const DAY_MS = 24 * 60 * 60 * 1000;

/** A backup's folder is named after the local time it was made: "2026-01-31 18.05.09". */
export function backupName(at: Date): string {
  const two = (value: number) => String(value).padStart(2, '0');
  const date = [at.getFullYear(), two(at.getMonth() + 1), two(at.getDate())].join('-');
  return `${date} ${[at.getHours(), at.getMinutes(), at.getSeconds()].map(two).join('.')}`;
}

/** When the backup with this name was made; null for any other folder. */
export function backupTime(name: string): Date | null {
  const parts = /^(\d{4})-(\d\d)-(\d\d) (\d\d)\.(\d\d)\.(\d\d)$/.exec(name)?.slice(1).map(Number);
  if (!parts) return null;
  const [year, month, day, hour, minute, second] = parts as [number, ...number[]];
  return new Date(year, month! - 1, day, hour, minute, second);
}

/**
 * The backups that have served their time. All of the last 7 days stay, then the last of each
 * week for 8 weeks, then the last of each month; the newest stays whatever its age.
 */
export function outdatedBackups<B extends { at: Date }>(backups: B[], now: Date): B[] {
  const newestFirst = backups.toSorted((a, b) => b.at.getTime() - a.at.getTime());
  const kept = new Set<string>();
  return newestFirst.filter(({ at }, index) => {
    const period = periodOf(at, now);
    const isFirst = !kept.has(period);
    kept.add(period);
    return index > 0 && period !== 'recent' && !isFirst;
  });
}

function periodOf(at: Date, now: Date): string {
  const ageDays = (now.getTime() - at.getTime()) / DAY_MS;
  if (ageDays <= 7) return 'recent';
  // Weeks and months of the calendar: counted back from now they would shift from day to day.
  if (ageDays <= 7 + 8 * 7) return `week ${mondayOf(at)}`;
  return `month ${at.getFullYear()}-${at.getMonth()}`;
}

function mondayOf(at: Date): number {
  const sinceMonday = (at.getDay() + 6) % 7;
  return new Date(at.getFullYear(), at.getMonth(), at.getDate() - sinceMonday).getTime();
}
