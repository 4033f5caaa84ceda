import { randomBytes, timingSafeEqual } from 'node:crypto';
import type { IncomingMessage } from 'node:http';
import { keepOutOfLog } from '@main/basics/errorLog';

/** Every browser finds this one. */
const ANY_BROWSER_HOST = 'localhost';

/** Every browser looks for such a name on its own computer. */
export const newAppHost = (): string => `corvane-${randomBytes(16).toString('hex')}.localhost`;

/**
 * Who may talk to the core. It listens on this computer only, but any other program here can reach
 * it, and any web page can send requests to it. So each request must carry the secret of this start,
 * and come from a page of ours.
 *
 * Corvane's own windows carry it in a cookie. A browser sends that to every port of its host, so the
 * host has a name that no page can guess. Any other browser would hand a cookie to every program on
 * this computer that a link leads to, so there the secret is the first part of the address.
 *
 * Without the secret there are the files of the build, and nothing else.
 */
export class Access {
  readonly #secret = randomBytes(32).toString('base64url');
  readonly #onceKeys = new Set<string>();
  #awaitsWindow = false;
  #hasCookie = Promise.resolve();
  /**
   * The addresses of what the build made: the page and its files. They hold nothing of anybody, and the
   * first window shows them before it has the cookie.
   */
  openFiles: ReadonlySet<string> = new Set();

  constructor(
    readonly port: number,
    /** The name that Corvane's own windows use, and nobody else knows. */
    readonly appHost: string,
  ) {
    keepOutOfLog(this.#secret);
    keepOutOfLog(appHost);
  }

  /** Where Corvane's own windows find it. */
  get appOrigin(): string {
    return `http://${this.#appAddress}`;
  }

  /** Below this the pages of any other browser lie. */
  get browserBase(): string {
    return `/${this.#secret}/`;
  }

  get #appAddress(): string {
    return `${this.appHost}:${this.port}`;
  }

  get #browserAddress(): string {
    return `${ANY_BROWSER_HOST}:${this.port}`;
  }

  /** What lets a browser in that Corvane steers. */
  get appCookie() {
    return {
      name: '__Host-cv',
      value: this.#secret,
      url: `${this.appOrigin}/`,
      path: '/',
      secure: true,
      httpOnly: true,
      sameSite: 'Strict',
    };
  }

  /**
   * A browser of ours opens its first window before it can be given the cookie. The answer is to be
   * called once it has it.
   */
  awaitWindow(): () => void {
    this.#awaitsWindow = true;
    let hasCookie!: () => void;
    this.#hasCookie = new Promise((resolve) => {
      hasCookie = resolve;
    });
    return hasCookie;
  }

  /** Settles when that window can ask again, and is let in. */
  get hasCookie(): Promise<void> {
    return this.#hasCookie;
  }

  /** Whether that window asks, without the cookie yet. */
  isFirstWindow({ headers }: IncomingMessage): boolean {
    return this.#awaitsWindow && !headers.cookie && headers.host === this.#appAddress;
  }

  /** An address that lets one browser in, once. */
  oneTimeAddress(): string {
    const key = randomBytes(16).toString('base64url');
    this.#onceKeys.add(key);
    return `http://${this.#browserAddress}/?key=${key}`;
  }

  /** Whether a request brings the key of a one-time address; the key is used up then. */
  takesKey({ url = '', headers }: IncomingMessage): boolean {
    const [, key = ''] = /^\/\?key=([\w-]+)$/.exec(url) ?? [];
    return headers.host === this.#browserAddress && this.#onceKeys.delete(key);
  }

  /** Whether a request is for one of the files that need no secret, by its exact name. */
  isForOpenFile(request: IncomingMessage): boolean {
    const { method, url = '', headers } = request;
    const isHere = headers.host === this.#appAddress && isFromOurPage(request);
    return isHere && method === 'GET' && this.openFiles.has(url);
  }

  /** What a request asks for, without the secret in its address; null when it is a stranger's. */
  admits(request: IncomingMessage): string | null {
    const { url = '', headers } = request;
    if (!isFromOurPage(request)) return null;

    switch (headers.host) {
      case this.#appAddress:
        if (!isSame(cookieNamed('__Host-cv', headers.cookie), this.#secret)) return null;
        this.#awaitsWindow = false;
        return url;
      case this.#browserAddress: {
        const [, secret = '', path = ''] = /^\/([^/]*)(\/.*)$/.exec(url) ?? [];
        return isSame(secret, this.#secret) ? path : null;
      }
      default:
        return null;
    }
  }
}

function isFromOurPage({ method, headers }: IncomingMessage): boolean {
  const { host, origin, 'sec-fetch-site': site } = headers;
  const isRead = method === 'GET' || method === 'HEAD';
  return (
    (origin === undefined || origin === `http://${host}`) &&
    (site === undefined || site === 'same-origin' || (site === 'none' && isRead))
  );
}

function cookieNamed(name: string, cookies = ''): string {
  const found = cookies.split('; ').find((cookie) => cookie.startsWith(`${name}=`));
  return found?.slice(name.length + 1) ?? '';
}

/** Takes as long for a wrong text as for the right one. */
function isSame(a: string, b: string): boolean {
  const [left, right] = [Buffer.from(a), Buffer.from(b)];
  return left.length === right.length && timingSafeEqual(left, right);
}
