import type { JobView } from '@shared/jobs/job';
import type { WindowWhereabouts } from './placeRequests';
import type { Asked } from './questions';

/** What the core tells the windows, by event name. */
export interface Events {
  /** Something in the campaign changed in another window: reload what is shown. */
  changed: null;
  /** The jobs that run, and those whose result waits. */
  jobs: JobView[];
  /** A sentence to show for a moment. */
  say: string;
  /** The card whose sheet the main window shows next. */
  'open-sheet': string;
  /** The screen that the main window shows next, and what it points at there. */
  show: WindowWhereabouts;
  /** The screens that are open in windows of their own. */
  popped: string[];
  /** The notices of events were read in another window, when the clock stood at that minute. */
  'notices-read': number;
  /** The version that was downloaded and waits to be installed. */
  'update-ready': string;
  /** A scanned PDF waits for the text recognition of the main window. */
  'scan-pdf': { id: string; name: string };
  /** The core failed outside any request: why. */
  'went-wrong': string;
  /** The window is about to go: what is typed in it has to be stored now. */
  closing: null;
  /** The window's own connection says it: the core has ended, or runs anew under another address; null once it is back. */
  lost: 'ended' | 'restarted' | null;
  /** The core asks this window something; "window:answer" brings the answer back. */
  ask: Asked;
}

export type EventName = keyof Events;
