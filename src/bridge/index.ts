import type { AnswerEnvelope } from '@shared/basics/contract';
import type { EventName, Events } from '@shared/shell/events';
import { type Account, SITE_PAGE } from '@shared/shell/site';
import { readRoute, windowLook } from '@shared/shell/windowKinds';
import { anyBrowser } from './anyBrowser';
import { appWindow } from './appWindow';
import { Connection } from './connection';
import { reportFailures } from './failures';
import { keepPreferences } from './preferences';
import { Site } from './site/site';

/** What every window sees of the core: `window.corvane`. */
export interface Bridge {
  /** `files` are those that were uploaded to a web site for this request. */
  invoke(channel: string, input?: unknown, files?: string[]): Promise<AnswerEnvelope>;
  /** Sets the zoom of the windows; 1 is 100 %. Missing where the browser is not ours to steer. */
  setZoom?(factor: number): void;
  /** Where a dropped or chosen file lies on this computer. */
  pathForFile(file: File): Promise<string>;
  /** Only on a page whose core is run by a web site. */
  web?: {
    /** Asks the site itself: reads without a body, sends with one, uploads a file. */
    request(path: string, body?: object): Promise<unknown>;
    /** Takes in who is signed in, and sends what that account could not send before. */
    enter(account: Account): Promise<void>;
  };
  onJobs: Subscribe<'jobs'>;
  onSay: Subscribe<'say'>;
  onOpenSheet: Subscribe<'open-sheet'>;
  onShow: Subscribe<'show'>;
  onPopped: Subscribe<'popped'>;
  onNoticesRead: Subscribe<'notices-read'>;
  onUpdateReady: Subscribe<'update-ready'>;
  onScanPdf: Subscribe<'scan-pdf'>;
  onChanged: Subscribe<'changed'>;
  onWentWrong: Subscribe<'went-wrong'>;
  onLost: Subscribe<'lost'>;
  /** The core asks this window something; "window:answer" takes the answer back. */
  onAsk: Subscribe<'ask'>;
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

document.title = windowLook(location.hash.slice(1)).title;

const core = location.pathname === SITE_PAGE ? new Site() : new Connection();
if (core instanceof Connection) {
  // Before all others that speak then.
  addEventListener('pagehide', () => core.speakLast(), { capture: true });
  document.documentElement.dataset.window = readRoute(location.hash.slice(1)).kind;
}
/** The pages of a site are on several devices: none waits for the others, and none updates the site. */
const NOT_ON_SITES: EventName[] = ['popped', 'update-ready', 'scan-pdf', 'lost'];
const subscribe =
  <Name extends EventName>(name: Name): Subscribe<Name> =>
  (callback) =>
    core instanceof Site && NOT_ON_SITES.includes(name) ? () => {} : core.on(name, callback);

const bridge: Bridge = {
  ...membersFor(core),
  onJobs: subscribe('jobs'),
  onSay: subscribe('say'),
  onOpenSheet: subscribe('open-sheet'),
  onShow: subscribe('show'),
  onPopped: subscribe('popped'),
  onNoticesRead: subscribe('notices-read'),
  onUpdateReady: subscribe('update-ready'),
  onScanPdf: subscribe('scan-pdf'),
  onChanged: subscribe('changed'),
  onWentWrong: subscribe('went-wrong'),
  onLost: subscribe('lost'),
  onAsk: subscribe('ask'),
};
Object.defineProperty(window, 'corvane', { value: Object.freeze(bridge) });
reportFailures(core);
if (core instanceof Connection) keepPreferences(core);

function membersFor(core: Site | Connection) {
  if (core instanceof Site) return core.members();
  return location.hostname === 'localhost' ? anyBrowser(core) : appWindow(core);
}
