/** Counts the requests of this page, to know when it has nothing left to ask. */

/** Some requests wait for a person. On a busy computer the others can take long, too. */
const WAIT_AT_MOST_MS = 3000;

/** The requests that have no answer yet. */
const waiting = new Map<number, string>();
const known = new WeakSet<WebSocket>();
/** What once took so long that nobody waits for it again. */
const forPeople = new Set<string>();

/** Where this page is to open next, once that is said. */
let nextPlace: string | undefined;

/** The requests that failed, until somebody empties the list. */
export const requests = { refused: [] as string[] };

export function watchRequests(): void {
  const { send } = WebSocket.prototype;
  WebSocket.prototype.send = function (message) {
    if (!known.has(this)) this.addEventListener('message', ({ data }) => take(data));
    known.add(this);
    // What carries a file is no text, and nobody waits for it here.
    const { id, channel, value } = typeof message === 'string' ? JSON.parse(message) : {};
    const isPlace = channel === 'cv:window:isAt';
    if (isPlace && nextPlace && JSON.stringify(value) !== nextPlace) return;
    if (id !== undefined && !forPeople.has(channel)) waiting.set(id, channel);
    send.call(this, message);
  };
}

/** Tells the core where this page opens next. Where it says that it is until then counts no more. */
export async function leaveFor(place: object): Promise<void> {
  nextPlace = JSON.stringify(place);
  await window.corvane.invoke('window:isAt', place);
}

function take(data: unknown): void {
  if (typeof data !== 'string') return;
  const { id } = JSON.parse(data);
  if (data.includes('"ok":false')) requests.refused.push(waiting.get(id) ?? '');
  waiting.delete(id);
}

export const pause = (ms: number) => new Promise((done) => setTimeout(done, ms));

/** Ends when the page has nothing left to ask and to draw. */
export async function settle(): Promise<void> {
  const end = performance.now() + WAIT_AT_MOST_MS;
  for (let quiet = 0; quiet < 3 && performance.now() < end; ) {
    await pause(8);
    quiet = waiting.size === 0 ? quiet + 1 : 0;
  }
  if (performance.now() < end) return;
  for (const channel of waiting.values()) forPeople.add(channel);
  waiting.clear();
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
