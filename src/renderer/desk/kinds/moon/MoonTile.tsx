import { MoonPicture } from '@renderer/calendar/moons/MoonPicture';
import { MoonSky } from '@renderer/calendar/moons/MoonSky';
import { SkyNote } from '@renderer/calendar/sky/SkyNote';
import type { MoonLook } from '@shared/calendar/definition';
import { useCallback, useState } from 'react';
import type { MoonText } from './moonText';

export interface MoonTileProps {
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
  onMenu?: (x: number, y: number) => void;
}

/** One moon in its sky, with its phase below. */
export function MoonTile({ name, text, w, h, rows, onMenu, ...moon }: MoonTileProps) {
  const { row, folded } = useFolds();
  const below = [folded > 1 && text.phase, folded > 0 && text.full, text.next].filter(
    (part) => typeof part === 'string',
  );
  const title = [`${name}: ${text.phase}`, text.full, text.next].filter(Boolean).join(' · ');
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
          <b>{text.phase}</b>
          <span>&nbsp;· {text.full}</span>
        </p>
      )}
      {rows > 1 && below.length > 0 && <SkyNote parts={below} />}
    </section>
  );
}

/** How many of the last parts of a row have no room beside the first, and have wrapped out of sight. */
function useFolds() {
  const [folded, setFolded] = useState(0);
  const row = useCallback((element: HTMLElement | null) => {
    if (!element) return;
    const [first, ...others] = element.children as HTMLCollectionOf<HTMLElement>;
    const observer = new ResizeObserver(() =>
      setFolded(others.filter((part) => part.offsetTop > first!.offsetTop).length),
    );
    // The row changes its size with its window, its parts with their words.
    for (const part of [element, first!, ...others]) observer.observe(part);
    return () => observer.disconnect();
  }, []);
  return { row, folded };
}
