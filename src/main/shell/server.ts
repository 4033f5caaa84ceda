import http, { type IncomingMessage, type ServerResponse } from 'node:http';
import type { AddressInfo } from 'node:net';
import type { Duplex } from 'node:stream';
import { logError } from '@main/basics/errorLog';
import { Access } from './access';
import { isOtherUsers } from './system';

/**
 * Answers the requests under one first path segment. `url` is read from the request, its ".." are
 * resolved; `request.url` is what was really asked. Neither holds the secret of this start.
 */
export type Route = (
  request: IncomingMessage,
  response: ServerResponse,
  url: URL,
) => void | Promise<void>;

/** By first path segment: "cv-asset" answers "/cv-asset/…". "" answers whatever no other one does. */
export type Routes = Record<string, Route> & { '': Route };

type OnSocket = (request: IncomingMessage, socket: Duplex, head: Buffer) => void;

/**
 * Serves the pages of this computer that know the secret; everybody else gets a 403. It takes
 * requests from the first moment, and answers them once it has been told how: the files of the first
 * page before everything else.
 */
export class LocalServer {
  readonly #first: Record<string, Route> = {};
  readonly #rest: Promise<Rest>;
  #setRest!: (rest: Rest) => void;
  /** Connections of other users of this computer, who can have read an address where a browser was started. */
  readonly #others = new WeakSet<Duplex>();

  private constructor(
    readonly access: Access,
    private readonly server: http.Server,
  ) {
    this.#rest = new Promise((resolve) => {
      this.#setRest = resolve;
    });
    server.on('connection', (socket) => {
      if (isOtherUsers(socket)) this.#others.add(socket);
    });
    server.on('request', (request, response) => this.#serve(request, response));
    server.on('upgrade', async (request, socket, head) => {
      const { onSocket } = await this.#rest;
      // A web page may open a socket to any address, so here the origin has to be named.
      const isStranger = this.#others.has(socket) || !request.headers.origin;
      const path = isStranger ? null : this.access.admits(request);
      if (path === null) socket.end('HTTP/1.1 403 Forbidden\r\n\r\n');
      else onSocket(Object.assign(request, { url: path }), socket, head);
    });
  }

  /** Listens on this port, or on a free one when another program holds it. */
  static async listen(port: number, appHost: string): Promise<LocalServer> {
    const server = http.createServer();
    await listenOn(server, port).catch(() => listenOn(server, 0));
    const { port: ours } = server.address() as AddressInfo;
    return new LocalServer(new Access(ours, appHost), server);
  }

  /** Answers these at once; here "" is the page itself. To be called before anybody asks. */
  serveFirst(routes: Record<string, Route>): void {
    Object.assign(this.#first, routes);
  }

  serve(routes: Routes, onSocket: OnSocket): void {
    this.#setRest({ routes, onSocket });
  }

  async #routeOf(first: string): Promise<Route> {
    if (Object.hasOwn(this.#first, first)) return this.#first[first]!;
    const { routes } = await this.#rest;
    return Object.hasOwn(routes, first) ? routes[first]! : routes[''];
  }

  close(): void {
    this.server.close();
    this.server.closeAllConnections();
  }

  async #serve(request: IncomingMessage, response: ServerResponse): Promise<void> {
    try {
      await this.#answer(request, response);
    } catch (error) {
      logError(`serving ${request.url?.split('?')[0]}`, error);
      if (!response.headersSent) response.writeHead(500);
      response.end();
    }
  }

  async #answer(request: IncomingMessage, response: ServerResponse) {
    // The address of a page can hold the secret: no other site is told where a link was followed.
    response.setHeader('Referrer-Policy', 'same-origin');
    if (this.#others.has(request.socket)) return refuse(response, request);
    if (this.access.takesKey(request)) return goOn(response, this.access.browserBase);
    const isOpen = this.access.isForOpenFile(request);
    const path = isOpen ? request.url! : this.access.admits(request);
    if (path === null && this.access.isFirstWindow(request)) {
      await this.access.hasCookie;
      return askAgain(response, this.access.appOrigin + request.url);
    }
    if (path === null) return refuse(response, request);

    request.url = path;
    const url = new URL(this.access.appOrigin + path);
    const [, first = ''] = url.pathname.split('/');
    return (await this.#routeOf(first))(request, response, url);
  }
}

interface Rest {
  routes: Routes;
  onSocket: OnSocket;
}

function listenOn(server: http.Server, port: number): Promise<void> {
  return new Promise((resolve, reject) => {
    server.once('error', reject);
    server.listen(port, '127.0.0.1', () => {
      server.off('error', reject);
      resolve();
    });
  });
}

/**
 * Not a redirect: whoever follows one still counts as coming from where the address was clicked, and
 * only pages of ours are let in.
 */
function goOn(response: ServerResponse, address: string): void {
  response.writeHead(200, { Refresh: `0; url=${address}`, 'Cache-Control': 'no-store' }).end();
}

function askAgain(response: ServerResponse, address: string): void {
  response.writeHead(303, { Location: address, 'Cache-Control': 'no-store' }).end();
}

function refuse(response: ServerResponse, { url }: IncomingMessage): void {
  response.writeHead(403, { 'Content-Type': 'text/plain; charset=utf-8' });
  response.end(
    url?.startsWith('/?key=')
      ? 'This address works once, and only for you. Run “npm start” again to get a new one.'
      : 'This page belongs to Corvane. Run “npm start” to open it.',
  );
}
