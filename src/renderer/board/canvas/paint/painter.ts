import { type Box, middleOf, overlap } from '../boxes';
import { type BoardNode, nodeBox } from '../nodes/boardNodes';
import { paintFarCards } from './farCards';
import { placeLabels } from './labels';
import { isReadable } from './nearCards';
import type { Palette } from './palette';
import { type BoardString, type Hang, type Hanging, roomOf, type TiedString } from './strings';

export interface Scene {
  nodes: readonly BoardNode[];
  /** What the labels of strings keep clear of. */
  inTheWay: readonly Box[];
  strings: readonly TiedString[];
  hanging: Hanging;
  dimmed: ReadonlySet<string>;
  matches: ReadonlySet<string>;
  selected: ReadonlySet<string>;
  hovered: string | null;
  /** While the Links panel is open, strings are heavier. */
  isLinksMode: boolean;
  /** Whether the page itself draws the card. */
  isOnPage: (id: string) => boolean;
  palette: Palette;
}

/**
 * Draws a part of the board as it lies behind the cards on the page: the strings, and the cards that
 * are far away. Answers where the labels of the strings are.
 */
export function paint(
  pen: CanvasRenderingContext2D,
  scene: Scene,
  area: Box,
  zoom: number,
): Map<string, Box> {
  const scale = devicePixelRatio * zoom;
  pen.restore(); // the area of the last time
  pen.save();
  pen.setTransform(scale, 0, 0, scale, -scale * area.x, -scale * area.y);
  pen.beginPath();
  pen.rect(area.x, area.y, area.w, area.h);
  pen.clip();
  pen.clearRect(area.x, area.y, area.w, area.h);
  return isReadable(zoom)
    ? paintNear(pen, scene, area, zoom)
    : paintFromAfar(pen, scene, area, zoom);
}

function paintFromAfar(pen: CanvasRenderingContext2D, scene: Scene, area: Box, zoom: number) {
  const threadW = 1.4 / zoom;
  for (const stroke of groupStrokes(scene, area, straight)) paintThread(pen, stroke, threadW);
  paintFarCards(pen, scene, area, zoom);
  return new Map<string, Box>();
}

function paintNear(pen: CanvasRenderingContext2D, scene: Scene, area: Box, zoom: number) {
  const strokes = groupStrokes(scene, area, (tied) => scene.hanging.of(tied));
  for (const stroke of strokes) paintString(pen, stroke, scene.palette);
  paintFarCards(pen, scene, area, zoom);

  setLabelFace(pen, scene.palette);
  const labels = labelsIn(area, scene, pen);
  for (const stroke of strokes) paintLabels(pen, stroke, labels, scene.palette);
  pen.letterSpacing = '0px';
  pen.textAlign = 'start';
  return labels;
}

/** From afar nobody sees a string hang, nor where it is tied: the cards lie on its ends. */
function straight({ from, to }: TiedString): Hang {
  const { x: ax, y: ay } = middleOf(nodeBox(from));
  const { x: bx, y: by } = middleOf(nodeBox(to));
  return { ax, ay, cx: (ax + bx) / 2, cy: (ay + by) / 2, bx, by };
}

/** Strings that look the same are drawn in one go. */
interface Stroke {
  colour: string;
  width: number;
  isDashed: boolean;
  opacity: number;
  tied: { string: BoardString; hang: Hang }[];
}

function groupStrokes(scene: Scene, shown: Box, hangOf: (tied: TiedString) => Hang): Stroke[] {
  const groups = new Map<string, Stroke>();
  for (const tied of scene.strings) {
    if (!overlap(roomOf(tied), shown)) continue;
    const look = lookOf(tied.string, scene);
    const key = `${look.colour} ${look.width} ${look.isDashed} ${look.opacity}`;
    const one = { string: tied.string, hang: hangOf(tied) };
    const group = groups.get(key);
    if (group) group.tied.push(one);
    else groups.set(key, { ...look, tied: [one] });
  }
  return [...groups.values()].sort((a, b) => a.opacity - b.opacity || a.width - b.width);
}

function lookOf(string: BoardString, scene: Scene): Omit<Stroke, 'tied'> {
  const isSelected = scene.selected.has(string.id);
  const isHovered = scene.hovered === string.id;
  return {
    colour: isSelected ? scene.palette.picked : colourOf(string, scene.palette),
    width: (isSelected || isHovered ? 3 : 2) + (scene.isLinksMode ? 1.5 : 0),
    isDashed: string.isSecret,
    opacity: string.isDimmed ? 0.25 : string.isHidden ? 0.35 : 1,
  };
}

function colourOf({ isResolved, colour, isClue }: BoardString, palette: Palette): string {
  if (isResolved) return palette.resolved;
  return colour ?? (isClue ? palette.clue : palette.string);
}

/** One by one: the browser takes longer for a single path of many strings that cross. */
function strokeEach(pen: CanvasRenderingContext2D, { tied }: Stroke): void {
  for (const { hang } of tied) {
    pen.beginPath();
    pen.moveTo(hang.ax, hang.ay);
    pen.quadraticCurveTo(hang.cx, hang.cy, hang.bx, hang.by);
    pen.stroke();
  }
}

/** Seen from afar a string is a thin thread. */
function paintThread(pen: CanvasRenderingContext2D, stroke: Stroke, width: number): void {
  pen.globalAlpha = stroke.opacity;
  pen.strokeStyle = stroke.colour;
  pen.lineWidth = width;
  strokeEach(pen, stroke);
  pen.globalAlpha = 1;
}

const KNOT_R = 3.2;

function paintString(pen: CanvasRenderingContext2D, stroke: Stroke, palette: Palette): void {
  const { colour, width, isDashed, opacity, tied } = stroke;
  pen.globalAlpha = opacity;
  pen.strokeStyle = palette.casing;
  pen.lineWidth = width + 2.5;
  strokeEach(pen, stroke);
  pen.setLineDash(isDashed ? [8, 6] : []);
  pen.strokeStyle = colour;
  pen.lineWidth = width;
  strokeEach(pen, stroke);
  pen.setLineDash([]);

  pen.beginPath();
  for (const { hang } of tied) {
    pen.moveTo(hang.ax + KNOT_R, hang.ay);
    pen.arc(hang.ax, hang.ay, KNOT_R, 0, 2 * Math.PI);
    pen.moveTo(hang.bx + KNOT_R, hang.by);
    pen.arc(hang.bx, hang.by, KNOT_R, 0, 2 * Math.PI);
  }
  pen.fillStyle = colour;
  pen.fill();
  pen.globalAlpha = 1;
}

function setLabelFace(pen: CanvasRenderingContext2D, palette: Palette): void {
  pen.font = palette.labelFont;
  pen.letterSpacing = '.04em';
  pen.textAlign = 'center';
  pen.textBaseline = 'middle';
}

/** In the order of the strings, so that no label moves when another one is lit. */
function labelsIn(shown: Box, scene: Scene, pen: CanvasRenderingContext2D): Map<string, Box> {
  const labels = scene.strings
    .filter((tied) => overlap(roomOf(tied), shown))
    .map((tied) => ({
      id: tied.string.id,
      hang: scene.hanging.of(tied),
      textW: textWidth(pen, tied.string.label),
    }));
  return placeLabels(
    labels,
    scene.inTheWay.filter((box) => overlap(box, shown)),
  );
}

function paintLabels(
  pen: CanvasRenderingContext2D,
  { colour, isDashed, opacity, tied }: Stroke,
  labels: ReadonlyMap<string, Box>,
  palette: Palette,
): void {
  pen.globalAlpha = opacity;
  pen.strokeStyle = colour;
  pen.lineWidth = 1.5;
  pen.setLineDash(isDashed ? [3, 2] : []);
  for (const { string } of tied) {
    const { x, y, w, h } = labels.get(string.id)!;
    pen.fillStyle = palette.paper;
    pen.beginPath();
    pen.roundRect(x, y, w, h, 3);
    pen.fill();
    pen.stroke();
    pen.fillStyle = palette.ink;
    pen.fillText(string.label, x + w / 2, y + h / 2 + 0.5);
  }
  pen.setLineDash([]);
  pen.globalAlpha = 1;
}

const widths = new Map<string, number>();

function textWidth(pen: CanvasRenderingContext2D, text: string): number {
  let width = widths.get(text);
  if (width === undefined) {
    width = pen.measureText(text).width;
    widths.set(text, width);
  }
  return width;
}
