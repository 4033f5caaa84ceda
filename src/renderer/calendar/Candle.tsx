import { useEffect, useId, useState } from 'react';

/** A flame that never rests has the whole window drawn all evening long: it flickers this often. */
const DRAUGHT_EVERY_MS = 9000;

interface CandleProps {
  lit?: boolean;
  className?: string;
}

/** A candle on its brass dish. While it burns, the table lighting finds it and keeps its place bright. */
export function Candle({ lit = true, className }: CandleProps) {
  const id = useId();
  const [glow, wax, brass] = [`${id}glow`, `${id}wax`, `${id}brass`];
  // One that was never lit here has no smoke.
  const [hasBurnt, setBurnt] = useState(lit);
  if (lit && !hasBurnt) setBurnt(true);
  const [flickers, setFlickers] = useState(false);
  useEffect(() => {
    const draughts = setInterval(() => setFlickers(true), DRAUGHT_EVERY_MS);
    return () => clearInterval(draughts);
  }, []);
  return (
    // The parts that move are pictures of their own, so that moving them draws nothing anew.
    <span
      className={className ? `candle ${className}` : 'candle'}
      data-flickers={flickers || undefined}
      onAnimationEnd={() => setFlickers(false)}
      aria-hidden="true"
    >
      {lit && (
        <svg className="candle-glow" viewBox="0 0 80 150" aria-hidden="true">
          <defs>
            <radialGradient id={glow}>
              <stop offset="0" stopColor="#ffd27a" stopOpacity=".62" />
              <stop offset=".35" stopColor="#ffab4a" stopOpacity=".2" />
              <stop offset="1" stopColor="#ff9a3a" stopOpacity="0" />
            </radialGradient>
          </defs>
          <circle cx="40" cy="42" r="78" fill={`url(#${glow})`} />
        </svg>
      )}
      <svg viewBox="0 0 80 150" aria-hidden="true">
        <defs>
          <linearGradient id={wax} x1="0" x2="1">
            <stop offset="0" stopColor="#f3e3bd" />
            <stop offset=".45" stopColor="#e8d2a0" />
            <stop offset="1" stopColor="#b3935d" />
          </linearGradient>
          <linearGradient id={brass} x1="0" x2="1">
            <stop offset="0" stopColor="#d9ad55" />
            <stop offset=".5" stopColor="#b07f31" />
            <stop offset="1" stopColor="#6e4a18" />
          </linearGradient>
        </defs>
        <ellipse cx="40" cy="141" rx="33" ry="6" fill="rgba(0,0,0,.4)" />
        <path d="M10 131c4 9 56 9 60 0l-6 9c-8 5-40 5-48 0z" fill={`url(#${brass})`} />
        <ellipse cx="40" cy="131" rx="30" ry="5" fill="#c99a45" />
        <ellipse cx="40" cy="130" rx="22" ry="3.2" fill="#7d571f" />
        <path d="M28 64c0-3 24-3 24 0v65c0 3.5-24 3.5-24 0z" fill={`url(#${wax})`} />
        <path d="M28 64v20c0 4 4.5 4 4.5 0v-9c0-3 3.5-3 3.5 0v4c0 3 4 3 4 0V64z" fill="#f7ead0" />
        <ellipse cx="40" cy="64" rx="12" ry="3" fill="#fbf0d4" />
        <path d="M40 64V55" stroke="#3a2414" strokeWidth="2" />
      </svg>
      {lit ? (
        <>
          <svg className="candle-flame" viewBox="0 0 80 150" aria-hidden="true">
            <path d="M40 28c7 11 9 16 9 21a9 9 0 0 1-18 0c0-5 2-10 9-21z" fill="#ff9f3d" />
            <path d="M40 36c4.5 7 6 10.5 6 14a6 6 0 0 1-12 0c0-3.5 1.5-7 6-14z" fill="#ffd97a" />
            <path
              d="M40 45c2 3 2.8 5 2.8 6.8a2.8 2.8 0 0 1-5.6 0c0-1.8.8-3.8 2.8-6.8z"
              fill="#fffbe6"
            />
          </svg>
          <i className="candle-light" />
        </>
      ) : (
        hasBurnt && (
          <svg className="candle-smoke" viewBox="0 0 80 150" aria-hidden="true">
            <path
              d="M40 52c-4-6 4-9 0-16s3-9 1-14"
              fill="none"
              stroke="rgba(200,200,200,.35)"
              strokeWidth="2"
              strokeLinecap="round"
            />
          </svg>
        )
      )}
    </span>
  );
}
