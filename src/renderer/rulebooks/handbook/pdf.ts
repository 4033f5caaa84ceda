import type { PDFDocumentLoadingTask, PDFDocumentProxy, RenderTask } from 'pdfjs-dist';
import workerUrl from 'pdfjs-dist/legacy/build/pdf.worker.min.mjs?url';

type PdfLib = typeof import('pdfjs-dist');

let library: Promise<PdfLib> | undefined;

/** The reader of PDFs, loaded with the first one. */
function pdfLib(): Promise<PdfLib> {
  library ??= import('pdfjs-dist/legacy/build/pdf.mjs').then(
    (loaded) => {
      loaded.GlobalWorkerOptions.workerSrc = workerUrl;
      return loaded as PdfLib;
    },
    (failure) => {
      library = undefined;
      throw failure;
    },
  );
  return library;
}

/** Each may take as much memory as its file has bytes. */
const MOST_OPEN = 3;
/** By their addresses; the one that was asked for last stands last. */
const open = new Map<string, Promise<PDFDocumentLoadingTask>>();

/** The PDF at an address of this program. Only what is shown of it is fetched. */
export async function pdfAt(address: string): Promise<PDFDocumentProxy> {
  const loading = open.get(address) ?? load(address);
  open.delete(address);
  open.set(address, loading);
  for (const [old, other] of [...open].slice(0, -MOST_OPEN)) {
    open.delete(old);
    other.then((task) => task.destroy()).catch(() => {});
  }
  try {
    return await (await loading).promise;
  } catch (failure) {
    if (open.get(address) === loading) open.delete(address);
    throw failure;
  }
}

/**
 * What is fetched at least. What lies side by side comes in one piece; but to find one page, the reader looks
 * into each that is listed beside it, and between these may lie large pictures.
 */
const PIECE_BYTES = 16 * 1024;

async function load(address: string): Promise<PDFDocumentLoadingTask> {
  const { getDocument, VerbosityLevel } = await pdfLib();
  const part = (folder: string) => new URL(`pdf-parts/${folder}/`, location.href).href;
  return getDocument({
    url: new URL(address, location.href).href,
    disableAutoFetch: true,
    disableStream: true,
    rangeChunkSize: PIECE_BYTES,
    cMapUrl: part('cmaps'),
    standardFontDataUrl: part('standard_fonts'),
    wasmUrl: part('wasm'),
    iccUrl: part('iccs'),
    verbosity: VerbosityLevel.ERRORS,
  });
}

/** What is drawn for a canvas now: only the last thing asked for gets there. */
const drawings = new WeakMap<HTMLCanvasElement, { task?: RenderTask }>();

/**
 * Draws a page so many pixels wide, in place of what the canvas shows. Until the page is ready that stays.
 * Answers whether it got there: not, when another one was asked for meanwhile.
 */
export async function drawPage(
  pdf: PDFDocumentProxy,
  number: number,
  canvas: HTMLCanvasElement,
  width: number,
): Promise<boolean> {
  drawings.get(canvas)?.task?.cancel();
  const drawing: { task?: RenderTask } = {};
  drawings.set(canvas, drawing);
  const isWanted = () => drawings.get(canvas) === drawing;

  const page = await pdf.getPage(number);
  if (!isWanted()) return false;
  const scale = (width * devicePixelRatio) / page.getViewport({ scale: 1 }).width;
  const viewport = page.getViewport({ scale });
  const drawn = document.createElement('canvas');
  drawn.width = Math.floor(viewport.width);
  drawn.height = Math.floor(viewport.height);
  drawing.task = page.render({ canvas: drawn, viewport });
  try {
    await drawing.task.promise;
  } catch (failure) {
    if (!isWanted()) return false;
    throw failure;
  }
  if (!isWanted()) return false;
  canvas.width = drawn.width;
  canvas.height = drawn.height;
  canvas.getContext('2d')!.drawImage(drawn, 0, 0);
  drawn.width = 0; // gives its memory back at once
  page.cleanup();
  return true;
}

/** Ends the sentence "This PDF could not be shown: …". */
export function whyNotShown(failure: unknown): string {
  const { name, message, status } = failure as Error & { status?: number };
  if (name === 'PasswordException') return 'it is locked with a password.';
  if (name === 'InvalidPDFException') return 'the file is damaged.';
  if (status === 404) return 'its file is not in the campaign folder any more.';
  if (name === 'UnknownErrorException' || message === 'Invalid page request.') {
    return 'the page is missing from the file, or comes after one that is.';
  }
  return message;
}
