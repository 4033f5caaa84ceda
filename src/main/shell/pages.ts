import { EventEmitter } from 'node:events';
import type { EventName, Events } from '@shared/shell/events';
import type { WebSocket } from 'ws';

/** One page of Corvane that is open in some window. */
export interface Page {
  /** Names the page until it is closed or reloaded; requests carry it as `windowId`. */
  id: string;
  /** What it shows: "" is the main window, else "screen/board", "journal" … */
  route: string;
  socket: WebSocket;
}

/** Who hears an event: the page on a route ("" is the main window), one page, or all but one. */
export type Recipient = { route: string } | { page: string } | { except: string };

const MAIN: Recipient = { route: '' };

/** The pages that are connected to the core. Emits "opened" and "closed" with the page. */
export class Pages extends EventEmitter<{ opened: [Page]; closed: [Page] }> {
  readonly #open = new Set<Page>();

  add(page: Page): void {
    this.#open.add(page);
    this.emit('opened', page);
    page.socket.on('close', () => {
      this.#open.delete(page);
      this.emit('closed', page);
    });
  }

  routes(): string[] {
    return [...new Set([...this.#open].map(({ route }) => route))];
  }

  send<Name extends EventName>(event: Name, value: Events[Name], to: Recipient = MAIN): void {
    const message = JSON.stringify({ event: `cv:${event}`, value });
    for (const page of this.#open) if (hears(page, to)) page.socket.send(message);
  }
}

function hears(page: Page, to: Recipient): boolean {
  if ('route' in to) return page.route === to.route;
  return 'page' in to ? page.id === to.page : page.id !== to.except;
}
