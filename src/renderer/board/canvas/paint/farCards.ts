import { type Box, overlap } from '../boxes';
import { type BoardNode, type CardNode, type NoteNode, nodeBox } from '../nodes/boardNodes';
import type { Scene } from './painter';

/** Below this zoom not even a name can be read. */
const NAMED_ZOOM = 0.25;

/** A lower card has room for its name alone. */
const LOW_H = 64;

/** A stand-in is this much smaller than its card, whose round corners it must not show behind. */
const INSET = 2;

/** Draws a simple stand-in for every card and note that the page doesn't draw itself. */
export function paintFarCards(
  pen: CanvasRenderingContext2D,
  scene: Scene,
  shown: Box,
  zoom: number,
): void {
  pen.font = scene.palette.nameFont;
  pen.textBaseline = 'middle';
  for (const node of scene.nodes) {
    if (node.type !== 'card' && node.type !== 'note') continue;
    if (!overlap(nodeBox(node), shown)) continue;
    const isOnPage = scene.isOnPage(node.id);
    const isDimmed = scene.dimmed.has(node.id);
    // A card keeps its stand-in below it, for a view that comes back before the page is ready.
    if (isOnPage && (isDimmed || !isOpaque(node))) continue;
    pen.globalAlpha = isDimmed ? scene.palette.faded : 1;
    if (node.type === 'note') paintNote(pen, node, scene);
    else paintCard(pen, node, scene, zoom);
    if (node.type === 'card' && !isOnPage) paintMark(pen, node, scene, zoom);
  }
  pen.globalAlpha = 1;
}

function isOpaque(node: BoardNode): boolean {
  return node.type === 'card' && !node.data.entity.hidden && !node.className?.includes('is-faded');
}

function paintNote(pen: CanvasRenderingContext2D, node: NoteNode, { palette }: Scene): void {
  const { x, y, w, h } = nodeBox(node);
  pen.fillStyle = palette.note;
  pen.fillRect(x, y, w, h);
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
  const isNamed = zoom >= NAMED_ZOOM;
  const isLow = h < LOW_H;
  const flagH = isLow ? 10 : isNamed ? 24 : 46;
  pen.fillStyle = isResolved ? palette.resolvedCard : palette.paper;
  pen.fillRect(x + INSET, y + INSET, w - 2 * INSET, h - 2 * INSET);
  pen.fillStyle = isResolved ? palette.resolvedFlag : colour;
  pen.fillRect(x + INSET, y + INSET, w - 2 * INSET, flagH);
  if (!isNamed) return;
  pen.fillStyle = palette.ink;
  const lines = h < TWO_LINES_H ? [entity.name] : nameLines(entity.name, w - 2 * SIDE);
  const top = y + flagH + (isLow ? (h - flagH) / 2 : LINE_H - 4);
  for (const [at, line] of lines.entries()) {
    pen.fillText(line, x + SIDE, top + at * LINE_H, w - 2 * SIDE);
  }
}

const SIDE = 10;
const LINE_H = 27;
const TWO_LINES_H = 84;
/** The mean width of a letter of the name's face. */
const LETTER_W = 12;

/** A long name is divided near its middle. */
function nameLines(name: string, width: number): string[] {
  if (name.length * LETTER_W <= width) return [name];
  const before = name.lastIndexOf(' ', name.length / 2);
  const after = name.indexOf(' ', name.length / 2);
  const cut = after > 0 && after - name.length / 2 < name.length / 2 - before ? after : before;
  return cut > 0 ? [name.slice(0, cut), name.slice(cut + 1)] : [name];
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
