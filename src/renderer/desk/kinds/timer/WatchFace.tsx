import { memo, useId } from 'react';
import { timerFigures } from './timerRun';

/** It goes round: the last space counts, too. */
const MOTTO = 'YOU ALL MEET IN A TAVERN ✦\u00a0'.repeat(5);
const upTo = (count: number) => Array.from({ length: count }, (_, at) => at);

/** 0 degrees points up; the angles run clockwise. */
function polarPoint(cx: number, cy: number, r: number, degrees: number) {
  const angle = (degrees * Math.PI) / 180;
  return { x: cx + r * Math.sin(angle), y: cy - r * Math.cos(angle) };
}

/** A pocket watch; its small dial counts combat rounds. */
export function WatchFace({ ms }: { ms: number }) {
  const { round } = timerFigures(ms);
  return (
    <div className="watch">
      <Dial />
      <svg viewBox="0 0 200 200" aria-hidden="true">
        <text className="watch-round" x="100" y="166.3">
          {String(round).padStart(3, '0')}
        </text>
        <path
          className="watch-mark"
          d="M99.3 132V111h1.400V132z"
          transform={`rotate(${((round - 1) % 10) * 36} 100 132)`}
        />
        <path className="watch-mark" d="M100 129l2.6 1.500v3L100 135l-2.6-1.500v-3z" />
      </svg>
      <svg
        className="watch-hand"
        viewBox="0 0 200 200"
        aria-hidden="true"
        style={{ rotate: `${((ms / 1000) % 60) * 6}deg` }}
      >
        <path className="watch-line" d="M100 105.6V24" />
        <path className="watch-mark" d="M100 13l3 5.5-3 5.5-3-5.5z" />
        <circle className="watch-line" cx="100" cy="108" r="2.4" />
        <circle className="watch-cap" cx="100" cy="100" r="2.6" />
      </svg>
    </div>
  );
}

/** All that stands still: drawn once. */
const Dial = memo(function Dial() {
  const id = useId();
  return (
    <svg viewBox="0 0 200 200" aria-hidden="true">
      <defs>
        <linearGradient id={`${id}brass`} x1="0" y1="0" x2="1" y2="1">
          <stop offset="0" className="brass-lit" />
          <stop offset=".5" className="brass-mid" />
          <stop offset="1" className="brass-deep" />
        </linearGradient>
        <path id={`${id}rim`} d="M6.5 100a93.5 93.5 0 0 1 187 0a93.5 93.5 0 0 1-187 0" />
      </defs>
      <circle cx="100" cy="100" r="99" fill={`url(#${id}brass)`} />
      <text className="watch-motto">
        <textPath href={`#${id}rim`} textLength="586">
          {MOTTO}
        </textPath>
      </text>
      <circle className="watch-dial" cx="100" cy="100" r="90" />
      <circle className="watch-ring" cx="100" cy="100" r="86.5" />
      {upTo(60).map((at) => (
        <Tick key={at} at={[100, 100]} from={88} to={at % 5 ? 84 : 80} angle={at * 6} />
      ))}
      {upTo(12).map((at) => (
        <text key={at} className="watch-number" {...polarPoint(100, 103.2, 72, (at + 1) * 30)}>
          {(at + 1) * 5}
        </text>
      ))}
      <circle className="watch-ring" cx="100" cy="132" r="26" />
      {upTo(10).map((at) => (
        <Tick key={at} at={[100, 132]} from={26} to={at ? 23 : 21} angle={at * 36} />
      ))}
      {upTo(10).map((at) => (
        <text key={at} className="watch-small" {...polarPoint(100, 133.8, 16.5, at * 36)}>
          {at || 10}
        </text>
      ))}
      <text className="watch-rounds" x="100" y="141.2">
        ROUNDS
      </text>
      <rect className="watch-window" x="92" y="160.5" width="16" height="7.5" rx="1" />
    </svg>
  );
});

interface TickProps {
  at: [number, number];
  from: number;
  to: number;
  angle: number;
}

function Tick({ at: [cx, cy], from, to, angle }: TickProps) {
  const [outer, inner] = [polarPoint(cx, cy, from, angle), polarPoint(cx, cy, to, angle)];
  return (
    <line
      className={from - to > 4 ? 'watch-tick is-fifth' : 'watch-tick'}
      x1={outer.x}
      y1={outer.y}
      x2={inner.x}
      y2={inner.y}
    />
  );
}
