import { isTypingTarget, Tool } from '@renderer/kit';
import { escapePutsBack } from '@renderer/kit/escapePutsBack';
import { useLabelling } from '@renderer/kit/fields/useLabelling';
import { say } from '@renderer/store/useWindow';
import { PEN_NAMES } from '@shared/pictures/changePrompt';
import { OUTLINE_COLOURS } from '@shared/store/outline';
import { Eraser, Pencil, Trash2, Type, Undo } from 'lucide-react';
import {
  type CSSProperties,
  type KeyboardEvent,
  memo,
  type PointerEvent,
  type ReactNode,
  useRef,
  useState,
} from 'react';
import { drawOn, erased, finished, type SheetLabel, type Stroke } from './strokes';

interface Drawn {
  strokes: Stroke[];
  labels: SheetLabel[];
}

interface EaselProps {
  /** What is drawn here: "Sketch of the layout". */
  label: string;
  drawn: Drawn;
  onChange: (drawn: Partial<Drawn>) => void;
  /** What can be drawn: nothing, labels alone, lines alone, or both. */
  tools: readonly ('pen' | 'label')[];
  /** The address of the picture on the sheet. */
  picture?: string | null;
  /** Its width over its height. */
  ratio?: number;
  /** The lines are marks on a picture: a pale edge lets them stand out. */
  asMarks?: boolean;
  /** Light passes over the sheet while a service draws. */
  isDrawing: boolean;
  hint?: string;
  /** Other tools, above those that draw. */
  moreTools?: ReactNode;
  /** Lies over the picture. */
  children?: ReactNode;
}

const MOST_STROKES = 500;
const MOST_LABELS = 40;
type ToolName = 'pen' | 'label' | 'eraser';

/** One sheet on the table: it takes the sketch, and later the marks on the picture. */
export function Easel({
  label,
  drawn,
  onChange,
  tools,
  picture,
  ratio = 1,
  asMarks = false,
  isDrawing,
  hint,
  moreTools,
  children,
}: EaselProps) {
  const [chosen, setTool] = useState<ToolName>('pen');
  const [colour, setColour] = useState<string | null>(null);
  const ink = colour ?? (asMarks ? OUTLINE_COLOURS[0] : OUTLINE_COLOURS.at(-1)!);
  const tool = chosen === 'eraser' || tools.includes(chosen) ? chosen : tools[0];
  const height = Math.round(1000 / ratio);
  const { strokes, labels } = drawn;
  // Two quick lines are two, also when the first isn't shown yet.
  const newest = useRef(drawn);
  newest.current = drawn;
  const change = (patch: Partial<Drawn>) => {
    newest.current = { ...newest.current, ...patch };
    onChange(patch);
  };
  const refuse = (sentence: string) => say(sentence, true);

  const writing = useLabelling<[number, number]>({
    isOn: tool === 'label',
    write: (t, [x, y]) => {
      const { labels } = newest.current;
      if (labels.length >= MOST_LABELS) return refuse(`${MOST_LABELS} labels fit on a sheet.`);
      change({ labels: [...labels, { x, y, t }] });
    },
  });
  const press = (at: [number, number]) => {
    if (tool === 'eraser') {
      const left = erased(newest.current, at);
      if (left) change(left);
    } else if (tool === 'label') writing.press(at);
  };
  const { sheet, line, halo, handlers } = usePen({
    ink,
    height,
    isPen: tool === 'pen' && !isDrawing,
    onPress: press,
    onLine: (stroke) => {
      const { strokes } = newest.current;
      if (strokes.length >= MOST_STROKES) return refuse(`${MOST_STROKES} lines fit on a sheet.`);
      change({ strokes: [...strokes, stroke] });
    },
  });
  const pick = (colour: string) => {
    setColour(colour);
    setTool('pen');
  };
  const onKeyDown = (event: KeyboardEvent) => {
    if (isTypingTarget(event.target) || event.ctrlKey || event.metaKey || event.altKey) return;
    const picked = OUTLINE_COLOURS[Number(event.key) - 1];
    if (!picked || !tools.includes('pen')) return;
    event.preventDefault();
    event.stopPropagation();
    pick(picked);
  };
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: the keys of its tools work wherever it was pressed
    <div className="easel on-table" tabIndex={-1} onKeyDown={onKeyDown}>
      {(tools.length > 0 || moreTools) && (
        <div className="tools" role="toolbar" aria-label={`${label}: tools`}>
          {moreTools}
          {tools.length > 0 && <h3>DRAW</h3>}
          {tools.includes('pen') && (
            <>
              <Tool icon={Pencil} pressed={tool === 'pen'} onClick={() => setTool('pen')}>
                Pen
              </Tool>
              <div className="inks">
                {OUTLINE_COLOURS.map((colour, at) => (
                  <button
                    key={colour}
                    type="button"
                    className="ink"
                    style={{ '--c': colour } as CSSProperties}
                    title={`${PEN_NAMES[colour]} (${at + 1})`}
                    aria-label={`Pen colour ${PEN_NAMES[colour]}`}
                    aria-pressed={tool === 'pen' && colour === ink}
                    onClick={() => pick(colour)}
                  />
                ))}
              </div>
            </>
          )}
          {tools.includes('label') && (
            <Tool icon={Type} pressed={tool === 'label'} onClick={() => setTool('label')}>
              Label
            </Tool>
          )}
          {tools.length > 0 && (
            <>
              <Tool
                icon={Eraser}
                title="Select a line or label to remove it"
                pressed={tool === 'eraser'}
                onClick={() => setTool('eraser')}
              >
                Eraser
              </Tool>
              {tools.includes('pen') && (
                <Tool
                  icon={Undo}
                  disabled={strokes.length === 0}
                  onClick={() => change({ strokes: newest.current.strokes.slice(0, -1) })}
                >
                  Last line
                </Tool>
              )}
              <Tool
                icon={Trash2}
                disabled={strokes.length + labels.length === 0}
                onClick={() => change({ strokes: [], labels: [] })}
              >
                Clear
              </Tool>
            </>
          )}
        </div>
      )}
      <div className="sheet-spot">
        <div
          ref={sheet}
          className={isDrawing ? 'sheet-pic is-drawing' : 'sheet-pic'}
          data-tool={tool}
          style={{ '--ratio': ratio } as CSSProperties}
          {...handlers}
          {...writing.drawing}
        >
          {picture && <img key={picture} src={picture} alt="The AI’s drawing" draggable={false} />}
          {children}
          <Lines strokes={strokes} height={height} asMarks={asMarks} label={label} />
          <svg
            viewBox={`0 0 1000 ${height}`}
            className="sheet-now"
            fontSize={42} // in its own measure
            aria-hidden="true"
          >
            {asMarks && <polyline ref={halo} className="halo" />}
            <polyline ref={line} />
            {labels.map(({ x, y, t }) => (
              <text key={`${x} ${y} ${t}`} x={x} y={(y * height) / 1000}>
                {t}
              </text>
            ))}
            {writing.spot && (
              <text x={writing.spot[0]} y={(writing.spot[1] * height) / 1000}>
                {writing.text}
              </text>
            )}
          </svg>
          {hint && <p className="sheet-hint">{hint}</p>}
        </div>
        {tool === 'label' && (
          <input
            {...writing.control}
            className="input sheet-label"
            placeholder={writing.spot ? 'Label, then Enter' : 'Label, then click the spot'}
            maxLength={60}
          />
        )}
      </div>
    </div>
  );
}

interface LinesProps {
  strokes: readonly Stroke[];
  height: number;
  asMarks: boolean;
  label: string;
}

/** What has been drawn. It lies on a layer of its own, so that the pen has nothing to draw but its line. */
const Lines = memo(function Lines({ strokes, height, asMarks, label }: LinesProps) {
  return (
    <svg viewBox={`0 0 1000 ${height}`} className="sheet-lines" role="img" aria-label={label}>
      {strokes.map((stroke, at) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: lines have nothing else to be told apart by
        <Line key={at} stroke={stroke} height={height} asMarks={asMarks} />
      ))}
    </svg>
  );
});

const Line = memo(function Line({
  stroke: { c, p },
  height,
  asMarks,
}: { stroke: Stroke } & Pick<LinesProps, 'height' | 'asMarks'>) {
  const points = pointsOf(p, height);
  return (
    <>
      {asMarks && <polyline className="halo" points={points} />}
      <polyline points={points} stroke={c} />
    </>
  );
});

const pointsOf = (p: readonly number[], height: number): string =>
  p.map((value, at) => (at % 2 === 0 ? value : (value * height) / 1000)).join(' ');

interface PenOptions {
  ink: string;
  height: number;
  isPen: boolean;
  /** With another tool. */
  onPress: (at: [x: number, y: number]) => void;
  onLine: (stroke: Stroke) => void;
}

/** Follows the pen without a step through React: its line is there in the same frame. */
function usePen({ ink, height, isPen, onPress, onLine }: PenOptions) {
  const sheet = useRef<HTMLDivElement>(null);
  const line = useRef<SVGPolylineElement>(null);
  const halo = useRef<SVGPolylineElement>(null);
  const stroke = useRef<Stroke | null>(null);

  const whereIs = ({ clientX, clientY }: { clientX: number; clientY: number }) => {
    const { left, top, width, height } = sheet.current!.getBoundingClientRect();
    const part = (at: number, of: number) => Math.round(Math.min(Math.max(at / of, 0), 1) * 1000);
    return [part(clientX - left, width), part(clientY - top, height)] as [number, number];
  };
  const draw = (p: readonly number[]) => {
    const points = pointsOf(p, height);
    for (const { current } of [line, halo]) current?.setAttribute('points', points);
  };
  const end = () => {
    if (!stroke.current) return;
    onLine(finished(stroke.current));
    stroke.current = null;
    draw([]);
  };
  return {
    sheet,
    line,
    halo,
    handlers: {
      onPointerDown: (event: PointerEvent) => {
        if (event.button !== 0) return;
        const at = whereIs(event);
        if (!isPen) return onPress(at);
        sheet.current!.setPointerCapture(event.pointerId);
        stroke.current = { c: ink, p: at };
        line.current!.setAttribute('stroke', ink);
        draw(at);
        escapePutsBack(event, () => {
          stroke.current = null;
          draw([]);
        });
      },
      onPointerMove: ({ nativeEvent }: PointerEvent) => {
        const { current } = stroke;
        if (!current) return;
        const moves = nativeEvent.getCoalescedEvents?.() ?? [];
        const isLonger = [...moves, nativeEvent].map((move) => drawOn(current, whereIs(move)));
        if (isLonger.includes(true)) draw(current.p);
      },
      onPointerUp: end,
      onPointerCancel: end,
    },
  };
}
