import { mkdtemp, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { pathToFileURL } from 'node:url';
import { PAPER, type PaperSize } from '@shared/shell/paper';
import { DevTools } from './browser/devTools';
import { browserFlags, findBrowser } from './browser/findBrowser';

/** The next page often comes at once: one JPEG a card, or another try at the same PDF. */
const KEPT_OPEN_MS = 60_000;
const FIRST_HEIGHT = 1123;
const MAX_HEIGHT = 12_000;
const MM_PER_INCH = 25.4;
/** A page that asks for another one and gets this stays as it is. */
const NO_CONTENT = 204;

/** Pages are only looked at. A script in one could still call programs on this computer by sockets. */
const withoutScripts = (html: string): string =>
  html.replace(
    /^(\s*<!doctype[^>]*>)?/i,
    `$&<meta http-equiv="Content-Security-Policy" content="script-src 'none'">`,
  );

/** A page that nobody sees. */
interface HiddenPage {
  send<Result>(method: string, params?: object): Promise<Result>;
  evaluate<Value>(expression: string): Promise<Value>;
}

/** Makes PDFs and pictures of HTML pages, in a browser without windows that is opened when needed. */
export class PageRenderer {
  #browser: DevTools | null = null;
  #pages = 0;
  #closing: NodeJS.Timeout | undefined;

  /** `profile` is the folder of that browser. */
  constructor(private readonly profile: string) {}

  async renderPdf(html: string, size: PaperSize, marginMm = 0): Promise<Buffer> {
    const { pageWidth, widthIn, heightIn } = PAPER[size];
    const margin = marginMm / MM_PER_INCH;
    return this.withPage(html, pageWidth, async (page) => {
      const { stream } = await page.send<{ stream: string }>('Page.printToPDF', {
        paperWidth: widthIn,
        paperHeight: heightIn,
        marginTop: margin,
        marginBottom: margin,
        marginLeft: margin,
        marginRight: margin,
        printBackground: true,
        preferCSSPageSize: false,
        transferMode: 'ReturnAsStream',
      });
      return readStream(page, stream);
    });
  }

  /** The whole page as one picture. */
  async renderJpg(html: string, size: PaperSize): Promise<Buffer> {
    const width = PAPER[size].pageWidth;
    return this.withPage(html, width, async (page) => {
      const scrollHeight = await page.evaluate<number>('document.documentElement.scrollHeight');
      const height = Math.min(Math.ceil(scrollHeight) || FIRST_HEIGHT, MAX_HEIGHT);
      await resize(page, width, height);
      await page.evaluate(DRAWN);
      const { data } = await page.send<{ data: string }>('Page.captureScreenshot', {
        format: 'jpeg',
        quality: 90,
      });
      return Buffer.from(data, 'base64');
    });
  }

  /** Shows the HTML in a hidden page of that width and gives it to `work`. */
  async withPage<T>(
    html: string,
    width: number,
    work: (page: HiddenPage) => Promise<T>,
  ): Promise<T> {
    clearTimeout(this.#closing);
    this.#pages++;
    const folder = await mkdtemp(join(tmpdir(), 'cv-export-'));
    try {
      const file = join(folder, 'page.html');
      await writeFile(file, withoutScripts(html));
      return await showPage(this.#open(), pathToFileURL(file).href, width, work);
    } finally {
      await rm(folder, { recursive: true, force: true });
      this.#pages--;
      if (this.#pages === 0) {
        this.#closing = setTimeout(() => void this.end(), KEPT_OPEN_MS).unref();
      }
    }
  }

  /** Closes the browser. */
  async end(): Promise<void> {
    clearTimeout(this.#closing);
    const browser = this.#browser;
    this.#browser = null;
    await browser?.close();
  }

  #open(): DevTools {
    this.#browser ??= this.#start();
    return this.#browser;
  }

  #start(): DevTools {
    const program = findBrowser();
    if (!program) {
      throw new Error(
        'Corvane needs Chromium, Chrome, Edge or Brave for this. Install one of them, then try again.',
      );
    }
    const browser = new DevTools(program, [...browserFlags(this.profile), '--headless=new']);
    browser.once('gone', () => {
      if (this.#browser === browser) this.#browser = null;
    });
    return browser;
  }
}

async function showPage<T>(
  browser: DevTools,
  address: string,
  width: number,
  work: (page: HiddenPage) => Promise<T>,
): Promise<T> {
  const { targetId } = await browser.send<{ targetId: string }>('Target.createTarget', {
    url: 'about:blank',
  });
  const { sessionId } = await browser.send<{ sessionId: string }>('Target.attachToTarget', {
    targetId,
    flatten: true,
  });
  const page: HiddenPage = {
    send: (method, params) => browser.send(method, params, sessionId),
    evaluate: (expression) => browser.evaluate(sessionId, expression),
  };
  const stopAllowing = await allowOnly(address, browser, sessionId);
  try {
    await resize(page, width, FIRST_HEIGHT);
    await page.send('Page.enable');
    await Promise.all([
      atRest(browser, sessionId, address),
      page.send('Page.navigate', { url: address }),
    ]);
    await page.evaluate(SET);
    return await work(page);
  } finally {
    stopAllowing();
    await browser.send('Target.closeTarget', { targetId }).catch(() => {});
  }
}

/** The page holds everything it needs. It can neither load more nor lead anywhere else. */
async function allowOnly(address: string, browser: DevTools, sessionId: string) {
  const decide = ({ requestId, request }: PausedRequest, session?: string) => {
    if (session !== sessionId) return;
    const answer =
      request.url === address
        ? browser.send('Fetch.continueRequest', { requestId }, sessionId)
        : browser.send('Fetch.fulfillRequest', { requestId, responseCode: NO_CONTENT }, sessionId);
    answer.catch(() => {});
  };
  browser.on('Fetch.requestPaused', decide);
  await browser.send('Fetch.enable', {}, sessionId);
  return () => browser.off('Fetch.requestPaused', decide);
}

interface PausedRequest {
  requestId: string;
  request: { url: string };
}

/** Its fonts are there, and one frame with them has been drawn. */
const SET = `document.fonts.ready
  .then(() => new Promise((drawn) => requestAnimationFrame(() => requestAnimationFrame(drawn))))
  .then(() => true)`;

/** The same with every picture. Printing takes pictures as they are: a book of them would fill the memory. */
const DRAWN = `Promise.all([...document.images].map((image) => image.decode().catch(() => {})))
  .then(() => ${SET})`;

function resize(page: HiddenPage, width: number, height: number): Promise<unknown> {
  const metrics = { width, height, deviceScaleFactor: 1, mobile: false };
  return page.send('Emulation.setDeviceMetricsOverride', metrics);
}

/**
 * Settles when the page has come to rest. There is no load event to wait for: a page whose script
 * tries to lead away never has one.
 */
function atRest(browser: DevTools, sessionId: string, address: string): Promise<void> {
  return new Promise((resolve, reject) => {
    let here: string | null = null;
    const navigated = ({ frame }: { frame: { id: string; url: string } }, session?: string) => {
      if (session === sessionId && frame.url === address) here = frame.id;
    };
    const stopped = ({ frameId }: { frameId: string }, session?: string) => {
      if (session === sessionId && frameId === here) settle(resolve);
    };
    const gone = () => settle(() => reject(new Error('The browser has ended')));
    const settle = (then: () => void) => {
      browser.off('Page.frameNavigated', navigated).off('Page.frameStoppedLoading', stopped);
      browser.off('gone', gone);
      then();
    };
    browser.on('Page.frameNavigated', navigated).on('Page.frameStoppedLoading', stopped);
    browser.on('gone', gone);
  });
}

/** A module with all its pictures is too large to come in one message. */
async function readStream(page: HiddenPage, handle: string): Promise<Buffer> {
  const parts: Buffer[] = [];
  for (let isAtEnd = false; !isAtEnd; ) {
    const part = await page.send<StreamPart>('IO.read', { handle, size: 4 * 1024 * 1024 });
    parts.push(Buffer.from(part.data, part.base64Encoded ? 'base64' : 'utf8'));
    isAtEnd = part.eof;
  }
  await page.send('IO.close', { handle });
  return Buffer.concat(parts);
}

interface StreamPart {
  data: string;
  eof: boolean;
  base64Encoded?: boolean;
}
