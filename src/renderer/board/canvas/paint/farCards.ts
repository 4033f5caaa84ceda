import { type Box, overlap } from '../boxes';
import { type BoardNode, type CardNode, type NoteNode, nodeBox } from '../nodes/boardNodes';
import { fitText } from './farText';
import type { Scene } from './painter';
import type { Face } from './palette';

/** A lower card has room for its name alone. */
const LOW_H = 64;

/** How high the coloured edge of a card is: it is all there is to see where no name can be read. */
const FLAG_H = { low: 10, named: 16, nameless: 46 };

/** Between the edge of a card and its text. */
const SIDE = 9;

/** A stand-in is this much smaller than its card, whose round corners it must not show behind. */
const INSET = 2;

/** Draws a simple stand-in for every card and note that the page doesn't draw itself. */
export function paintFarCards(
  pen: CanvasRenderingContext2D,
  scene: Scene,
  shown: Box,
  zoom: number,
): void {
  pen.textBaseline = 'middle';
  // What is selected lies on top, as it does on the page.
  const papers = scene.nodes.filter(isPaper).filter((node) => overlap(nodeBox(node), shown));
  for (const node of [...papers.filter((p) => !p.selected), ...papers.filter((p) => p.selected)]) {
    const isOnPage = scene.isOnPage(node.id);
    const isDimmed = scene.dimmed.has(node.id);
    // A card keeps its stand-in below it, for a view that comes back before the page is ready.
    if (isOnPage && (isDimmed || !isOpaque(node))) continue;
    pen.globalAlpha = isDimmed ? scene.palette.faded : 1;
    if (node.type === 'note') paintNote(pen, node, scene, zoom);
    else paintCard(pen, node, scene, zoom);
    if (node.type === 'card' && !isOnPage) paintMark(pen, node, scene, zoom);
  }
  pen.globalAlpha = 1;
}

const isPaper = (node: BoardNode): node is CardNode | NoteNode =>
  node.type === 'card' || node.type === 'note';

function isOpaque(node: BoardNode): boolean {
  return node.type === 'card' && !node.data.entity.hidden && !node.className?.includes('is-faded');
}

/** More of a note has no room. */
const NOTE_LETTERS = 200;

function paintNote(
  pen: CanvasRenderingContext2D,
  node: NoteNode,
  { palette }: Scene,
  zoom: number,
): void {
  const box = nodeBox(node);
  pen.fillStyle = palette.note;
  pen.fillRect(box.x, box.y, box.w, box.h);
  pen.fillStyle = palette.ink;
  paintText(pen, node.data.text.slice(0, NOTE_LETTERS), box, zoom, palette.noteFace);
}

function paintCard(
  pen: CanvasRenderingContext2D,
  node: CardNode,
  { palette }: Scene,
  zoom: number,
): void {
  const { x, y, w, h } = nodeBox(node);
  const { entity, colour } = node.data;
  const isResolved = entity.status === 'resolved';
  pen.fillStyle = isResolved ? palette.resolvedCard : palette.paper;
  pen.fillRect(x + INSET, y + INSET, w - 2 * INSET, h - 2 * INSET);

  const edgeH = h < LOW_H ? FLAG_H.low : FLAG_H.named;
  pen.fillStyle = palette.ink;
  const body = { x, y: y + edgeH, w, h: h - edgeH };
  const isNamed = paintText(pen, entity.name, body, zoom, palette.nameFace);
  const flagH = isNamed || h < LOW_H ? edgeH : FLAG_H.nameless;
  pen.fillStyle = isResolved ? palette.resolvedFlag : colour;
  pen.fillRect(x + INSET, y + INSET, w - 2 * INSET, flagH);
}

/** Answers whether there is anything to read. */
function paintText(
  pen: CanvasRenderingContext2D,
  text: string,
  { x, y, w, h }: Box,
  zoom: number,
  face: Face,
): boolean {
  const room = { w: w - 2 * SIDE, h: h - 2 * INSET };
  const set = fitText(text, room, zoom, (part) => widthIn(pen, part, face));
  if (!set) return false;
  const { size, lines } = set;
  pen.font = fontOf(face, size);
  const top = y + (h - (lines.length - 1) * size) / 2;
  for (const [at, line] of lines.entries()) {
    pen.fillText(line, x + SIDE, top + at * size, room.w);
  }
  return true;
}

const fontOf = ({ style, family }: Face, size: number) => `${style} ${size}px ${family}`;

const MEASURED_SIZE = 20;
const widths = new Map<string, number>();

/** Texts that were measured before their face was loaded are measured again. */
export const forgetTextWidths = (): void => widths.clear();

/** How wide a text is, as a multiple of its size. */
function widthIn(pen: CanvasRenderingContext2D, text: string, face: Face): number {
  const key = `${face.style} ${text}`;
  let width = widths.get(key);
  if (width === undefined) {
    pen.font = fontOf(face, MEASURED_SIZE);
    width = pen.measureText(text).width / MEASURED_SIZE;
    widths.set(key, width);
  }
  return width;
}

/** The frame of a card that is selected or was looked for. */
function paintMark(
  pen: CanvasRenderingContext2D,
  node: CardNode,
  { palette, matches }: Scene,
  zoom: number,
): void {
  if (!node.selected && !matches.has(node.id)) return;
  const { x, y, w, h } = nodeBox(node);
  pen.strokeStyle = node.selected ? palette.picked : palette.match;
  pen.lineWidth = 2.5 / zoom;
  pen.strokeRect(x, y, w, h);
}
