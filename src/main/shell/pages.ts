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

/** Who hears an event: the main window, one page, or every page except one. */
export type Recipient = 'main' | { page: string } | { except: string };

/** The pages that are connected to the core. */
export class Pages {
  readonly #open = new Set<Page>();

  add(page: Page): void {
    this.#open.add(page);
    page.socket.on('close', () => this.#open.delete(page));
  }

  send<Name extends EventName>(event: Name, value: Events[Name], to: Recipient = 'main'): void {
    const message = JSON.stringify({ event: `cv:${event}`, value });
    for (const page of this.#open) if (hears(page, to)) page.socket.send(message);
  }
}

function hears(page: Page, to: Recipient): boolean {
  if (to === 'main') return page.route === '';
  return 'page' in to ? page.id === to.page : page.id !== to.except;
}
