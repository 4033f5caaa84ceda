import type { MoonLook } from '@shared/calendar/definition';
import { tintByLook } from '@shared/calendar/moonLooks';
import { moonShadowPath } from './moonShadowPath';

interface MoonIconProps {
  /** 0 is the new moon, 0.5 the full one. */
  phase: number;
  /** "#rrggbb" */
  colour: string;
  /** Pixels. */
  size?: number;
  /** Its tooltip and its name for a screen reader. */
  title: string;
  look?: MoonLook;
  className?: string;
}

/** A moon in its phase, as small as a letter. */
export function MoonIcon({ phase, colour, size = 15, title, look, className }: MoonIconProps) {
  const isEclipsed = look?.shape === 'eclipse';
  return (
    <svg
      className={className ? `moon-icon ${className}` : 'moon-icon'}
      width={size}
      height={size}
      viewBox="0 0 100 100"
      role="img"
      aria-label={title}
    >
      <title>{title}</title>
      <circle cx="50" cy="50" r="46" fill="#2b2a35" />
      {isEclipsed ? (
        <circle cx="50" cy="50" r="42" fill="none" stroke="#c24a2a" strokeWidth="8" />
      ) : (
        <path d={moonShadowPath(phase, 50, 50, 46)} fill={tintByLook(colour, look)} />
      )}
    </svg>
  );
}
