import { readRoute, windowLook } from '@shared/shell/windowKinds';
import type { WindowPlace } from '@shared/shell/windowPlace';
import type { Page, Pages } from './pages';
import type { ProfileStore } from './profile';
import type { Shell } from './shell';

/** How long a page has to store what is typed in it and go. */
const GOING_MS = 10_000;

/** The windows on their routes. */
export class Windows {
  constructor(
    private readonly pages: Pages,
    private readonly shell: Shell,
    private readonly profile: ProfileStore,
  ) {
    const tellPopped = ({ route }: Page) => {
      if (screenOn(route)) pages.send('popped', this.popped());
    };
    pages.on('opened', tellPopped).on('closed', tellPopped);
  }

  /** Opens a window on the route, or brings forward the one that is open on it. */
  show(route: string): Promise<void> {
    return this.shell.show(route);
  }

  async bringForward(route: string): Promise<void> {
    if (this.shell.routes().includes(route)) await this.shell.show(route);
  }

  /** The screens that are open in windows of their own. */
  popped(): string[] {
    return this.pages.routes().flatMap((route) => screenOn(route) ?? []);
  }

  /** Closes the windows that show nothing without a campaign. */
  closePoppedOut(): Promise<void> {
    return this.#close((route) => windowLook(route).needsCampaign === true);
  }

  closeAll(): Promise<void> {
    return this.#close(() => true);
  }

  setZoom(factor: number): Promise<void> {
    return this.shell.setZoom(factor);
  }

  /** The next window of this kind opens where this one stood. */
  remember(windowId: string, place: WindowPlace): void {
    const look = windowLook(this.pages.routeOf(windowId));
    const before = this.profile.windowPlace(look.place);
    // A maximised window goes back to the size that it had before.
    const isKept = place.maximized && before;
    this.profile.setWindowPlace(look.place, isKept ? { ...before, maximized: true } : place);
  }

  pathForFile(windowId: string, id: number): Promise<string> {
    return this.shell.pathForFile(this.pages.routeOf(windowId), id);
  }

  /**
   * Ends when the pages have gone: what was typed in them is stored then. The page of a window that
   * the game master has just closed can still be speaking, so it is waited for too.
   */
  async #close(which: (route: string) => boolean): Promise<void> {
    const gone = this.pages.gone(which, GOING_MS);
    const routes = this.shell.routes().filter(which);
    // One that never opened can't be closed, and must not cut the wait for the others short.
    await Promise.allSettled(routes.map((route) => this.shell.close(route)));
    await gone;
  }
}

function screenOn(route: string): string | undefined {
  const window = readRoute(route);
  return 'screen' in window ? window.screen : undefined;
}
