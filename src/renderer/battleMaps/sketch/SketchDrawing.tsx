import { isRoomLabel, roomAround, type Sketch } from '@shared/places/sketch';
import { memo, type ReactNode, useId, useMemo } from 'react';
import { patchReach, SQUARE, sketchPatches } from './sketchPaths';

interface SketchDrawingProps {
  sketch: Sketch;
  label: string;
  /** The number of a room: its label and its floor are lit. */
  highlight?: string | null;
  /** Lies over the drawing, in its measure. */
  children?: ReactNode;
}

/** A sketch on squared paper, as if drawn with a soft pencil. */
export function SketchDrawing({ sketch, label, highlight, children }: SketchDrawingProps) {
  const { cols, rows, labels } = sketch;
  const id = useId();
  const isLit = (text: string) => !!highlight && isRoomLabel(text, highlight);
  const lit = labels.find(({ t }) => isLit(t));
  const room = lit && roomAround(sketch, lit.x, lit.y);
  const patches = useMemo(() => sketchPatches(sketch), [sketch]);
  return (
    <svg
      className="plan"
      fontSize={12.5} // in its own measure, like all of it
      viewBox={`0 0 ${cols * SQUARE} ${rows * SQUARE}`}
      role="img"
      aria-label={label}
    >
      <rect className="squared-paper" width="100%" height="100%" />
      {patches.map(({ x, y, paths }) => (
        <Paths key={`${x} ${y}`} paths={paths.filter(isGround)} />
      ))}
      <Squares cols={cols} rows={rows} />
      {room && (
        <path
          className="lit"
          d={[...room]
            .map((at) => `M${(at % cols) * SQUARE} ${Math.floor(at / cols) * SQUARE}h20v20h-20z`)
            .join('')}
        />
      )}
      {patches.map((patch) => {
        const key = `${id}${patch.x}-${patch.y}`;
        return (
          <g key={key} className="pencil" filter={`url(#${key})`}>
            <filter id={key} filterUnits="userSpaceOnUse" {...patchReach(patch)}>
              <feTurbulence type="fractalNoise" baseFrequency=".09" numOctaves="2" seed="4" />
              <feDisplacementMap in="SourceGraphic" scale="2.2" />
            </filter>
            <Paths paths={patch.paths.filter((path) => !isGround(path))} />
          </g>
        );
      })}
      {labels.map(({ x, y, t }) => (
        <text
          key={`${x} ${y}`}
          className={`${/^\d/.test(t) ? 'no' : ''}${isLit(t) ? ' is-lit' : ''}`}
          x={x * SQUARE + 2}
          y={y * SQUARE + 15}
        >
          {t}
        </text>
      ))}
      {children}
    </svg>
  );
}

type LookPath = [look: string, path: string];

/** What lies under the lines of the squares. */
const isGround = ([look]: LookPath): boolean => look === 'floor' || look === 'water';

const Paths = ({ paths }: { paths: LookPath[] }) =>
  paths.map(([look, path]) => <path key={look} className={`sk-${look}`} d={path} />);

const Squares = memo(function Squares({ cols, rows }: { cols: number; rows: number }) {
  const [width, height] = [cols * SQUARE, rows * SQUARE];
  const across = Array.from({ length: rows + 1 }, (_, y) => `M0 ${y * SQUARE}H${width}`);
  const down = Array.from({ length: cols + 1 }, (_, x) => `M${x * SQUARE} 0V${height}`);
  return <path className="squares" d={[...across, ...down].join('')} />;
});
