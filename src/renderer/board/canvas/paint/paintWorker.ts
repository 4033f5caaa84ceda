import { pageFaces } from './pageFaces';
import type { Preparation } from './paint.worker';
import PaintWorker from './paint.worker?worker';
import { fontsOf, readPalette } from './palette';
import { pictureSize } from './parts';

// The page loads this file while it rests, so the painter is ready when a board is first opened.
const worker = new PaintWorker();
// A failure there is one of the page, and is written down like those.
worker.onerror = ({ message }) => reportError(new Error(message));
const { width, height } = pictureSize();
worker.postMessage({
  faces: pageFaces(),
  fonts: fontsOf(readPalette(document.documentElement)),
  width: Math.round(width * devicePixelRatio),
  height: Math.round(height * devicePixelRatio),
} satisfies Preparation);

/** Where a board sends its orders and gets its pictures. A last `null` ends it. */
export function openPainter(): MessagePort {
  const { port1, port2 } = new MessageChannel();
  worker.postMessage(null, [port2]);
  return port1;
}
