import { assetUrl } from '@renderer/store/assetUrl';
import { useEffect, useLayoutEffect, useRef, useState } from 'react';
import { drawPage, pdfAt, whyNotShown } from './pdf';

/** Pages that are leafed through fast are drawn once at the end. */
const PAUSE_MS = 60;
/** So is a page whose width changes: until then it is stretched. */
const STRETCH_MS = 200;
/** Who turns one page sees it at once. */
const SLOW_TURN_MS = 250;

interface PdfPageViewProps {
  /** The core's address of the book. */
  url: string;
  page: number;
}

/** A page as it was printed, as wide as its frame. The one before stays until it is drawn. */
export function PdfPageView({ url, page }: PdfPageViewProps) {
  const frame = useRef<HTMLDivElement>(null);
  const canvas = useRef<HTMLCanvasElement>(null);
  const { width, ratio } = useSharpWidth(frame);
  const [shown, setShown] = useState<{ url: string; page: number } | null>(null);
  const turn = useRef({ url: '', page: 0, atMs: Number.NEGATIVE_INFINITY });
  const [problem, setProblem] = useState<string | null>(null);

  // biome-ignore lint/correctness/useExhaustiveDependencies: another zoom needs other pixels
  useEffect(() => {
    if (width === 0) return;
    let isWanted = true;
    const draw = async () => {
      try {
        const pdf = await pdfAt(assetUrl(url));
        if (!isWanted || !(await drawPage(pdf, page, canvas.current!, width))) return;
        setShown((now) => (now?.url === url && now.page === page ? now : { url, page }));
        setProblem(null);
      } catch (failure) {
        if (isWanted) setProblem(whyNotShown(failure));
      }
    };
    const { current: last } = turn;
    const isTurned = last.url !== url || last.page !== page;
    const isSlow = performance.now() - last.atMs > SLOW_TURN_MS;
    if (isTurned) turn.current = { url, page, atMs: performance.now() };
    const timer = setTimeout(draw, isTurned ? (isSlow ? 0 : PAUSE_MS) : STRETCH_MS);
    return () => {
      isWanted = false;
      clearTimeout(timer);
    };
  }, [url, page, width, ratio]);

  // biome-ignore lint/correctness/useExhaustiveDependencies: another page is read from its top
  useLayoutEffect(() => {
    frame.current!.scrollTo(0, 0);
  }, [shown]);

  return (
    <div ref={frame} className="printed">
      {problem && (
        <p className="problem" role="alert">
          This PDF could not be shown: {problem}
        </p>
      )}
      <canvas
        ref={canvas}
        className="lit-page"
        role="img"
        aria-label={shown ? `Page ${shown.page}` : undefined}
        hidden={!shown || problem !== null}
      />
    </div>
  );
}

/** The inner width of an element in whole pixels, and how many of the screen's pixels each of them has. */
function useSharpWidth(element: React.RefObject<HTMLElement | null>) {
  const [size, setSize] = useState({ width: 0, ratio: 1 });
  useLayoutEffect(() => {
    const observer = new ResizeObserver(([entry]) => {
      const width = Math.round(entry!.contentRect.width);
      const ratio = devicePixelRatio;
      setSize((now) => (now.width === width && now.ratio === ratio ? now : { width, ratio }));
    });
    observer.observe(element.current!);
    return () => observer.disconnect();
  }, [element]);
  // On another screen the width can stay as it is.
  useEffect(() => {
    const screen = matchMedia(`(resolution: ${size.ratio}dppx)`);
    const onChange = () => setSize(({ width }) => ({ width, ratio: devicePixelRatio }));
    screen.addEventListener('change', onChange);
    return () => screen.removeEventListener('change', onChange);
  }, [size.ratio]);
  return size;
}
