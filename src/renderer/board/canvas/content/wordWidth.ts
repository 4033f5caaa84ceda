/** The faces of a card's texts, as its styles set them. */
const FACES = {
  name: '700 15px "Alegreya"',
  sub: '400 12px "Alegreya Sans"',
  meta: '400 11px "Alegreya Sans"',
};
export type Face = keyof typeof FACES;

const pen =
  typeof document === 'undefined' ? null : document.createElement('canvas').getContext('2d');
const widths: Record<Face, Map<string, number>> = {
  name: new Map(),
  sub: new Map(),
  meta: new Map(),
};

/** How wide a word is on a card. Words return, so each is measured once. */
export function wordWidth(word: string, face: Face): number {
  let width = widths[face].get(word);
  if (width === undefined) {
    if (pen) pen.font = FACES[face];
    width = pen?.measureText(word).width ?? word.length * 6;
    widths[face].set(word, width);
  }
  return width;
}

/** Words that were measured before their face was loaded are measured again. */
export function forgetWidths(): void {
  for (const known of Object.values(widths)) known.clear();
}
