/** The colours and faces of the canvas, read from the styles. */
export interface Palette {
  string: string;
  clue: string;
  resolved: string;
  casing: string;
  paper: string;
  ink: string;
  picked: string;
  match: string;
  note: string;
  resolvedCard: string;
  resolvedFlag: string;
  /** How much of a card is left when it stands back, is hidden, or lies in the other layer. */
  fades: { dimmed: number; hidden: number; layer: number };
  labelFont: string;
  nameFace: Face;
  noteFace: Face;
}

/** A typeface without its size. */
export interface Face {
  style: string;
  family: string;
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
    picked: value('--string-picked'),
    match: value('--match'),
    note: value('--note'),
    resolvedCard: value('--card-resolved'),
    resolvedFlag: value('--type-resolved'),
    fades: {
      dimmed: Number(value('--fade-dimmed')),
      hidden: Number(value('--fade-hidden')),
      layer: Number(value('--fade-layer')),
    },
    labelFont: `700 10.5px ${value('--t-ui')}`,
    nameFace: { style: '700', family: value('--t-read') },
    noteFace: { style: 'italic 500', family: value('--t-read') },
  };
}

/** The fonts of most texts that are painted. */
export const fontsOf = ({ labelFont, nameFace, noteFace }: Palette): string[] => [
  labelFont,
  fontOf(nameFace, 20),
  fontOf(noteFace, 20),
];

export const fontOf = ({ style, family }: Face, size: number): string =>
  `${style} ${size}px ${family}`;
