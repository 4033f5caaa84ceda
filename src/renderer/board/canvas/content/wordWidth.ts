/** The faces of a card's texts, as its styles set them. */
const FACES = {
  name: '700 15px "Alegreya"',
  sub: '400 12px "Alegreya Sans"',
  meta: '400 11px "Alegreya Sans"',
};
export type Face = keyof typeof FACES;

/** The letters of one face. Thousands of words are made of few letters, so each is measured once. */
class Letters {
  private readonly widths = new Map<string, number>();
  private readonly pen: CanvasRenderingContext2D | null;

  constructor(font: string) {
    const hasPage = typeof document !== 'undefined';
    this.pen = hasPage ? document.createElement('canvas').getContext('2d') : null;
    if (this.pen) this.pen.font = font;
  }

  width(letter: string): number {
    let width = this.widths.get(letter);
    if (width === undefined) {
      width = this.pen?.measureText(letter).width ?? 6;
      this.widths.set(letter, width);
    }
    return width;
  }

  isAsIn(other: Letters): boolean {
    return [...this.widths].every(([letter, width]) => other.width(letter) === width);
  }
}

const measureFaces = (): Record<Face, Letters> => ({
  name: new Letters(FACES.name),
  sub: new Letters(FACES.sub),
  meta: new Letters(FACES.meta),
});

let letters = measureFaces();

/** How wide a word is on a card. */
export function wordWidth(word: string, face: Face): number {
  let width = 0;
  for (const letter of word) width += letters[face].width(letter);
  return width;
}

/** Measures anew when further faces have come. Answers whether any letter is wider or narrower now. */
export function measureAgain(): boolean {
  const before = letters;
  letters = measureFaces();
  return !(['name', 'sub', 'meta'] as const).every((face) => before[face].isAsIn(letters[face]));
}
