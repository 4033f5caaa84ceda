import type { WeatherKind } from '@shared/calendar/climate';
import { minuteOfDay } from '@shared/calendar/clock';
import { isDaytime, SUNRISE_MIN, SUNSET_MIN } from '@shared/calendar/sky';
import type { SceneColours } from './Town';

export interface LandLifeProps {
  c: SceneColours;
  minutes: number;
  weather: WeatherKind;
  /** The ground is white. */
  isSnowy: boolean;
}

const ROWS = 9;
/** The field widens toward the viewer. */
const rowY = (row: number) => 107 + 18 * (row / ROWS) ** 1.25;
const leftAt = (y: number) => 208 - ((y - 107) / 18) * 12;
const rightAt = (y: number) => 292 + ((y - 107) / 18) * 12;

/** A farm beside the town. Its field is ploughed in the course of the day, when the weather allows. */
export function FarmField({ c, minutes, weather, isSnowy }: LandLifeProps) {
  const isDay = isDaytime(minutes);
  const isWhite = isSnowy || weather === 'snow';
  const done = isDay ? (minuteOfDay(minutes) - SUNRISE_MIN) / (SUNSET_MIN - SUNRISE_MIN) : 1;
  const rowsDone = Math.min(ROWS - 1, Math.floor(ROWS * done));
  // The nearest row comes first.
  const row = ROWS - 1 - rowsDone;
  const y = (rowY(row) + rowY(row + 1)) / 2;
  const x = leftAt(y) + 4 + Math.min(1, ROWS * done - rowsDone) * (rightAt(y) - leftAt(y) - 46);
  return (
    <>
      {!isWhite && <Furrows c={c} row={isDay ? row : -1} x={x} />}
      <path d="M210 105V94h15v11z" fill={c.tone('#9a4a36')} />
      <path d="M221 105V94h4v11z" fill={c.tone('#b3604a')} />
      <path d="M208 94.3l9.5-7.8 9.5 7.8z" fill={c.tone('#5d4336')} />
      <path d="M217.5 86.5l9.5 7.8h-5z" fill={c.tone('#7a5a48')} />
      <path d="M212.5 105v-6.5h4V105z" fill="#24170f" />
      <path d="M278 106v-8h13v8z" fill={c.tone('#8b7a68')} />
      <path d="M276.5 98.3l8-5 8 5z" fill={c.tone('#6e6256')} />
      {isDay && !isWhite && (weather === 'clear' || weather === 'cloudy' || weather === 'fog') && (
        <>
          <path
            d={`M${x - 4} ${y - 5}l6 4 2.4 1.6-3.4.4zM${x + 3} ${y - 2}l12-2.5`}
            {...{ fill: 'none', stroke: c.tone('#5a3a20') }}
          />
          <Hog c={c} x={x + 23} y={y + 0.6} />
          <Worker c={c} x={x - 5.5} y={y + 0.8} coat="#4f7a3c" />
        </>
      )}
      {!isWhite && weather === 'rain' && <Hog c={c} x={232} y={106.5} />}
      {!isDay && !isWhite && weather !== 'rain' && weather !== 'storm' && (
        <Hog c={c} x={286} y={108.5} />
      )}
    </>
  );
}

/** Ploughed earth, and the stubble that is left. */
function Furrows({ c, row, x }: { c: SceneColours; row: number; x: number }) {
  const band = (at: number, from?: number, to?: number) => {
    const [top, bottom] = [rowY(at), rowY(at + 1)];
    return `M${from ?? leftAt(top)} ${top}H${to ?? rightAt(top)}L${to ?? rightAt(bottom)} ${bottom}H${from ?? leftAt(bottom)}z`;
  };
  return Array.from({ length: ROWS }, (_, at) => {
    const earth = c.tone(at % 2 ? '#5e4129' : '#6f4f31');
    const stubble = c.tone(at % 2 ? '#a39a5a' : '#b3aa66');
    return (
      // biome-ignore lint/suspicious/noArrayIndexKey: the rows of a field stay where they are
      <g key={at}>
        <path d={band(at)} fill={at > row ? earth : stubble} />
        {at === row && <path d={band(at, undefined, x)} fill={earth} />}
      </g>
    );
  });
}

interface FigureProps {
  c: SceneColours;
  x: number;
  y: number;
}

/** It draws the plough. */
function Hog({ c, x, y }: FigureProps) {
  return (
    <g transform={`translate(${x} ${y})`}>
      <path d="M-5 0v-3M-2.6 0v-3M3.4 0v-3M5.6 0v-3" stroke={c.tone('#3a2516')} strokeWidth="1.3" />
      <path
        d="M-8-3.6q-.8-5.4 5.6-6 7-.4 9.4 2.6l2.8.8.6 2-2.4 1.2q-2 1.4-6 1.6t-7 0q-2.6-.4-3-2.2z"
        fill={c.tone('#6b4526')}
      />
      <path d="M-7-6.6q2-3.4 7-3t6.4 2.4q-5-1.6-13.4.6z" fill={c.tone('#8d6238')} />
      <path d="M4.6-7.6l.4-2.4 1.8 2.2z" fill={c.tone('#4e321d')} />
    </g>
  );
}

export function Worker({ c, x, y, coat }: FigureProps & { coat: string }) {
  return (
    <g transform={`translate(${x} ${y})`}>
      <path d="M-1.3 0v-3.4M1 0v-3.4" stroke="#3a2a1c" strokeWidth="1.1" />
      <path d="M-2-3q-.4-5 1.8-5t2 5z" fill={c.tone(coat)} />
      <circle cy="-9.2" r="1.5" fill={c.tone('#c98f68')} />
      <path d="M-2.8-9.8q2.8-1 5.6 0l-1.3-.3q-.3-1.9-1.6-1.9t-1.5 1.9z" fill={c.tone('#d9b968')} />
    </g>
  );
}
