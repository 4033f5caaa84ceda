import { useId } from 'react';
import { timerFigures } from './timerRun';

const GLASS =
  'M22 12H78C78 50 52 62 52 80C52 98 78 110 78 148H22C22 110 48 98 48 80C48 62 22 50 22 12Z';

interface HourglassFaceProps {
  ms: number;
  /** How much sand is still above: 1 is all of it. */
  left: number;
  isFalling: boolean;
}

export function HourglassFace({ ms, left, isFalling }: HourglassFaceProps) {
  const id = useId();
  const above = 12 + 68 * (1 - left);
  const below = 148 - 68 * (1 - left) * 0.95;
  return (
    <div className="hourglass">
      <svg viewBox="0 0 100 160" aria-hidden="true">
        <clipPath id={id}>
          <path d={GLASS} />
        </clipPath>
        <path className="glass-post" d="M12 8h4v144h-4zM84 8h4v144h-4z" />
        <path className="glass-pane" d={GLASS} />
        <g className="glass-sand" clipPath={`url(#${id})`}>
          <rect x="20" y={above} width="60" height={80 - above} />
          <rect x="20" y={below} width="60" height={148 - below} />
          {isFalling && left > 0 && <rect x="49.3" y="79" width="1.4" height={below - 79} />}
        </g>
        <path className="glass-edge" d={GLASS} />
        <path className="glass-wood" d="M8 2h84v8H8zM8 150h84v8H8z" />
      </svg>
      <span aria-hidden>{timerFigures(ms).clock}</span>
    </div>
  );
}
