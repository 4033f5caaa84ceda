import { MoonPicture } from '@renderer/calendar/moons/MoonPicture';
import { MoonSky } from '@renderer/calendar/moons/MoonSky';
import type { MoonLook } from '@shared/calendar/definition';
import { useCallback, useState } from 'react';
import type { MoonText } from './moonText';

interface MoonTileProps {
  name: string;
  text: MoonText;
  phase: number;
  look?: MoonLook;
  colour?: string;
  /** Its sky in pixels. */
  w: number;
  h: number;
  /** How many rows of text there is room for. */
  rows: number;
  /** Several moons stand side by side, each with its name. */
  isNamed?: boolean;
  onMenu?: (x: number, y: number) => void;
}

/** One moon in its sky, with its phase below. */
export function MoonTile({ name, text, w, h, rows, isNamed, onMenu, ...moon }: MoonTileProps) {
  const phase = isNamed ? `${name}: ${text.phase}` : text.phase;
  const { row, isFolded } = useFolds();
  const below = [isFolded && text.full, text.next].filter(Boolean).join(' · ');
  const title = [phase, text.full, text.next].filter(Boolean).join(' · ');
  return (
    <section
      aria-label={name}
      title={title}
      onContextMenu={
        onMenu &&
        ((event) => {
          event.preventDefault();
          event.stopPropagation();
          onMenu(event.clientX, event.clientY);
        })
      }
    >
      <figure className="sky-tile is-moon" style={{ height: h }}>
        <MoonSky w={w} h={h} />
        <MoonPicture className="moon-disc" name={`${name}: ${text.phase}`} {...moon} />
      </figure>
      {rows > 0 && (
        <p ref={row} className="moon-phase">
          <b>{phase}</b>
          <span>&nbsp;· {text.full}</span>
        </p>
      )}
      {rows > 1 && below && (
        <p className="sky-note">
          <span>{below}</span>
        </p>
      )}
    </section>
  );
}

/** Whether the last part of a row has no room beside the others, and has wrapped out of sight. */
function useFolds() {
  const [isFolded, setFolded] = useState(false);
  const row = useCallback((element: HTMLElement | null) => {
    if (!element) return;
    const [first, last] = element.children as HTMLCollectionOf<HTMLElement>;
    const observer = new ResizeObserver(() => setFolded(last!.offsetTop > first!.offsetTop));
    // The row changes its size with its window, its parts with their words.
    for (const part of [element, first!, last!]) observer.observe(part);
    return () => observer.disconnect();
  }, []);
  return { row, isFolded };
}
