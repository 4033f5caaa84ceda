import { Button, Tabs, useMenu, WindowTools } from '@renderer/kit';
import { PREP_SECTIONS, type PrepSection } from '@renderer/sessions/prep/prepSections';
import { type RefObject, useLayoutEffect, useRef, useState } from 'react';
import { tabsInView } from './sectionTabs';
import { TICK_VERBS, type TrackerLine } from './sessionLines';

interface SectionStripProps {
  parts: readonly PrepSection[];
  /** The place of the one that is shown. */
  at: number;
  linesOf: (part: PrepSection) => readonly TrackerLine[];
  pick: (at: number) => void;
}

/** A small tab for each section, in the bar of the window: as many as it has room for. */
export function SectionStrip({ parts, at, linesOf, pick }: SectionStripProps) {
  const strip = useRef<HTMLSpanElement>(null);
  const roomPx = useRoom(strip);
  const [from, to] = tabsInView(parts.length, at, roomPx);
  const signs = parts.map((part, place) => {
    const lines = linesOf(part);
    const verb = TICK_VERBS[part];
    const isDone = verb !== undefined && lines.length > 0 && lines.every(({ done }) => done);
    const about = isDone ? ` (all ${verb.toLowerCase()})` : lines.length === 0 ? ' (empty)' : '';
    return { sign: isDone ? '✓' : String(place + 1), about, isQuiet: about !== '' };
  });
  const { button, menu } = useMenu('Every section', () =>
    parts.map((part, place) => ({
      label: PREP_SECTIONS[part].name,
      mark: signs[place]!.sign,
      checked: place === at,
      onClick: () => pick(place),
    })),
  );
  return (
    <WindowTools>
      <span ref={strip} className="strip-room">
        <Tabs
          look="strip"
          label="Sections"
          value={parts[at]!}
          onChange={(part) => pick(parts.indexOf(part))}
          choices={parts.slice(from, to).map((part, place) => {
            const { sign, about, isQuiet } = signs[from + place]!;
            return {
              value: part,
              label: (
                <>
                  <i aria-hidden="true" className={isQuiet ? 'is-quiet' : undefined}>
                    {sign}
                  </i>
                  <span className="sr">{PREP_SECTIONS[part].name}</span>
                </>
              ),
              title: PREP_SECTIONS[part].name + about,
            };
          })}
        />
        {to - from < parts.length && (
          <Button look="bar" aria-label="Every section" title="Every section" {...button}>
            …
          </Button>
        )}
        {menu}
      </span>
    </WindowTools>
  );
}

/** How wide the place for tools is in the bar around an element, in pixels. */
function useRoom(inside: RefObject<HTMLElement | null>): number {
  const [px, setPx] = useState(Number.POSITIVE_INFINITY);
  useLayoutEffect(() => {
    const line = inside.current!.closest('.dw-line');
    if (!line) return;
    const measure = () => setPx(line.clientWidth);
    measure();
    const sizes = new ResizeObserver(measure);
    sizes.observe(line);
    return () => sizes.disconnect();
  }, [inside]);
  return px;
}
