const LINES = {
  stopwatch: 'M7.5 3.5a5 5 0 1 0 0 10 5 5 0 0 0 0-10V1M5.8 1h3.4M7.5 8.5V5.8',
  countdown:
    'M3.5 1.5h8M3.5 13.5h8M4.5 1.5c0 3.5 3 4 3 6s-3 2.5-3 6M10.5 1.5c0 3.5-3 4-3 6s3 2.5 3 6',
  gear: 'M7.5 5a2.5 2.5 0 1 0 0 5 2.5 2.5 0 0 0 0-5M7.5 1v2.2M7.5 11.8V14M1 7.5h2.2M11.8 7.5H14M2.9 2.9l1.6 1.6M10.5 10.5l1.6 1.6M12.1 2.9l-1.6 1.6M4.5 10.5l-1.6 1.6',
};

/** Stands for a word of the timer's bar where the window is narrow. */
export function TimerIcon({ kind }: { kind: keyof typeof LINES }) {
  return (
    <svg className="timer-icon" viewBox="0 0 15 15" width={15} height={15} aria-hidden="true">
      <path d={LINES[kind]} />
    </svg>
  );
}
