import { type Box, overlap } from '../boxes';
import { fitText } from './farText';
import { isReadable } from './nearCards';
import type { Layer, Pen } from './painter';
import { type Face, fontOf, type Palette } from './palette';
import { framed, type Portrait, type Portraits } from './portraits';
import type { Thing } from './scene';

/** A lower card has room for its name alone. */
const LOW_H = 64;

/** How high the coloured edge of a card is: it is all there is to see where no name can be read. */
const FLAG_H = { low: 10, named: 16, nameless: 46 };

/** Between the edge of a card and its text. */
const SIDE = 9;

/** A stand-in is this much smaller than its card, which must not show it behind its corners. */
const INSET = 1;
const CORNER = 7;
/** Smaller ones can't be seen, in pixels of the window. */
const LEAST_CORNER_PX = 1.2;
const LEAST_PORTRAIT_PX = 14;
/** The share of a card's width that its picture takes. */
const PORTRAIT_SHARE = 0.42;
/** How strongly the colours of its storylines lie on a card. */
const TINT = '17%';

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
    else paintCard(pen, thing, layer, zoom);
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

function paintCard(pen: Pen, card: Thing, { look, portraits }: Layer, zoom: number): void {
  const { palette } = look;
  const box = inset(card.box);
  const { x, y, w, h } = box;
  const corner = CORNER * zoom >= LEAST_CORNER_PX ? CORNER : 0;
  pen.fillStyle = card.isResolved ? palette.resolvedCard : paperOf(pen, card.tints, box, palette);
  fillBox(pen, box, corner);

  const isLow = h < LOW_H;
  const edgeH = isLow ? FLAG_H.low : FLAG_H.named;
  const portraitW =
    card.portrait && !isLow && w * PORTRAIT_SHARE * zoom >= LEAST_PORTRAIT_PX
      ? w * PORTRAIT_SHARE
      : 0;
  pen.fillStyle = palette.ink;
  // Beside a picture a name needs no room at its right.
  const textW = portraitW > 0 ? w - portraitW + SIDE - INSET : w;
  const body = { x, y: y + edgeH, w: textW, h: h - edgeH };
  const isNamed = paintText(pen, card.text, body, zoom, palette.nameFace);
  if (portraitW > 0) {
    const box = { x: x + w - portraitW, y: y + edgeH, w: portraitW, h: h - edgeH };
    paintPortrait(pen, card.portrait!, { box, portraits, corner });
  }
  pen.fillStyle = card.isResolved ? palette.resolvedFlag : card.colour;
  const flagH = isNamed || isLow ? edgeH : FLAG_H.nameless;
  fillBox(pen, { x, y, w, h: flagH }, corner && [corner, corner, 0, 0]);
}

/** Thousands of cards are seen at once only without their corners, which take most of the time. */
function fillBox(pen: Pen, { x, y, w, h }: Box, corners: number | number[]): void {
  if (corners === 0) pen.fillRect(x, y, w, h);
  else {
    pen.beginPath();
    pen.roundRect(x, y, w, h, corners);
    pen.fill();
  }
}

const inset = ({ x, y, w, h }: Box): Box => ({
  x: x + INSET,
  y: y + INSET,
  w: w - 2 * INSET,
  h: h - 2 * INSET,
});

/** The colours of its storylines lie across a card in slanting bands, as on the page. */
function paperOf(pen: Pen, tints: string, { x, y, w, h }: Box, { paper }: Palette) {
  const tinted = (colour: string) => `color-mix(in srgb, ${colour} ${TINT}, ${paper})`;
  if (!tints.includes(' ')) return tints ? tinted(tints) : paper;
  const colours = tints.split(' ');
  const reach = (w + h) / 4;
  const [midX, midY] = [x + w / 2, y + h / 2];
  const bands = pen.createLinearGradient(midX - reach, midY - reach, midX + reach, midY + reach);
  for (const [at, colour] of colours.entries()) {
    bands.addColorStop(at / colours.length, tinted(colour));
    bands.addColorStop((at + 1) / colours.length, tinted(colour));
  }
  return bands;
}

interface PortraitPlace {
  box: Box;
  portraits: Portraits;
  corner: number;
}

function paintPortrait(pen: Pen, portrait: Portrait, { box, portraits, corner }: PortraitPlace) {
  const picture = portraits.of(portrait);
  if (!picture) return;
  const part = framed(picture, box, portrait.frame);
  pen.save();
  pen.beginPath();
  pen.roundRect(box.x, box.y, box.w, box.h, [0, 0, corner, 0]);
  pen.clip();
  pen.drawImage(picture, part.x, part.y, part.w, part.h, box.x, box.y, box.w, box.h);
  pen.restore();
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
  pen.beginPath();
  pen.roundRect(x, y, w, h, CORNER);
  pen.stroke();
}
