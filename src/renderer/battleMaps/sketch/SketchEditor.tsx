import { Button, isDialogOpen, isTypingTarget, ShortField, Tool } from '@renderer/kit';
import { useLabelling } from '@renderer/kit/fields/useLabelling';
import { isUndo } from '@renderer/kit/isUndo';
import { waitForStored } from '@renderer/store/unsavedTexts';
import { useWindow } from '@renderer/store/useWindow';
import {
  emptySketch,
  isBlankSketch,
  labelSketch,
  resizeSketch,
  SKETCH_MAX,
  SKETCH_MIN,
  type Sketch,
  type Square,
  sketchSize,
} from '@shared/places/sketch';
import { Undo2 } from 'lucide-react';
import { type CSSProperties, useMemo, useState } from 'react';
import { SketchDrawing } from './SketchDrawing';
import { SQUARE } from './sketchPaths';
import type { SketchTools } from './tools';
import { type SketchChange, useStroke } from './useStroke';

interface SketchEditorProps {
  /** Null for none yet: the first stroke makes one. */
  sketch: Sketch | null;
  /** The size of the first one. */
  size?: readonly [cols: number, rows: number];
  tools: SketchTools;
  /** What is drawn here. */
  label: string;
  highlight?: string | null;
  /** Stores a change of the newest sketch; `undefined` when that failed. */
  onChange: (change: (newest: Sketch | null) => Sketch) => Promise<unknown>;
  /** Of a sketch that isn't stored in the campaign. */
  onUndo?: () => unknown;
}

/** Squared paper on the table, with what is drawn on it at the left and its size below. */
export function SketchEditor({
  sketch,
  size = [20, 12],
  tools,
  label: name,
  highlight,
  onChange,
  onUndo = () => useWindow.getState().undo(),
}: SketchEditorProps) {
  const [tool, setTool] = useState(tools[0]![1][0]!.key);
  // What is drawn shows at once, also while it is being stored.
  const [onTheirWay, setOnTheirWay] = useState<SketchChange[]>([]);
  const [cols, rows] = size;
  const shown = useMemo(
    () => onTheirWay.reduce((drawn, of) => of(drawn), sketch ?? emptySketch(cols, rows)),
    [onTheirWay, sketch, cols, rows],
  );

  const change = (of: SketchChange): unknown => {
    if (isSame(of(shown), shown)) return null;
    setOnTheirWay((others) => [...others, of]);
    const stored = onChange((newest) => of(newest ?? emptySketch(cols, rows)));
    // Whoever asks an AI or closes the window right after a stroke means the plan with it.
    waitForStored(stored);
    return stored.finally(() => setOnTheirWay((all) => all.filter((one) => one !== of)));
  };
  const label = useLabelling<Square>({
    isOn: tool === 'label',
    write: (text, square) => change((newest) => labelSketch(newest, [square], text)),
    isRepeated: true,
  });
  const { over, draft, handlers } = useStroke({
    shown,
    tool,
    onLabel: label.press,
    onChange: change,
  });
  const isInside = (square: Square | null): square is Square =>
    square !== null &&
    square[0] >= 0 &&
    square[0] < shown.cols &&
    square[1] >= 0 &&
    square[1] < shown.rows;
  const labelled = label.spot ?? over;
  const sizeField = (label: string, value: number, resized: (size: number) => SketchChange) => (
    <ShortField
      className="input"
      label={label}
      title={`${SKETCH_MIN} to ${SKETCH_MAX}`}
      inputMode="numeric"
      maxLength={3}
      value={String(value)}
      accept={(typed) => (Number(typed) > 0 ? String(sketchSize(Number(typed))) : null)}
      onCommit={(typed) => change(resized(Number(typed)))}
    />
  );
  return (
    <section
      className="drawing on-table"
      aria-label={name}
      tabIndex={-1}
      onKeyDown={(event) => {
        // Elsewhere the window itself hears of it.
        if (!isDialogOpen() || !isUndo(event) || isTypingTarget(event.target)) return;
        event.preventDefault();
        void onUndo();
      }}
    >
      <div className="tools" role="toolbar" aria-label={`${name} tools`}>
        {tools.map(([heading, group]) => (
          <div key={heading} className="tool-group">
            <h3>{heading}</h3>
            {group.map(({ key, label, icon, title }) => (
              <Tool
                key={key}
                icon={icon}
                title={title}
                pressed={key === tool}
                onClick={() => setTool(key)}
              >
                {label}
              </Tool>
            ))}
          </div>
        ))}
      </div>
      <div className="table-spot">
        <div className="paper-room">
          <div
            className="squared"
            style={{ '--ratio': shown.cols / shown.rows } as CSSProperties}
            {...handlers}
            {...label.drawing}
          >
            <SketchDrawing sketch={draft} label={name} highlight={highlight}>
              {isInside(over) && (
                <rect
                  className="over"
                  x={over[0] * SQUARE}
                  y={over[1] * SQUARE}
                  width={SQUARE}
                  height={SQUARE}
                />
              )}
              {tool === 'label' && isInside(labelled) && (
                <text className="ghost" x={labelled[0] * SQUARE + 2} y={labelled[1] * SQUARE + 15}>
                  {label.text}
                </text>
              )}
            </SketchDrawing>
          </div>
        </div>
        <div className="under">
          {tool === 'label' && (
            <>
              <input
                {...label.control}
                className="input label-text"
                placeholder={
                  label.spot ? 'Label text, then Enter' : 'Label text, then click a square'
                }
                maxLength={40}
              />
              <span className="bar-sep" />
            </>
          )}
          {sizeField(
            'Squares across',
            shown.cols,
            (size) => (newest) => resizeSketch(newest, size, newest.rows),
          )}
          ×
          {sizeField(
            'Squares deep',
            shown.rows,
            (size) => (newest) => resizeSketch(newest, newest.cols, size),
          )}
          <b>squares of 5 ft</b>
          <span className="bar-sep" />
          <Button
            look="bar"
            icon={Undo2}
            title="Undo the last change (Ctrl+Z)"
            onClick={() => void onUndo()}
          >
            Undo
          </Button>
          <Button
            look="bar"
            disabled={isBlankSketch(shown)}
            onClick={() => change(({ cols, rows }) => emptySketch(cols, rows))}
          >
            Clear
          </Button>
        </div>
      </div>
    </section>
  );
}

const isSame = (a: Sketch, b: Sketch): boolean =>
  a.cells === b.cells &&
  a.cols === b.cols &&
  a.rows === b.rows &&
  JSON.stringify(a.labels) === JSON.stringify(b.labels);
