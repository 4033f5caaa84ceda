import { type Box, middleOf, overlap } from '../boxes';
import { paintFarCards } from './farCards';
import { placeLabels } from './labels';
import { isReadable } from './nearCards';
import type { Palette } from './palette';
import type { Portraits } from './portraits';
import type { Look, Part, Thing } from './scene';
import { type BoardString, type Hang, roomOf, type TiedString } from './strings';

/** What is painted in one go. */
export interface Layer {
  things: readonly Thing[];
  strings: readonly TiedString[];
  /** What the labels of strings keep clear of. */
  inTheWay: readonly Box[];
  look: Look;
  /** The cards that the page itself draws. */
  onPage: ReadonlySet<string>;
  portraits: Portraits;
}

/**
 * Draws a part of the board as it lies behind the cards on the page: the strings, and the cards that
 * are far away. Answers where the labels of the strings are.
 */
export function paint(pen: Pen, layer: Layer, { area, zoom, pixels }: Part): Map<string, Box> {
  const { canvas } = pen;
  const scale = pixels * zoom;
  const [width, height] = [Math.round(area.w * scale), Math.round(area.h * scale)];
  if (canvas.width !== width) canvas.width = width;
  if (canvas.height !== height) canvas.height = height;
  pen.reset();
  pen.setTransform(scale, 0, 0, scale, -scale * area.x, -scale * area.y);
  return isReadable(zoom)
    ? paintNear(pen, layer, area, zoom)
    : paintFromAfar(pen, layer, area, zoom);
}

/** The painter works on the page and beside it. */
export type Pen = CanvasRenderingContext2D | OffscreenCanvasRenderingContext2D;

function paintFromAfar(pen: Pen, layer: Layer, area: Box, zoom: number) {
  const threadW = 1.4 / zoom;
  for (const stroke of groupStrokes(layer, area, straight)) paintThread(pen, stroke, threadW);
  paintFarCards(pen, layer, area, zoom);
  return new Map<string, Box>();
}

function paintNear(pen: Pen, layer: Layer, area: Box, zoom: number) {
  const strokes = groupStrokes(layer, area, ({ hang }) => hang);
  for (const stroke of strokes) paintString(pen, stroke, layer.look.palette);
  paintFarCards(pen, layer, area, zoom);

  setLabelFace(pen, layer.look.palette);
  const labels = labelsIn(area, layer, pen);
  for (const stroke of strokes) paintLabels(pen, stroke, labels, layer.look.palette);
  pen.letterSpacing = '0px';
  pen.textAlign = 'start';
  return labels;
}

/** From afar nobody sees a string hang, nor where it is tied: the cards lie on its ends. */
function straight({ from, to }: TiedString): Hang {
  const { x: ax, y: ay } = middleOf(from.box);
  const { x: bx, y: by } = middleOf(to.box);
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

function groupStrokes(layer: Layer, shown: Box, hangOf: (tied: TiedString) => Hang): Stroke[] {
  const groups = new Map<string, Stroke>();
  for (const tied of layer.strings) {
    if (!overlap(roomOf(tied), shown)) continue;
    const style = styleOf(tied.string, layer.look);
    const key = Object.values(style).join();
    const one = { string: tied.string, hang: hangOf(tied) };
    const group = groups.get(key);
    if (group) group.tied.push(one);
    else groups.set(key, { ...style, tied: [one] });
  }
  return [...groups.values()].sort((a, b) => a.opacity - b.opacity || a.width - b.width);
}

function styleOf(string: BoardString, look: Look): Omit<Stroke, 'tied'> {
  const isSelected = look.selected.has(string.id);
  const isHovered = look.hovered === string.id;
  const isBack = look.held.size > 0 && !isSelected && !isHeld(string, look);
  return {
    colour: isSelected ? look.palette.picked : colourOf(string, look.palette),
    width: (isSelected || isHovered ? 3 : 2) + (look.isLinksMode ? 1.5 : 0),
    isDashed: string.isSecret,
    opacity: string.isDimmed ? 0.25 : string.isHidden ? 0.35 : isBack && !isHovered ? 0.28 : 1,
  };
}

/** Whether it is tied to a selected card. */
const isHeld = ({ from, to }: BoardString, { held }: Look): boolean =>
  held.has(from) || held.has(to);

function colourOf({ isResolved, colour, isClue }: BoardString, palette: Palette): string {
  if (isResolved) return palette.resolved;
  return colour ?? (isClue ? palette.clue : palette.string);
}

/** One by one: the browser takes longer for a single path of many strings that cross. */
function strokeEach(pen: Pen, { tied }: Stroke): void {
  for (const { hang } of tied) {
    pen.beginPath();
    pen.moveTo(hang.ax, hang.ay);
    pen.quadraticCurveTo(hang.cx, hang.cy, hang.bx, hang.by);
    pen.stroke();
  }
}

/** Seen from afar a string is a thin thread. */
function paintThread(pen: Pen, stroke: Stroke, width: number): void {
  pen.globalAlpha = stroke.opacity;
  pen.strokeStyle = stroke.colour;
  pen.lineWidth = width;
  pen.setLineDash(stroke.isDashed ? [4 * width, 3 * width] : []);
  strokeEach(pen, stroke);
  pen.setLineDash([]);
  pen.globalAlpha = 1;
}

const KNOT_R = 3.2;

function paintString(pen: Pen, stroke: Stroke, palette: Palette): void {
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

function setLabelFace(pen: Pen, palette: Palette): void {
  pen.font = palette.labelFont;
  pen.letterSpacing = '.04em';
  pen.textAlign = 'center';
  pen.textBaseline = 'middle';
}

/** Those of the lit strings come first; the others keep clear of them, or aren't there. */
function labelsIn(shown: Box, layer: Layer, pen: Pen): Map<string, Box> {
  const labels = layer.strings
    .filter((tied) => overlap(roomOf(tied), shown))
    .map((tied) => ({
      id: tied.string.id,
      hang: tied.hang,
      textW: textWidth(pen, tied.string.label),
      isLit: isHeld(tied.string, layer.look) || layer.look.selected.has(tied.string.id),
    }))
    .sort((a, b) => Number(b.isLit) - Number(a.isLit));
  return placeLabels(
    labels,
    layer.inTheWay.filter((box) => overlap(box, shown)),
  );
}

function paintLabels(
  pen: Pen,
  { colour, isDashed, opacity, tied }: Stroke,
  labels: ReadonlyMap<string, Box>,
  palette: Palette,
): void {
  pen.globalAlpha = opacity;
  pen.strokeStyle = colour;
  pen.lineWidth = 1.5;
  pen.setLineDash(isDashed ? [3, 2] : []);
  for (const { string } of tied) {
    const label = labels.get(string.id);
    if (!label) continue;
    const { x, y, w, h } = label;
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

function textWidth(pen: Pen, text: string): number {
  let width = widths.get(text);
  if (width === undefined) {
    width = pen.measureText(text).width;
    widths.set(text, width);
  }
  return width;
}
