import { type Box, overlap } from '../boxes';
import { fitText } from './farText';
import { isReadable } from './nearCards';
import type { Layer, Pen } from './painter';
import { type Face, fontOf, type Palette } from './palette';
import type { Thing } from './scene';

/** A lower card has room for its name alone. */
const LOW_H = 64;

/** How high the coloured edge of a card is: it is all there is to see where no name can be read. */
const FLAG_H = { low: 10, named: 16, nameless: 46 };

/** Between the edge of a card and its text. */
const SIDE = 9;

/** A stand-in is this much smaller than its card, whose round corners it must not show behind. */
const INSET = 2;

/** Draws a simple stand-in for every card and note that the page doesn't draw itself. */
export function paintFarCards(pen: Pen, layer: Layer, shown: Box, zoom: number): void {
  const { dimmed, matches, palette } = layer.look;
  const { fades } = palette;
  pen.textBaseline = 'middle';
  const papers = layer.things.filter(({ type, box }) => type !== 'region' && overlap(box, shown));
  // What is selected lies on top, as it does on the page.
  for (const thing of papers.sort((a, b) => Number(a.isSelected) - Number(b.isSelected))) {
    // From afar the cards on the page are about to go.
    if (isReadable(zoom) && layer.onPage.has(thing.id)) continue;
    const opacity =
      (dimmed.has(thing.id) ? fades.dimmed : 1) *
      (thing.isHidden ? fades.hidden : 1) *
      (thing.isFaded ? fades.layer : 1);
    pen.globalAlpha = opacity;
    if (thing.type === 'note') paintNote(pen, thing, palette, zoom);
    else paintCard(pen, thing, palette, zoom);
    const mark = thing.isSelected ? palette.picked : matches.has(thing.id) ? palette.match : null;
    if (mark && thing.type === 'card') paintFrame(pen, thing.box, mark, zoom);
  }
  pen.globalAlpha = 1;
}

function paintNote(pen: Pen, { box, text }: Thing, palette: Palette, zoom: number): void {
  pen.fillStyle = palette.note;
  pen.fillRect(box.x, box.y, box.w, box.h);
  pen.fillStyle = palette.ink;
  paintText(pen, text, box, zoom, palette.noteFace);
}

function paintCard(pen: Pen, card: Thing, palette: Palette, zoom: number): void {
  const { x, y, w, h } = card.box;
  pen.fillStyle = card.isResolved ? palette.resolvedCard : palette.paper;
  pen.fillRect(x + INSET, y + INSET, w - 2 * INSET, h - 2 * INSET);

  const edgeH = h < LOW_H ? FLAG_H.low : FLAG_H.named;
  pen.fillStyle = palette.ink;
  const body = { x, y: y + edgeH, w, h: h - edgeH };
  const isNamed = paintText(pen, card.text, body, zoom, palette.nameFace);
  const flagH = isNamed || h < LOW_H ? edgeH : FLAG_H.nameless;
  pen.fillStyle = card.isResolved ? palette.resolvedFlag : card.colour;
  pen.fillRect(x + INSET, y + INSET, w - 2 * INSET, flagH);
}

/** Answers whether there is anything to read. */
function paintText(pen: Pen, text: string, { x, y, w, h }: Box, zoom: number, face: Face): boolean {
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

const MEASURED_SIZE = 20;
const widths = new Map<string, number>();

/** Texts that were measured before their face was loaded are measured again. */
export const forgetTextWidths = (): void => widths.clear();

/** How wide a text is, as a multiple of its size. */
function widthIn(pen: Pen, text: string, face: Face): number {
  const key = `${face.style} ${text}`;
  let width = widths.get(key);
  if (width === undefined) {
    pen.font = fontOf(face, MEASURED_SIZE);
    width = pen.measureText(text).width / MEASURED_SIZE;
    widths.set(key, width);
  }
  return width;
}

/** Around a card that is selected or was looked for. */
function paintFrame(pen: Pen, { x, y, w, h }: Box, colour: string, zoom: number): void {
  pen.strokeStyle = colour;
  pen.lineWidth = 2.5 / zoom;
  pen.strokeRect(x, y, w, h);
}
