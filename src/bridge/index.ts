import type { AnswerEnvelope } from '@shared/shell/contract';
import type { EventName, Events } from '@shared/shell/events';
import { Connection } from './connection';

/** What every window sees of the core: `window.corvane`. */
export interface Bridge {
  invoke(channel: string, input?: unknown): Promise<AnswerEnvelope>;
  /** Sets the zoom of this window; 1 is 100 %. */
  setZoom(factor: number): void;
  /** Where a dropped or chosen file lies on this computer. */
  pathForFile(file: File): Promise<string>;
  /** Starts dragging a campaign file out to another program. */
  dragOut(address: string): void;
  onImportProgress: Subscribe<'import-progress'>;
  onOpenSheet: Subscribe<'open-sheet'>;
  onPopped: Subscribe<'popped'>;
  onUpdateReady: Subscribe<'update-ready'>;
  onScanPdf: Subscribe<'scan-pdf'>;
  onChanged: Subscribe<'changed'>;
}

/** Answers the function that ends the subscription. */
export type Subscribe<Name extends EventName> = (
  callback: (value: Events[Name]) => void,
) => () => void;

declare global {
  interface Window {
    readonly corvane: Bridge;
  }
}

const core = new Connection();
const subscribe =
  <Name extends EventName>(name: Name): Subscribe<Name> =>
  (callback) =>
    core.on(name, callback);

const bridge: Bridge = {
  invoke: (channel, input) => core.ask(channel, input),
  setZoom: (factor) => void core.ask('window:zoom', { factor }),
  pathForFile: () => Promise.reject(new Error('This window cannot read where files lie')),
  dragOut: () => {},
  onImportProgress: subscribe('import-progress'),
  onOpenSheet: subscribe('open-sheet'),
  onPopped: subscribe('popped'),
  onUpdateReady: subscribe('update-ready'),
  onScanPdf: subscribe('scan-pdf'),
  onChanged: subscribe('changed'),
};
Object.defineProperty(window, 'corvane', { value: Object.freeze(bridge) });
