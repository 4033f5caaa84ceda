import { isStill } from '@renderer/kit';
import { useEffect, useState } from 'react';

interface LightningProps {
  /** The part of the picture that is seen. */
  left: number;
  width: number;
}

const MAIN_BOLT = 'M0 0l-3 8 2.5 3-5 8 3 3.5-6 9 1 4-4 8';
const SIDE_BOLT = 'M-5.5 19l5 5-1 4 4 5';

/** Now and then the sky pales, and a bolt hangs from the clouds. Who wants less motion is spared it. */
export function Lightning({ left, width }: LightningProps) {
  const [strike, setStrike] = useState<{ at: number; flashes: number }>();
  const [isFirst, setFirst] = useState(true);
  useEffect(() => {
    if (strike || isStill()) return;
    const seconds = isFirst ? 3 + 5 * Math.random() : 30 + 60 * Math.random();
    const timer = setTimeout(() => {
      const luck = Math.random();
      setFirst(false);
      setStrike({
        at: 0.15 + 0.7 * Math.random(),
        flashes: luck < 0.5 ? 1 : luck < 0.8 ? 2 : 3,
      });
    }, seconds * 1000);
    return () => clearTimeout(timer);
  }, [strike, isFirst]);

  if (!strike) return null;
  return (
    <svg
      className="lightning"
      style={{ animationIterationCount: strike.flashes }}
      onAnimationEnd={() => setStrike(undefined)}
      viewBox={`${left} 18 ${width} 114`}
      preserveAspectRatio="xMidYMid slice"
      aria-hidden="true"
    >
      <rect x={left} y="18" width={width} height="114" fill="#eef2ff" opacity=".13" />
      <g
        transform={`translate(${left + width * strike.at} 32)`}
        {...{ fill: 'none', stroke: '#fffbe0', strokeLinejoin: 'round' }}
      >
        <path d={MAIN_BOLT + SIDE_BOLT} strokeWidth="2.6" opacity=".25" />
        <path d={MAIN_BOLT} strokeWidth=".8" />
        <path d={SIDE_BOLT} strokeWidth=".4" />
      </g>
    </svg>
  );
}
