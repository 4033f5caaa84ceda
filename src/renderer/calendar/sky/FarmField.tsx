import type { WeatherKind } from '@shared/calendar/climate';
import { isDaytime } from '@shared/calendar/sky';
import { CurledHog, Hog } from './Hog';
import { FURROW_ROWS, fieldLeft, fieldRight, type Plough, ploughAt } from './plough';
import type { SceneColours } from './Town';
import { Worker } from './Worker';

export interface LandLifeProps {
  c: SceneColours;
  minutes: number;
  weather: WeatherKind;
  /** The ground is white. */
  isSnowy: boolean;
}

/** A farm beside the town. Its field is ploughed in the course of the day, when the weather allows. */
export function FarmField({ c, minutes, weather, isSnowy }: LandLifeProps) {
  const isWhite = isSnowy || weather === 'snow';
  const plough = ploughAt(minutes);
  return (
    <>
      {!isWhite && <Furrows c={c} plough={plough} />}
      <Farmstead c={c} />
      {!isWhite && (
        <path
          d="M-4-5l6 4 2.4 1.6-3.4.4z"
          transform={`translate(${plough.x} ${plough.y})`}
          {...{ fill: 'none', stroke: c.tone('#5a3a20'), strokeWidth: 1.1 }}
        />
      )}
      <HogAtItsHour {...{ c, minutes, weather, isWhite, plough }} />
      <FarmerAtTheirHour {...{ c, minutes, weather, isWhite, plough }} />
    </>
  );
}

interface FigureProps extends Omit<LandLifeProps, 'isSnowy'> {
  isWhite: boolean;
  plough: Plough;
}

function HogAtItsHour({ c, minutes, weather, isWhite, plough: { x, y } }: FigureProps) {
  if (isWhite) return <CurledHog c={c} x={300} y={112} isSnowy />;
  if (weather === 'storm') return <CurledHog c={c} x={251} y={115} isSnowy={false} />;
  if (weather === 'rain') return <Hog c={c} x={234} y={106.5} />;
  if (!isDaytime(minutes)) return <Hog c={c} x={286} y={108.5} isAsleep />;
  return (
    <>
      <path d={`M${x + 3} ${y - 2}l12-2.5`} stroke={c.tone('#2e2116')} strokeWidth=".5" />
      <Hog c={c} x={x + 23} y={y + 0.6} />
    </>
  );
}

function FarmerAtTheirHour({ c, minutes, weather, isWhite, plough: { x, y } }: FigureProps) {
  if (weather === 'storm' || !isDaytime(minutes)) return null;
  if (weather === 'rain') return <Worker c={c} x={221} y={105.5} coat="#7a5636" hood="#5e4129" />;
  if (isWhite) {
    return (
      <Worker c={c} x={270} y={110} coat="#4f7a3c" hood="#8a3a2c">
        <path d="M1-6l4.6 4.4" stroke="#3a2a1c" strokeWidth=".7" />
        <path d="M5-2.4l2.2 1-1.4 1.6-1.6-.8z" fill="#8b929a" />
        <path d="M6 .2q3.6-4.4 8 0z" fill="#f4f6f8" />
      </Worker>
    );
  }
  return (
    <Worker c={c} x={x - 5.5} y={y + 0.8} coat="#4f7a3c">
      {weather === 'fog' ? (
        <>
          <circle cx="3.4" cy="-4.6" r="4" fill="#f2c86b" opacity=".35" />
          <path d="M2.8-5.6h1.2v1.8H2.8z" fill="#f2c86b" />
        </>
      ) : (
        <path d="M1-5.4l5.4-3" stroke="#5a3a20" strokeWidth=".4" />
      )}
    </Worker>
  );
}

/** A house, a shed, and a signpost at the end of the field. */
function Farmstead({ c }: { c: SceneColours }) {
  return (
    <>
      <path d="M210 105V94h15v11z" fill={c.tone('#9a4a36')} />
      <path d="M221 105V94h4v11z" fill={c.tone('#b3604a')} />
      <path d="M208 94.3l9.5-7.8 9.5 7.8z" fill={c.tone('#5d4336')} {...c.snowEdge} />
      <path d="M217.5 86.5l9.5 7.8h-5z" fill={c.tone('#7a5a48')} />
      <path d="M212.5 105v-6.5h4V105z" fill="#24170f" />
      <path d="M212.5 98.5l4 6.5M216.5 98.5l-4 6.5" stroke={c.tone('#6b4a2e')} strokeWidth=".4" />
      <path d="M278 106v-8h13v8z" fill={c.tone('#8b7a68')} />
      <path d="M276.5 98.3l8-5 8 5z" fill={c.tone('#6e6256')} {...c.snowEdge} />
      <path d="M199 112v-9.5M199 103.6h5.4" stroke={c.tone('#5a3a20')} strokeWidth=".9" />
    </>
  );
}

/** Ploughed earth with its furrows, and the stubble that is left. */
function Furrows({ c, plough }: { c: SceneColours; plough: Plough }) {
  return (
    <>
      {FURROW_ROWS.map(({ top, bottom }, row) => {
        const middle = (top + bottom) / 2;
        const end = fieldRight(middle);
        // So far the row is ploughed.
        const isReached = row === plough.row && !plough.isDone;
        const x = isReached ? plough.x : row < plough.row ? fieldLeft(middle) : end;
        const band = (to?: number) =>
          `M${fieldLeft(top)} ${top}H${to ?? fieldRight(top)}L${to ?? fieldRight(bottom)} ${bottom}H${fieldLeft(bottom)}z`;
        return (
          <g key={top} fill="none">
            {x < end && (
              <>
                <path d={band()} fill={c.tone(row % 2 ? '#a39a5a' : '#b3aa66')} />
                <path
                  d={`M${x + 1} ${middle}H${end - 1}`}
                  {...{ stroke: c.tone('#7d7a40'), strokeWidth: 0.3, strokeDasharray: '.5 .9' }}
                />
              </>
            )}
            {x > fieldLeft(middle) && (
              <>
                <path
                  d={band(isReached ? x : undefined)}
                  fill={c.tone(row % 2 ? '#5e4129' : '#6f4f31')}
                />
                <path
                  d={`M${fieldLeft(middle) + 1} ${middle}H${x - 1}`}
                  {...{ stroke: '#3e2a18', strokeWidth: (bottom - top) * 0.18, opacity: 0.6 }}
                />
              </>
            )}
          </g>
        );
      })}
      <path
        d="M208 107H292L304 125H196z"
        {...{ fill: 'none', stroke: '#4a5a2a', strokeWidth: 0.6, opacity: 0.55 }}
      />
    </>
  );
}
