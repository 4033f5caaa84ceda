/** Paper that the program prints on: its width in CSS pixels, and its sides in inches. */
export const PAPER = {
  A4: { pageWidth: 794, widthIn: 210 / 25.4, heightIn: 297 / 25.4 },
  Letter: { pageWidth: 816, widthIn: 8.5, heightIn: 11 },
} as const;
export type PaperSize = keyof typeof PAPER;
