import { say } from '@renderer/store/useWindow';
import type { Position } from '@shared/basics/schemas';
import type { DragEvent } from 'react';
import type { CanvasStore } from '../canvas/useCanvas';
import { newPicture } from './adding';

/** How far each of several pictures lies from the one before, across and down. */
const STEP = 40;

const holdsFiles = ({ dataTransfer }: DragEvent): boolean => dataTransfer.types.includes('Files');

/** Lets picture files be dropped on a canvas: they go behind the cards, each its own undo step. */
export const takesPictures = (canvas: CanvasStore) => ({
  onDragOver(event: DragEvent) {
    if (!holdsFiles(event)) return;
    event.preventDefault();
    event.dataTransfer.dropEffect = 'copy';
  },
  onDrop(event: DragEvent) {
    const files = [...event.dataTransfer.files].filter(({ type }) => type.startsWith('image/'));
    if (files.length === 0) return;
    event.preventDefault();
    void addInTurn(canvas, files, canvas.getState().boardPoint(event));
  },
});

/** One after the other, so that they lie in the order in which they were dropped. */
async function addInTurn(canvas: CanvasStore, files: File[], { x, y }: Position): Promise<void> {
  for (const [at, file] of files.entries()) {
    const spot = { x: Math.round(x + at * STEP), y: Math.round(y + at * STEP) };
    try {
      await newPicture(canvas, { file: await window.corvane.pathForFile(file) }, spot);
    } catch (failure) {
      say((failure as Error).message, true);
    }
  }
}
