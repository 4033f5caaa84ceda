const SHORT_DATE = { month: 'short', day: 'numeric', year: 'numeric' } as const;

/**
 * A real-world date as "Mar 5, 2026". A plain day is the same everywhere; a moment is shown in this
 * computer's time zone. A text that is no date stays as it is.
 */
export function playDateText(date: string): string {
  const isPlainDay = /^\d{4}-\d{2}-\d{2}$/.test(date);
  const moment = new Date(isPlainDay ? `${date}T12:00:00Z` : date);
  if (Number.isNaN(moment.getTime())) return date;
  return moment.toLocaleDateString(
    'en-US',
    isPlainDay ? { ...SHORT_DATE, timeZone: 'UTC' } : SHORT_DATE,
  );
}

/** "Session 3 · The Low Stair · Mar 5, 2026" */
export function sessionLabel(number: number, title: string, date?: string | null): string {
  return [`Session ${number}`, title.trim(), date ? playDateText(date) : '']
    .filter(Boolean)
    .join(' · ');
}
