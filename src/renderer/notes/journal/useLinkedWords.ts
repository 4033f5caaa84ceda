import type { LinkMark } from '@renderer/kit/text/useTextMarks';
import { type RefObject, useEffect, useRef } from 'react';
import { LinkedWordPaint } from './LinkedWordPaint';

/** So long after the last key the linked words are marked anew. */
const PAUSE_MS = 250;

/** Marks the linked words of an editable page, and tells which one is at a point. */
export function useLinkedWords(
  page: RefObject<HTMLElement | null>,
  marksOf: (text: string) => LinkMark[],
) {
  const paint = useRef<LinkedWordPaint>(null);
  const timer = useRef(0);
  const draw = useRef(() => {});
  draw.current = () => paint.current?.draw(marksOf);

  useEffect(() => {
    paint.current = new LinkedWordPaint(page.current!);
    return () => {
      clearTimeout(timer.current);
      paint.current!.end();
      paint.current = null;
    };
  }, [page]);
  // biome-ignore lint/correctness/useExhaustiveDependencies: other words link from now on
  useEffect(() => paint.current!.forget(), [marksOf]);
  useEffect(() => draw.current());

  return {
    at: (x: number, y: number) => paint.current?.at(x, y),
    drawSoon: () => {
      clearTimeout(timer.current);
      timer.current = window.setTimeout(() => draw.current(), PAUSE_MS);
    },
  };
}
