import { type BoardNode, nodeBox } from './boardNodes';
import type { Box } from './boxes';
import { READABLE_ZOOM, type View } from './nearCards';
import { type BoardString, type Hang, hangBetween, labelPoint } from './strings';

/** The look of the canvas, read from the styles. */
export interface Palette {
  string: string;
  clue: string;
  resolved: string;
  casing: string;
  paper: string;
  ink: string;
  picked: string;
}

export function readPalette(element: Element): Palette {
  const style = getComputedStyle(element);
  const value = (name: string) => style.getPropertyValue(name).trim();
  return {
    string: value('--string'),
    clue: value('--string-clue'),
    resolved: value('--string-resolved'),
    casing: value('--string-casing'),
    paper: value('--paper-card'),
    ink: value('--ink'),
    picked: value('--picked'),
  };
}

export interface Scene {
  nodes: readonly BoardNode[];
  strings: readonly BoardString[];
  /** Whether the card is drawn by the page itself. */
  isOnPage: (id: string) => boolean;
  palette: Palette;
}

interface Tied {
  string: BoardString;
  hang: Hang;
  colour: string;
}

/** Draws what lies behind the cards on the page: the strings, and the cards that are far away. */
export function paint(pen: CanvasRenderingContext2D, scene: Scene, view: View): void {
  const { x, y, zoom, width, height } = view;
  const scale = devicePixelRatio;
  pen.setTransform(scale, 0, 0, scale, 0, 0);
  pen.clearRect(0, 0, width, height);
  pen.setTransform(scale * zoom, 0, 0, scale * zoom, scale * x, scale * y);

  const shown: Box = { x: -x / zoom, y: -y / zoom, w: width / zoom, h: height / zoom };
  const tied = tieStrings(scene, shown);
  paintStrings(pen, tied, scene.palette, zoom);
  paintFarCards(pen, scene, shown, zoom);
  if (zoom >= READABLE_ZOOM) paintLabels(pen, tied, scene.palette);
}

const touches = (a: Box, b: Box): boolean =>
  a.x < b.x + b.w && b.x < a.x + a.w && a.y < b.y + b.h && b.y < a.y + a.h;

function tieStrings({ nodes, strings, palette }: Scene, shown: Box): Tied[] {
  const boxes = new Map(nodes.map((node) => [node.id, nodeBox(node)]));
  return strings.flatMap((string) => {
    const a = boxes.get(string.from);
    const b = boxes.get(string.to);
    if (!a || !b || !touches(around(a, b), shown)) return [];
    return { string, hang: hangBetween(a, b), colour: colourOf(string, palette) };
  });
}

function around(a: Box, b: Box): Box {
  const x = Math.min(a.x, b.x);
  const y = Math.min(a.y, b.y);
  return { x, y, w: Math.max(a.x + a.w, b.x + b.w) - x, h: Math.max(a.y + a.h, b.y + b.h) - y };
}

function colourOf({ isResolved, colour, isClue }: BoardString, palette: Palette): string {
  if (isResolved) return palette.resolved;
  return colour ?? (isClue ? palette.clue : palette.string);
}

function paintStrings(pen: CanvasRenderingContext2D, tied: Tied[], palette: Palette, zoom: number) {
  const isFar = zoom < READABLE_ZOOM;
  const groups = new Map<string, Tied[]>();
  for (const one of tied) {
    const key = `${one.colour}${one.string.isSecret && !isFar ? ' dashed' : ''}`;
    const group = groups.get(key);
    if (group) group.push(one);
    else groups.set(key, [one]);
  }
  for (const group of groups.values()) {
    const { colour, string } = group[0]!;
    pen.beginPath();
    for (const { hang } of group) {
      pen.moveTo(hang.ax, hang.ay);
      pen.quadraticCurveTo(hang.cx, hang.cy, hang.bx, hang.by);
    }
    if (!isFar) {
      pen.strokeStyle = palette.casing;
      pen.lineWidth = 4.5;
      pen.stroke();
    }
    pen.setLineDash(string.isSecret && !isFar ? [8, 6] : []);
    pen.strokeStyle = colour;
    pen.lineWidth = isFar ? 1.4 / zoom : 2;
    pen.stroke();
    pen.setLineDash([]);
    if (isFar) continue;
    pen.beginPath();
    for (const { hang } of group) {
      pen.moveTo(hang.ax + KNOT_R, hang.ay);
      pen.arc(hang.ax, hang.ay, KNOT_R, 0, 7);
      pen.moveTo(hang.bx + KNOT_R, hang.by);
      pen.arc(hang.bx, hang.by, KNOT_R, 0, 7);
    }
    pen.fillStyle = colour;
    pen.fill();
  }
}

const KNOT_R = 3.2;

function paintLabels(pen: CanvasRenderingContext2D, tied: Tied[], palette: Palette) {
  pen.font = '700 10.5px "Alegreya Sans"';
  pen.textAlign = 'center';
  pen.textBaseline = 'middle';
  pen.lineWidth = 1.5;
  for (const { string, hang, colour } of tied) {
    const { x, y } = labelPoint(hang);
    const w = textWidth(pen, string.label) + 13;
    pen.fillStyle = palette.paper;
    pen.strokeStyle = colour;
    pen.setLineDash(string.isSecret ? [3, 2] : []);
    pen.beginPath();
    pen.roundRect(x - w / 2, y - 8.5, w, 17, 3);
    pen.fill();
    pen.stroke();
    pen.fillStyle = palette.ink;
    pen.fillText(string.label, x, y + 0.5);
  }
  pen.setLineDash([]);
  pen.textAlign = 'start';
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

function paintFarCards(pen: CanvasRenderingContext2D, scene: Scene, shown: Box, zoom: number) {
  pen.font = '700 26px Alegreya';
  pen.textBaseline = 'top';
  for (const node of scene.nodes) {
    const box = nodeBox(node);
    if (scene.isOnPage(node.id) || !touches(box, shown)) continue;
    pen.fillStyle = scene.palette.paper;
    pen.fillRect(box.x, box.y, box.w, box.h);
    if (node.type !== 'card') continue;
    pen.fillStyle = node.data.colour;
    pen.fillRect(box.x, box.y, box.w, 24);
    if (zoom < 0.25) continue;
    pen.fillStyle = scene.palette.ink;
    pen.fillText(node.data.entity.name, box.x + 10, box.y + 34, box.w - 20);
  }
}
