import type { SpriteIcon } from '@shared/shell/spriteIcon';
import type { LucideIcon } from 'lucide-react';
import sprite from './sprite.svg?raw';

/** One of our own drawings by its name, or a Lucide icon by its component. */
export type IconSource = SpriteIcon | LucideIcon;

interface IconProps {
  icon: IconSource;
  /** Pixels; 16 beside a word, 22 on the rail, 34 and more for emblems. */
  size?: number;
  className?: string;
}

/** A drawing beside words. It says nothing to a screen reader: the words do. */
export function Icon({ icon, size = 16, className }: IconProps) {
  if (typeof icon === 'string') {
    return (
      <svg width={size} height={size} className={className} aria-hidden="true">
        <use href={`#${icon}`} />
      </svg>
    );
  }
  const Lucide = icon;
  return <Lucide size={size} strokeWidth={1.8} className={className} aria-hidden="true" />;
}

// The drawings stand in the page once; every Icon only points at one of them.
if (typeof document !== 'undefined') {
  const sheet = document.createElement('div');
  sheet.hidden = true;
  sheet.innerHTML = sprite;
  document.body.prepend(sheet);
}
