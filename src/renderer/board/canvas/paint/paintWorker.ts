import { pageFaces } from './pageFaces';
import type { Preparation } from './paint.worker';
import PaintWorker from './paint.worker?worker';
import { fontsOf, readPalette } from './palette';
import { pictureSize } from './parts';
import type { Scene } from './scene';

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

/** Where a board sends its orders and gets its pictures, and what is known there of the scene. */
export interface Painter {
  port: MessagePort;
  known: Partial<Scene>;
}

/**
 * Those whose boards are gone or hidden. They still know their last scene, and the next board, on
 * another screen, most often has the same one: it would take long to send.
 */
const resting: Painter[] = [];

export function openPainter(): Painter {
  const rested = resting.pop();
  if (rested) return rested;
  const { port1: port, port2 } = new MessageChannel();
  worker.postMessage(null, [port2]);
  return { port, known: {} };
}

export function restPainter(painter: Painter): void {
  painter.port.onmessage = null;
  painter.port.postMessage(null);
  resting.push(painter);
}
