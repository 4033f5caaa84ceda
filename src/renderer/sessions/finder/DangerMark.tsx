/** How many skulls warn of an encounter, by its rating. */
const SKULLS: Record<string, number> = {
  trivial: 1,
  low: 1,
  moderate: 2,
  high: 3,
  over_high: 4,
};

const SKULL =
  'M8 1.6c-3.4 0-5.7 2.3-5.7 5.4 0 1.9.8 3.2 2.1 4v2.7h1.7v-1.4h1v1.4h1.8v-1.4h1v1.4h1.7V11c1.3-.8 2.1-2.1 2.1-4 0-3.1-2.3-5.4-5.7-5.4Z';
const EYES =
  'M5.7 6a1.3 1.5 0 1 0 0 3 1.3 1.5 0 0 0 0-3ZM10.3 6a1.3 1.5 0 1 0 0 3 1.3 1.5 0 0 0 0-3Z';

/** How dangerous an encounter is, in skulls; the one of an easy encounter is hollow. */
export function DangerMark({ rating, label }: { rating: string; label: string }) {
  const skulls = Array.from({ length: SKULLS[rating] ?? 1 }, (_, at) => at);
  return (
    <span className="danger-mark" data-rating={rating} role="img" aria-label={label} title={label}>
      {skulls.map((at) => (
        <svg key={at} viewBox="0 0 16 16" aria-hidden="true">
          <path d={rating === 'trivial' ? SKULL : SKULL + EYES} />
        </svg>
      ))}
    </span>
  );
}
