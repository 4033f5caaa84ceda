import { stat } from 'node:fs/promises';
import type { Sharp } from 'sharp';

/** So many pixels fit into memory, whatever they come from. */
const FEW = 50_000_000;
/** No picture of anything has more of them to each byte of its file. */
const MOST_TO_A_BYTE = 20;

/** A small file that says it's a huge picture, and would fill the memory of whoever opens it. */
export class SwollenPicture extends Error {
  constructor(pixels: number, bytes: number) {
    const has = `${Math.round(pixels / 1e6)} million pixels in a file of ${(bytes / 1e6).toFixed(1)} MB`;
    super(`This picture has ${has}, and would fill the memory. Save a smaller one.`);
  }
}

/** A picture to work with. World maps can have more pixels than a web page would dare to ask for. */
export async function openPicture(source: string | Uint8Array): Promise<Sharp> {
  const { default: sharp } = await import('sharp');
  const picture = sharp(source, { limitInputPixels: false });
  const { width, height, format, isProgressive } = await picture.metadata();
  // Of any other kind only a strip is read at a time.
  const isReadWhole = format === 'gif' || isProgressive;
  const bytes = typeof source === 'string' ? (await stat(source)).size : source.length;
  if (isReadWhole && width * height > FEW + MOST_TO_A_BYTE * bytes) {
    throw new SwollenPicture(width * height, bytes);
  }
  return picture;
}
