import { EventEmitter } from 'node:events';
import { setTimeout as wait } from 'node:timers/promises';
import type { EventName, Events } from '@shared/shell/events';
import type { WebSocket } from 'ws';
import { SentAnswers } from './sentAnswers';

/**
 * What a page said as it went can come a little after its end. It is waited for in steps, with a look at
 * what has come after each: while the core is busy with something else it hears nothing.
 */
const LAST_WORDS = { steps: 10, stepMs: 30 };

/** One page of Corvane that is open in some window. */
export class Page {
  /** Requests of this page that are not answered yet. */
  readonly #running = new Set<Promise<unknown>>();
  readonly sent = new SentAnswers();
  /** The last request that came by the socket, and those that came in another way. */
  #lastHeard = 0;
  readonly #heardBeside = new Set<number>();
  /** Ends when the page is closed and all that it asked for is done. */
  readonly gone: Promise<void>;

  constructor(
    /** Names the page until it is closed or reloaded; requests carry it as `windowId`. */
    readonly id: string,
    /** What it shows: "" is the main window, else "screen/board", "journal" … */
    readonly route: string,
    readonly socket: WebSocket,
  ) {
    this.gone = new Promise((resolve) => {
      socket.on('close', async () => {
        for (let step = 0; step < LAST_WORDS.steps; step++) await wait(LAST_WORDS.stepMs);
        await Promise.allSettled(this.#running);
        resolve();
      });
    });
  }

  /** Whether a request is new: what a page says as it goes comes in two ways. */
  hears(id: number, isBySocket: boolean): boolean {
    if (isBySocket) {
      this.#lastHeard = id;
      return !this.#heardBeside.has(id);
    }
    if (id <= this.#lastHeard || this.#heardBeside.has(id)) return false;
    this.#heardBeside.add(id);
    return true;
  }

  run<T>(request: Promise<T>): Promise<T> {
    this.#running.add(request);
    return request.finally(() => this.#running.delete(request));
  }
}

/** Who hears an event: the page on a route ("" is the main window), one page, or all but one. */
export type Recipient = { route: string } | { page: string } | { except: string };

const MAIN: Recipient = { route: '' };

/** The pages that are connected to the core. Emits "opened" and "closed" with the page. */
export class Pages extends EventEmitter<{ opened: [Page]; closed: [Page] }> {
  readonly #open = new Set<Page>();
  /** Closed, but what they asked for last is still being done. */
  readonly #leaving = new Set<Page>();

  add(page: Page): void {
    this.#open.add(page);
    this.emit('opened', page);
    page.socket.on('close', () => {
      this.#open.delete(page);
      this.#leaving.add(page);
      void page.gone.then(() => this.#leaving.delete(page));
      this.emit('closed', page);
    });
  }

  /** Also one that has just gone. */
  byId(pageId: string | null): Page | undefined {
    return [...this.#open, ...this.#leaving].find(({ id }) => id === pageId);
  }

  /** One that is just closing can still be speaking: the answer waits for what it says. */
  async isGone(pageId: string): Promise<boolean> {
    const page = this.byId(pageId);
    if (page && this.#leaving.has(page)) await page.gone;
    return !page || !this.#open.has(page);
  }

  routes(): string[] {
    return [...new Set([...this.#open].map(({ route }) => route))];
  }

  routeOf(pageId: string): string {
    return this.byId(pageId)?.route ?? '';
  }

  send<Name extends EventName>(event: Name, value: Events[Name], to: Recipient = MAIN): void {
    const message = JSON.stringify({ event: `cv:${event}`, value });
    for (const page of this.#open) if (hears(page, to)) page.socket.send(message);
  }

  /** Ends when the pages on these routes have gone, or after that time. */
  async gone(which: (route: string) => boolean, withinMs: number): Promise<void> {
    const going = [...this.#open, ...this.#leaving].filter(({ route }) => which(route));
    const timer = new AbortController();
    await Promise.race([
      Promise.all(going.map((page) => page.gone)),
      wait(withinMs, undefined, { signal: timer.signal }).catch(() => {}),
    ]);
    timer.abort();
  }
}

function hears(page: Page, to: Recipient): boolean {
  if ('route' in to) return page.route === to.route;
  return 'page' in to ? page.id === to.page : page.id !== to.except;
}
