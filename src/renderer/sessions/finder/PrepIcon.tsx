import type { PrepSection } from '../prep/prepSections';

/** A line drawing for each section of a prep sheet, 48 by 48. */
const PREP_ICONS: Record<PrepSection, string> = {
  /** The sun comes up. */
  opening:
    'M4 38h40M15 38a9 9 0 0 1 18 0M9 38a15 15 0 0 1 30 0M24 19v-5M34.9 22.4l2.9-4.1M13.1 22.4l-2.9-4.1M41.6 30.9l4.2-1.8M6.4 30.9l-4.2-1.8',
  /** Crossed swords */
  scene:
    'M8 6c12 4 21 13 25 25l-3 3C18 30 10 19 8 6ZM27 38l10-10M33 34l7 7M40 6C28 10 19 19 15 31l3 3c12-4 20-15 22-28ZM21 38 11 28M15 34l-7 7',
  /** A lens, and a key under it */
  discovery:
    'M32 18a12 12 0 1 1-24 0 12 12 0 0 1 24 0ZM29 27l10 9M13 17a7 7 0 0 1 6-6M13 41a3 3 0 1 1-6 0 3 3 0 0 1 6 0ZM13 41h13M22 41v3M26 41v3',
  /** Somebody in a hood */
  npc: 'M13 34c-2-3-3-7-3-12 0-9 5-17 14-17s14 8 14 17c0 5-1 9-3 12M24 13c-5 0-8 5-8 10s3 10 8 10 8-5 8-10-3-10-8-10ZM21 22v1M27 22v1M13 34c-5 2-8 5-9 9h40c-1-4-4-7-9-9',
  /** A spool with a loose end */
  thread:
    'M12 6h24v4H12ZM12 32h24v4H12ZM15 10v22M33 10v22M15 15l18-3M15 20l18-3M15 25l18-3M15 30l18-3M33 27c7 0 9 5 6 8s-5 5-2 7M39 43.5a1.5 1.5 0 1 1-3 0 1.5 1.5 0 0 1 3 0Z',
  /** An hourglass */
  recap:
    'M13 5h22M13 43h22M16 5v6c0 6 6 8 6 13s-6 7-6 13v6M32 5v6c0 6-6 8-6 13s6 7 6 13v6M18 43c1-5 4-7 6-7s5 2 6 7M24 20v13',
  /** An open book */
  bible:
    'M24 12v28M24 12C19 8 13 7 5 8v28c8-1 14 0 19 4 5-4 11-5 19-4V8c-8-1-14 0-19 4M10 15c4 0 7 0 10 2M10 21c4 0 7 0 10 2M10 27c4 0 7 0 10 2M38 15c-4 0-7 0-10 2M38 21c-4 0-7 0-10 2',
};

interface PrepIconProps {
  section: PrepSection;
  className: string;
}

export function PrepIcon({ section, className }: PrepIconProps) {
  return (
    <svg
      className={className}
      viewBox="0 0 48 48"
      fill="none"
      stroke="currentColor"
      strokeWidth={2}
      strokeLinecap="round"
      strokeLinejoin="round"
      aria-hidden="true"
    >
      <path d={PREP_ICONS[section]} />
    </svg>
  );
}
