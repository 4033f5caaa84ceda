import { type Answering, type Telling, unpack } from '../../../src/bridge/wire';

/** Counts the requests of this page, to know when it has nothing left to ask. */

/** On a busy computer an answer can take long. */
const WAIT_AT_MOST_MS = 30_000;
/** What has no answer so long after the core has asked a person something waits for that person. */
const ASKED_MS = 1000;
/** Nothing that a press leads to waits so long. */
const REST_MS = 300;

/** The requests that have no answer yet. */
const waiting = new Map<number, string>();
const known = new WeakSet<WebSocket>();
let askedAt = Number.POSITIVE_INFINITY;
/** What once waited for a person: nobody waits for it again. */
const forPeople = new Set<string>();

/** What is stored once a hand rests, a drawing for instance, belongs to nothing that is done by then. */
const stored = { isResting: false, ids: new Set<number>() };

/** Where this page is to open next, once that is said. */
let nextPlace: string | undefined;

/** The requests that failed, until somebody empties the list. */
export const requests = { refused: [] as string[] };

export function watchRequests(): void {
  watchRests();
  const { send } = WebSocket.prototype;
  WebSocket.prototype.send = function (message) {
    if (!known.has(this)) this.addEventListener('message', ({ data }) => take(data));
    known.add(this);
    // What carries a file is no text, and nobody waits for it here.
    const { id, channel, value } = typeof message === 'string' ? JSON.parse(message) : {};
    const isPlace = channel === 'cv:window:isAt';
    if (isPlace && nextPlace && JSON.stringify(value) !== nextPlace) return;
    if (id !== undefined && !forPeople.has(channel)) waiting.set(id, channel);
    if (stored.isResting) stored.ids.add(id);
    send.call(this, message);
  };
}

function watchRests(): void {
  const start = window.setTimeout as (work: (...rest: unknown[]) => void, ms?: number) => number;
  const startWatched = (work: () => void, ms = 0, ...rest: unknown[]) =>
    start(() => {
      stored.isResting = ms >= REST_MS;
      work.apply(null, rest as []);
      start(() => {
        stored.isResting = false;
      });
    }, ms);
  window.setTimeout = startWatched as typeof window.setTimeout;
}

/** Tells the core where this page opens next. Where it says that it is until then counts no more. */
export async function leaveFor(place: object): Promise<void> {
  nextPlace = JSON.stringify(place);
  await window.corvane.invoke('window:isAt', place);
}

function take(data: string | ArrayBuffer): void {
  const told = unpack(typeof data === 'string' ? data : new Uint8Array(data)) as
    | Answering
    | Telling;
  if ('event' in told) {
    if (told.event === 'cv:ask') askedAt = performance.now();
    return;
  }
  if (!told.ok && !stored.ids.has(told.id)) requests.refused.push(waiting.get(told.id) ?? '');
  waiting.delete(told.id);
}

export const pause = (ms: number) => new Promise((done) => setTimeout(done, ms));

/** Ends when the page has nothing left to ask and to draw. */
export async function settle(): Promise<void> {
  const end = performance.now() + WAIT_AT_MOST_MS;
  const isLate = () => performance.now() > Math.min(end, askedAt + ASKED_MS);
  for (let quiet = 0; quiet < 3 && !isLate(); ) {
    // What a drawn answer asks next comes with its frame, which takes long on a busy computer.
    await (quiet === 1 ? new Promise(requestAnimationFrame) : pause(8));
    quiet = waiting.size === 0 ? quiet + 1 : 0;
  }
  for (const channel of waiting.values()) forPeople.add(channel);
  waiting.clear();
  askedAt = Number.POSITIVE_INFINITY;
}

/** Ends when a page that was just opened is complete: parts of it can come with code of their own. */
export async function arrive(): Promise<void> {
  const all = document.getElementsByTagName('*');
  for (let before = -1; before !== all.length; ) {
    before = all.length;
    await pause(100);
    await settle();
  }
}
