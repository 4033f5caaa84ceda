import { randomBytes, timingSafeEqual } from 'node:crypto';
import type { IncomingMessage } from 'node:http';

/** Corvane's own windows use this name: no other port's pages can read its cookie. */
const APP_HOST = 'corvane.localhost';
/** Every browser finds this one. */
const ANY_BROWSER_HOST = 'localhost';

/**
 * Who may talk to the core. It listens on this computer only, but any other program here can reach
 * it, and any web page can send requests to it. So each request must carry the secret of this start,
 * and come from a page of ours.
 */
export class Access {
  readonly #secret = randomBytes(32).toString('base64url');
  readonly #onceKeys = new Set<string>();
  #awaitsWindow = false;

  constructor(readonly port: number) {}

  /** Where Corvane's own windows find it. */
  get appOrigin(): string {
    return `http://${this.#appHost}`;
  }

  get #appHost(): string {
    return `${APP_HOST}:${this.port}`;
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

  /** A browser of ours opens its first window before it can be given the cookie. */
  awaitWindow(): void {
    this.#awaitsWindow = true;
  }

  /** Whether this is that window's request. It gets nothing but the advice to ask again. */
  isFirstWindow({ url, headers }: IncomingMessage): boolean {
    const isIt =
      this.#awaitsWindow && url === '/' && !headers.cookie && headers.host === this.#appHost;
    if (isIt) this.#awaitsWindow = false;
    return isIt;
  }

  /** An address that lets one browser in, once. */
  oneTimeAddress(): string {
    const key = randomBytes(16).toString('base64url');
    this.#onceKeys.add(key);
    return `http://${ANY_BROWSER_HOST}:${this.port}/?key=${key}`;
  }

  /** Exchanges the key of a one-time address for the cookie that lets this browser in from now on. */
  exchange({ headers }: IncomingMessage, key: string): string | null {
    if (headers.host !== `${ANY_BROWSER_HOST}:${this.port}`) return null;
    if (!this.#onceKeys.delete(key)) return null;
    return `cv-${this.port}=${this.#secret}; Path=/; HttpOnly; SameSite=Strict`;
  }

  allows(request: IncomingMessage): boolean {
    const { host, origin, cookie, 'sec-fetch-site': site } = request.headers;
    const cookies = new Map([
      [this.#appHost, '__Host-cv'],
      [`${ANY_BROWSER_HOST}:${this.port}`, `cv-${this.port}`],
    ]);
    const cookieName = cookies.get(host ?? '');
    return (
      cookieName !== undefined &&
      (origin === undefined || origin === `http://${host}`) &&
      (site === undefined || site === 'same-origin' || (site === 'none' && isGet(request))) &&
      isSame(cookieNamed(cookieName, cookie), this.#secret)
    );
  }
}

const isGet = ({ method }: IncomingMessage) => method === 'GET' || method === 'HEAD';

function cookieNamed(name: string, cookies = ''): string {
  const found = cookies.split('; ').find((cookie) => cookie.startsWith(`${name}=`));
  return found?.slice(name.length + 1) ?? '';
}

/** Takes as long for a wrong text as for the right one. */
function isSame(a: string, b: string): boolean {
  const [left, right] = [Buffer.from(a), Buffer.from(b)];
  return left.length === right.length && timingSafeEqual(left, right);
}
