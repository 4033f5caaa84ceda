import { isStill } from '@renderer/kit';
import { movingWeatherOn } from '@renderer/store/preferences/movingWeather';
import { type CSSProperties, useEffect, useState } from 'react';

interface Flight {
  birds: number;
  /** Where it begins, in the units of the picture. */
  y: number;
  isToLeft: boolean;
}

/** The size of a bird, in the units of the picture, which is 114 high and begins at 18. */
const BIRD = { width: 8, height: 4 };
const SKY = { top: 18, height: 114 };
/** So far beyond the edges a flock comes and goes. */
const [BEYOND_LEFT, BEYOND_RIGHT] = [20, 10];

const percent = (share: number) => `${100 * share}%`;

/** Now and then birds cross the sky, unless nothing is to move. `seen` is the width of the picture. */
export function Flocks({ seen }: { seen: number }) {
  const [flight, setFlight] = useState<Flight>();
  const [isFirst, setFirst] = useState(true);
  useEffect(() => {
    if (flight || isStill() || !movingWeatherOn()) return;
    const seconds = isFirst ? 5 + 10 * Math.random() : 25 + 65 * Math.random();
    const timer = setTimeout(() => {
      setFirst(false);
      setFlight({
        birds: 2 + Math.floor(4 * Math.random()),
        y: 28 + 30 * Math.random(),
        isToLeft: Math.random() < 0.5,
      });
    }, seconds * 1000);
    return () => clearTimeout(timer);
  }, [flight, isFirst]);

  if (!flight) return null;
  const { birds, y, isToLeft } = flight;
  const way = (seen + BEYOND_LEFT + BEYOND_RIGHT) / BIRD.width;
  return (
    <div
      className="flock"
      style={
        {
          left: percent((isToLeft ? seen + BEYOND_RIGHT : -BEYOND_LEFT) / seen),
          top: percent((y - SKY.top) / SKY.height),
          width: percent(BIRD.width / seen),
          '--way': percent(isToLeft ? -way : way),
        } as CSSProperties
      }
      onAnimationEnd={() => setFlight(undefined)}
    >
      {Array.from({ length: birds }, (_, i) => (
        <svg
          // biome-ignore lint/suspicious/noArrayIndexKey: a flock keeps its order
          key={i}
          viewBox={`0 0 ${BIRD.width} ${BIRD.height}`}
          style={{
            left: percent((i % 2 ? i * 7 : i * -4.2) / BIRD.width),
            top: percent((i * 2.2) / BIRD.height),
            animationDuration: `${0.25 + 0.04 * (i % 3)}s`,
          }}
          aria-hidden="true"
        >
          <path
            d="M0 2q2.2-3 4 0 1.8-3 4 0"
            {...{ fill: 'none', stroke: '#2f2e2e', strokeWidth: 0.7, strokeLinecap: 'round' }}
          />
        </svg>
      ))}
    </div>
  );
}
