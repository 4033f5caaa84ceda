import { spawn } from 'node:child_process';
import path from 'node:path';
import { logError } from '@main/basics/errorLog';
import { windowLook } from '@shared/shell/windowKinds';
import type { Access } from '../access';
import type { ProfileStore } from '../profile';
import type { Shell } from '../shell';
import { DevTools } from './devTools';
import { browserFlags, browserProfile } from './findBrowser';
import { placeWindow } from './placeWindow';
import { Zoom } from './zoom';

const OPENING_MS = 20_000;
/** A browser that ends sooner than this would only do so again. */
const USABLE_MS = 3000;

interface AppWindow {
  targetId: string;
  /** Speaks to the page in the window. */
  sessionId: string;
}

interface AppWindowOptions {
  /** The installed browser. */
  program: string;
  access: Access;
  profile: Promise<ProfileStore>;
  userData: string;
  /** The game master has closed the main window. */
  onMainClosed(): void;
  /** Stops the browser while it starts. */
  signal?: AbortSignal;
}

/** Windows of an installed browser without its bars, one browser process for all of them. */
export class AppWindows implements Shell {
  readonly base = '/';
  readonly #options: AppWindowOptions;
  readonly #flags: string[];
  /** The open windows by their routes. */
  readonly #windows = new Map<string, Promise<AppWindow>>();
  #browser!: DevTools;
  #zoom!: Zoom;
  /** Without the main window there is nothing to come back to. */
  #isEnding = false;

  private constructor(options: AppWindowOptions) {
    this.#options = options;
    this.#flags = [
      ...browserFlags(browserProfile(options.userData)),
      '--class=Corvane',
      '--enable-unsafe-extension-debugging',
      '--hide-crash-restore-bubble',
      // What the last window still says while it closes is lost when the browser ends with it.
      '--keep-alive-for-test',
      ...(process.env.CV_BROWSER_FLAGS?.split(' ') ?? []),
    ];
  }

  /** Fails when the browser cannot be started or steered. */
  static async start(options: AppWindowOptions): Promise<AppWindows> {
    const windows = new AppWindows(options);
    await windows.#startBrowser();
    return windows;
  }

  routes(): string[] {
    return [...this.#windows.keys()];
  }

  async show(route: string): Promise<void> {
    const open = this.#windows.get(route);
    if (open) {
      const { targetId } = await open;
      await this.#browser.send('Target.activateTarget', { targetId });
      return;
    }
    const opening = this.#openWindow(route);
    this.#windows.set(route, opening);
    opening.catch(() => this.#windows.delete(route));
    await opening;
  }

  async close(route: string): Promise<void> {
    const window = await this.#windows.get(route);
    if (!window) return;
    if (route === '') this.#isEnding = true;
    // With its last window the browser can end before it has answered.
    await this.#browser.send('Target.closeTarget', { targetId: window.targetId }).catch(() => {});
  }

  setZoom(factor: number): Promise<void> {
    return this.#zoom.set(factor);
  }

  async pathForFile(route: string, id: number): Promise<string> {
    const { sessionId } = await this.#windows.get(route)!;
    const { result } = await this.#browser.send<{ result: { objectId: string } }>(
      'Runtime.evaluate',
      { expression: `cvFiles[${id}]` },
      sessionId,
    );
    const file = await this.#browser.send<{ path: string }>('DOM.getFileInfo', result, sessionId);
    return file.path;
  }

  greeting(): string {
    return 'Corvane is open. Close its window, or press Ctrl+C here, to end it.';
  }

  greetingAgain(): string {
    return 'Corvane is open already: here is its window.';
  }

  async end(): Promise<void> {
    this.#isEnding = true;
    await this.#browser.close();
  }

  async #startBrowser(): Promise<void> {
    const { program, access, signal } = this.#options;
    signal?.throwIfAborted();
    const hasCookie = access.awaitWindow();
    const browser = new DevTools(program, [...this.#flags, `--app=${this.#addressOf('')}`]);
    signal?.addEventListener('abort', () => browser.process.kill(), { once: true });
    this.#browser = browser;
    this.#zoom = new Zoom(browser, path.join(this.#options.userData, 'zoom'), access.appHost);
    const main = this.#attach('', this.#targetOn(this.#addressOf('')));
    this.#windows.set('', main);
    try {
      // All at once: a browser that won't be steered never answers, and only the wait for its window ends.
      await Promise.all([
        browser.send('Storage.setCookies', { cookies: [access.appCookie] }).then(hasCookie),
        browser.send('Target.setDiscoverTargets', { discover: true }),
        main,
      ]);
    } catch (failure) {
      browser.process.kill();
      throw failure;
    }
    // Else the browser asks first, in a box that an app window does not show.
    await browser.send('Browser.grantPermissions', {
      origin: this.#options.access.appOrigin,
      permissions: ['clipboardReadWrite', 'clipboardSanitizedWrite'],
    });
    browser.on('Target.targetDestroyed', ({ targetId }) => this.#forget(targetId));
    browser.on('Target.targetCrashed', ({ targetId }) => this.#reload(targetId));
    const startedAt = Date.now();
    browser.once('gone', () => this.#comeBack(Date.now() - startedAt));
  }

  /** The browser was killed or has crashed: its windows open again. */
  async #comeBack(livedMs: number): Promise<void> {
    if (this.#isEnding) return;
    const routes = [...this.#windows.keys()];
    this.#windows.clear();
    try {
      if (livedMs < USABLE_MS) throw new Error('The browser ends as soon as it has started');
      logError('the browser', new Error('The browser has ended; its windows open again'));
      // While anything of it is left, the next one would hand its window to it, and end.
      this.#browser.process.kill('SIGKILL');
      await this.#browser.ended;
      await this.#startBrowser();
      for (const route of routes) if (route !== '') await this.show(route);
    } catch (error) {
      logError('the browser', error);
      this.#options.onMainClosed();
    }
  }

  /** The page in a window has crashed; the window is still there. */
  async #reload(targetId: string): Promise<void> {
    for (const [route, window] of this.#windows) {
      const { targetId: id, sessionId } = await window;
      if (id !== targetId) continue;
      logError(`the window ${route || 'main'}`, new Error('The page has crashed; it loads again'));
      await this.#browser.send('Page.reload', {}, sessionId);
    }
  }

  async #openWindow(route: string): Promise<AppWindow> {
    const address = this.#addressOf(route);
    const target = this.#targetOn(address);
    // This process hands the address to the running browser and ends.
    spawn(this.#options.program, [...this.#flags, `--app=${address}`], { stdio: 'ignore' });
    return this.#attach(route, target);
  }

  async #attach(route: string, target: Promise<string>): Promise<AppWindow> {
    const targetId = await target;
    const { sessionId } = await this.#browser.send<{ sessionId: string }>('Target.attachToTarget', {
      targetId,
      flatten: true,
    });
    const look = windowLook(route);
    const last = (await this.#options.profile).windowPlace(look.place);
    await placeWindow(this.#browser, { targetId, sessionId }, look.size, last);
    return { targetId, sessionId };
  }

  #addressOf(route: string): string {
    return `${this.#options.access.appOrigin}/${route && `#${route}`}`;
  }

  /** The page that is about to open on this address. */
  #targetOn(address: string): Promise<string> {
    const browser = this.#browser;
    return new Promise((resolve, reject) => {
      const look = ({ targetInfo }: { targetInfo: TargetInfo }) => {
        if (targetInfo.type === 'page' && targetInfo.url === address) done(targetInfo.targetId);
      };
      const done = (targetId?: string) => {
        browser.off('Target.targetCreated', look).off('Target.targetInfoChanged', look);
        browser.off('gone', fail);
        clearTimeout(timer);
        if (targetId) resolve(targetId);
        else reject(new Error('The window did not open. Try it again.'));
      };
      const fail = () => done();
      const timer = setTimeout(fail, OPENING_MS);
      browser.on('Target.targetCreated', look).on('Target.targetInfoChanged', look);
      browser.once('gone', fail);
    });
  }

  async #forget(targetId: string): Promise<void> {
    for (const [route, window] of this.#windows) {
      if ((await window.catch(() => null))?.targetId !== targetId) continue;
      this.#windows.delete(route);
      if (route !== '') continue;
      this.#isEnding = true;
      this.#options.onMainClosed();
    }
  }
}

interface TargetInfo {
  targetId: string;
  type: string;
  url: string;
}
