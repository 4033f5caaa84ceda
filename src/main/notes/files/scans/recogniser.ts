/// <reference path="./tesseract-wasm.d.ts" />
import { readFile } from 'node:fs/promises';
import { createRequire } from 'node:module';
import { dirname, join } from 'node:path';
import { promisify } from 'node:util';
import { gunzip } from 'node:zlib';
import type { ImageData } from '@napi-rs/canvas';

export interface Recogniser {
  /** What stands in a picture, as hOCR: every word with its place, in lines, paragraphs and columns. */
  read(picture: ImageData): string;
  /** What stands in the picture of a single line. */
  readLine(picture: ImageData): string;
  close(): void;
}

/** Of a whole page, the recogniser finds the columns itself. */
const PAGE = '3';
const LINE = '7';

/**
 * Reads English print. It's installed with the program and asks no network; it computes in this thread, and
 * takes some 200 MB until it is closed.
 */
export async function openRecogniser(): Promise<Recogniser> {
  const { createOCREngine, supportsFastBuild } = await import('tesseract-wasm');
  const { resolve } = createRequire(import.meta.url);
  const build = supportsFastBuild() ? 'tesseract-core.wasm' : 'tesseract-core-fallback.wasm';
  const engine = await createOCREngine({
    wasmBinary: await readFile(join(dirname(resolve('tesseract-wasm')), build)),
  });
  const english = join(dirname(resolve('@tesseract.js-data/eng')), '4.0.0_best_int');
  const packed = await readFile(join(english, 'eng.traineddata.gz'));
  engine.loadModel(await promisify(gunzip)(packed));
  engine.setVariable('user_defined_dpi', '200'); // or it guesses, and says so
  const readAs = (layout: string, picture: ImageData): string => {
    engine.setVariable('tessedit_pageseg_mode', layout);
    engine.loadImage(picture);
    try {
      return engine.getHOCR();
    } finally {
      engine.clearImage();
    }
  };
  return {
    read: (picture) => readAs(PAGE, picture),
    readLine: (picture) => readAs(LINE, picture),
    close: () => engine.destroy(),
  };
}
