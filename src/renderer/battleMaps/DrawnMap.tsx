import { Tool } from '@renderer/kit';
import { Easel } from '@renderer/pictures/drawing/Easel';
import type { useChange } from '@renderer/pictures/drawing/useChange';
import { assetUrl } from '@renderer/store/assetUrl';
import type { DrawnPicture } from '@shared/pictures/drawn';
import type { Follow } from '@shared/places/follow';
import { squareGrid } from '@shared/places/gridLines';
import { isBlankSketch, type Sketch } from '@shared/places/sketch';
import {
  ChevronsLeftRight,
  Columns2,
  Grid3x3,
  Image as ImageIcon,
  Pencil,
  PencilRuler,
} from 'lucide-react';
import { type ReactNode, useRef, useState } from 'react';
import { CutOut } from './CutOut';
import { SketchDrawing } from './sketch/SketchDrawing';

interface DrawnMapProps {
  map: DrawnPicture;
  plan: Sketch;
  follow: Follow | null;
  gridShown: boolean;
  onGrid: (isShown: boolean) => void;
  /** Leads back to the plan and its tools. */
  onPlan: () => void;
  canMark: boolean;
  change: Pick<ReturnType<typeof useChange>, 'form' | 'set'>;
  isDrawing: boolean;
}

/** The map on the same sheet as its plan: a slider wipes between the two. */
export function DrawnMap({
  map,
  plan,
  follow,
  gridShown,
  onGrid,
  onPlan,
  canMark,
  change,
  isDrawing,
}: DrawnMapProps) {
  const [view, setView] = useState<'both' | 'map' | 'marks'>('both');
  const { cols, rows } = map.squares!;
  const isSamePlan = plan.cols === cols && plan.rows === rows && !isBlankSketch(plan);
  const before = follow ? <CutOut follow={follow} /> : isSamePlan && <PlanBefore plan={plan} />;
  const shown = !before && view === 'both' ? 'map' : view;
  return (
    <Easel
      label="Marks on the map"
      drawn={{ strokes: change.form.marks, labels: [] }}
      onChange={({ strokes }) => strokes && change.set({ marks: strokes })}
      tools={shown === 'marks' ? ['pen'] : []}
      picture={assetUrl(map.url)}
      ratio={cols / rows}
      asMarks
      isDrawing={isDrawing}
      moreTools={
        <>
          <h3>SHOW</h3>
          <Tool icon={PencilRuler} title="The plan, with its tools" onClick={onPlan}>
            Plan
          </Tool>
          {before && (
            <Tool icon={Columns2} pressed={shown === 'both'} onClick={() => setView('both')}>
              Both
            </Tool>
          )}
          <Tool icon={ImageIcon} pressed={shown === 'map'} onClick={() => setView('map')}>
            Map
          </Tool>
          <Tool
            icon={Grid3x3}
            title="Show the battle grid on the map"
            pressed={gridShown}
            onClick={() => onGrid(!gridShown)}
          >
            Grid
          </Tool>
          {canMark && shown !== 'marks' && (
            <>
              <h3>MARK</h3>
              <Tool
                icon={Pencil}
                title="Draw on the map to show what to change"
                onClick={() => setView('marks')}
              >
                Pen
              </Tool>
            </>
          )}
        </>
      }
    >
      {shown === 'both' && before && (
        <Wipe from={follow ? 'The picture' : 'Your plan'}>{before}</Wipe>
      )}
      {gridShown && (
        <svg viewBox={`0 0 ${cols} ${rows}`} className="drawn-grid" aria-hidden="true">
          <path d={squareGrid(cols, cols, rows)} />
        </svg>
      )}
    </Easel>
  );
}

const PlanBefore = ({ plan }: { plan: Sketch }) => (
  <SketchDrawing sketch={plan} label="Your plan" />
);

/** What was there before lies over the left part of the map, up to the slider. */
function Wipe({ from, children }: { from: string; children: ReactNode }) {
  const box = useRef<HTMLDivElement>(null);
  return (
    <div ref={box} className="wipe">
      <div className="before">
        <div>{children}</div>
      </div>
      <span className="side-tag">{from}</span>
      <span className="side-tag is-right">The map</span>
      <div className="wipe-line">
        <span>
          <ChevronsLeftRight size={16} />
        </span>
      </div>
      <input
        type="range"
        aria-label="Plan or map"
        min={0}
        max={100}
        step={0.1}
        defaultValue={50}
        // Not through React: the line is under the pointer in the same frame.
        onInput={({ currentTarget }) =>
          box.current!.style.setProperty('--at', `${currentTarget.value}%`)
        }
      />
    </div>
  );
}
