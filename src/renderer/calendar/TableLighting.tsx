import { ambientLight } from '@shared/calendar/sky';
import { type CSSProperties, useEffect, useState } from 'react';
import { useLighting } from './lighting';

/**
 * Darkens the screen it lies over as the campaign's evening comes, except for the middle and the
 * surroundings of every burning candle.
 */
export function TableLighting({ minutes }: { minutes: number }) {
  const [isOn] = useLighting();
  return isOn ? <Layers minutes={minutes} /> : null;
}

function Layers({ minutes }: { minutes: number }) {
  const { darkness, twilight, candlesLit } = ambientLight(minutes);
  const flames = useFlames(candlesLit);
  const around = (light: string) =>
    flames.map(({ x, y }) => `radial-gradient(circle at ${x}px ${y}px, var(${light}))`);
  const style = {
    '--darkness': darkness,
    '--twilight': twilight,
    '--holes': ['var(--light-vignette)', ...around('--light-hole')].join(),
    '--glows': around('--light-glow').join() || 'none',
  } as CSSProperties;
  return (
    <div className="table-light" style={style} aria-hidden="true">
      <i className="tl-twilight" />
      <i className="tl-shade" />
      <i className="tl-glow" />
    </div>
  );
}

interface Flame {
  x: number;
  y: number;
}

const NONE: Flame[] = [];

/** Where candles burn in the window, in whole pixels, wherever they are scrolled or moved. */
function useFlames(candlesLit: boolean): Flame[] {
  const [flames, setFlames] = useState(NONE);
  useEffect(() => {
    if (!candlesLit) return;
    let frame = 0;
    const measure = () => {
      cancelAnimationFrame(frame);
      frame = requestAnimationFrame(() => {
        const marks = [...document.querySelectorAll('.candle-light')];
        const found = marks.filter((mark) => mark.checkVisibility()).map(centreOf);
        setFlames((held) => (JSON.stringify(held) === JSON.stringify(found) ? held : found));
      });
    };
    measure();
    const timer = setInterval(measure, 1000);
    const anyScroll = { capture: true, passive: true };
    window.addEventListener('scroll', measure, anyScroll);
    window.addEventListener('resize', measure);
    return () => {
      cancelAnimationFrame(frame);
      clearInterval(timer);
      window.removeEventListener('scroll', measure, anyScroll);
      window.removeEventListener('resize', measure);
    };
  }, [candlesLit]);
  return candlesLit ? flames : NONE;
}

function centreOf(mark: Element): Flame {
  const { left, top, width, height } = mark.getBoundingClientRect();
  return { x: Math.round(left + width / 2), y: Math.round(top + height / 2) };
}
