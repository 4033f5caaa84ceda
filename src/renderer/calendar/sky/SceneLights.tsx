import { mixColour } from '@shared/calendar/mixColour';
import type { ScenePalette } from './skyPalette';

interface SceneLightsProps {
  id: string;
  p: ScenePalette;
  x: number;
  y: number;
}

/** The gradients and blurs that the picture is painted with. */
export function SceneLights({ id, p, x, y }: SceneLightsProps) {
  const down = { x1: 0, x2: 0, gradientUnits: 'userSpaceOnUse' } as const;
  return (
    <defs>
      <linearGradient id={`${id}sky`} {...down} y1="18" y2="96">
        <stop stopColor={p.s0} />
        <stop offset=".42" stopColor={p.s1} />
        <stop offset=".78" stopColor={p.s2} />
        <stop offset="1" stopColor={p.s3} />
      </linearGradient>
      <radialGradient id={`${id}bloom`}>
        <stop stopColor={p.b0} />
        <stop offset=".2" stopColor={p.b1} stopOpacity=".75" />
        <stop offset=".5" stopColor={p.b1} stopOpacity=".3" />
        <stop offset="1" stopColor={p.b1} stopOpacity="0" />
      </radialGradient>
      <radialGradient id={`${id}rays`} cx={x} cy={y} r="80" gradientUnits="userSpaceOnUse">
        <stop offset=".1" stopColor="#fff4cc" />
        <stop offset="1" stopColor="#fff4cc" stopOpacity="0" />
      </radialGradient>
      <linearGradient id={`${id}night`} {...down} y1="40" y2="90">
        <stop stopColor="#0a0e20" stopOpacity="0" />
        <stop offset="1" stopColor="#0a0e20" />
      </linearGradient>
      <linearGradient id={`${id}plain`} {...down} y1="95" y2="132">
        <stop stopColor={mixColour(p.mid, p.haze, 0.42)} />
        <stop offset=".4" stopColor={p.mid} />
        <stop offset="1" stopColor={mixColour(p.mid, p.near, 0.5)} />
      </linearGradient>
      <radialGradient id={`${id}edges`} cx=".5" cy=".55" r=".75">
        <stop offset=".6" stopColor="#0d0a06" stopOpacity="0" />
        <stop offset="1" stopColor="#0d0a06" stopOpacity=".26" />
      </radialGradient>
      <filter id={`${id}soft`} x="-20%" y="-20%" width="140%" height="140%">
        <feGaussianBlur stdDeviation=".45" />
      </filter>
      <filter id={`${id}haze`} x="-10%" y="-60%" width="120%" height="220%">
        <feGaussianBlur stdDeviation="2.5" />
      </filter>
    </defs>
  );
}
