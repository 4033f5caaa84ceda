import type { ReactNode } from 'react';
import type { SceneColours } from './Town';

interface WorkerProps {
  c: SceneColours;
  x: number;
  y: number;
  coat: string;
  /** Of a hood against the weather; without one there is a straw hat. */
  hood?: string;
  /** What is in their hands. */
  children?: ReactNode;
}

/** Somebody who works on the land. */
export function Worker({ c, x, y, coat, hood, children }: WorkerProps) {
  return (
    <g transform={`translate(${x} ${y})`}>
      <ellipse cy=".2" rx="2.6" ry=".5" opacity=".2" />
      <path d="M-1.3 0v-3.4M1 0v-3.4" stroke="#3a2a1c" strokeWidth="1.1" />
      <path d="M-2-3q-.4-5 1.8-5t2 5z" fill={c.tone(coat)} />
      <circle cy="-9.2" r="1.5" fill={c.tone('#c98f68')} />
      {hood ? (
        <path d="M-1.9-7.8q-.6-3.4 2-3.6t1.6 2.2q-1.8-.8-2 1.6z" fill={c.tone(hood)} />
      ) : (
        <path
          d="M-2.8-9.8q2.8-1 5.6 0l-1.3-.3q-.3-1.9-1.6-1.9t-1.5 1.9z"
          fill={c.tone('#d9b968')}
        />
      )}
      {children}
    </g>
  );
}
