import { existsSync } from 'node:fs';
import type { Browser, BrowserContext, BrowserContextOptions } from 'playwright-core';

/** The first one draws the same without the frame of a window: that saves an eighth of a test's work. */
const BROWSERS = [
  '/usr/bin/chromium-headless-shell',
  '/usr/bin/chromium',
  '/usr/bin/google-chrome',
  '/usr/bin/microsoft-edge',
];
const installedBrowser = (): string | undefined => BROWSERS.find(existsSync);

let running: Promise<Browser> | undefined;

/**
 * The browser of all files that share a worker: it takes a second of a processor to start, and ends with
 * the worker. What a file leaves open in it is closed before the next one begins.
 */
export async function testBrowser(): Promise<Browser> {
  const last = running;
  const isThere = (await last?.catch(() => undefined))?.isConnected();
  if (!isThere && running === last) running = undefined;
  running ??= import('playwright-core').then(({ chromium }) =>
    chromium.launch({
      executablePath: installedBrowser(),
      args: [
        '--font-render-hinting=none', // letters are as wide as in a window
        '--js-flags=--no-opt --no-maglev', // no page lives long enough to gain by quicker code
      ],
    }),
  );
  return running;
}

/**
 * For pages that nobody looks at: nothing moves for show, and what is see-through is laid out and pressed
 * like any other, but not painted. `paleTexts` has them painted for a moment.
 */
export async function unseenContext(options: BrowserContextOptions = {}): Promise<BrowserContext> {
  const context = await (await testBrowser()).newContext({
    viewport: { width: 1440, height: 900 },
    reducedMotion: 'reduce',
    ...options,
  });
  await context.addInitScript(() => {
    const style = new CSSStyleSheet();
    style.replaceSync(':root { opacity: 0 }');
    document.adoptedStyleSheets.push(style);
  });
  return context;
}

export async function closePages(): Promise<void> {
  const browser = await running?.catch(() => undefined);
  await Promise.all(browser?.contexts().map((context) => context.close()) ?? []);
}
