import { openSecretAddress } from '@main/basics/openPath';
import type { Access } from './access';
import type { Pages } from './pages';
import type { Shell } from './shell';

/**
 * Corvane in whatever browser the game master has, on this computer or at the other end of an ssh
 * connection. The main window is the page at an address that is printed; that page opens the
 * further ones itself, as `src/bridge/anyBrowser.ts` says.
 */
export class AnyBrowser implements Shell {
  constructor(
    private readonly access: Access,
    private readonly pages: Pages,
    private readonly hasDisplay: boolean,
    private readonly userData: string,
  ) {}

  get base(): string {
    return this.access.browserBase;
  }

  routes(): string[] {
    return this.pages.routes();
  }

  /** A page cannot be brought forward from here; only a missing main one is opened. */
  async show(route: string): Promise<void> {
    const isOpen = this.pages.routes().includes(route);
    if (route !== '' || isOpen || !this.hasDisplay) return;
    await openSecretAddress(this.access.oneTimeAddress(), this.userData);
  }

  async close(route: string): Promise<void> {
    this.pages.send('closing', null, { route });
  }

  async setZoom(): Promise<void> {}

  async pathForFile(): Promise<string> {
    throw new Error('This browser does not tell where a file lies');
  }

  greeting(): string {
    return `${this.greetingAgain()}
Press Ctrl+C here to end Corvane.`;
  }

  greetingAgain(): string {
    return `Corvane is running. Open this address in a browser of this computer; it works once:
  ${this.access.oneTimeAddress()}`;
  }

  async end(): Promise<void> {}
}
