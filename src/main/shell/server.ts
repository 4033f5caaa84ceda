import http, { type IncomingMessage, type ServerResponse } from 'node:http';
import type { AddressInfo } from 'node:net';
import type { Duplex } from 'node:stream';
import { Access } from './access';

/**
 * Answers the requests under one first path segment. `url` is read from the request; a path that
 * must not climb out of a folder is better taken from `request.url`, which nobody has tidied yet.
 */
export type Route = (
  request: IncomingMessage,
  response: ServerResponse,
  url: URL,
) => void | Promise<void>;

/** By first path segment: "cv-asset" answers "/cv-asset/…". "" answers whatever no other one does. */
export type Routes = Record<string, Route> & { '': Route };

export interface LocalServer {
  access: Access;
  server: http.Server;
}

/** Serves the pages of this computer that know the secret; everybody else gets a 403. */
export async function listen(
  routes: Routes,
  onSocket: (request: IncomingMessage, socket: Duplex, head: Buffer) => void,
  onError: (error: unknown) => void,
): Promise<LocalServer> {
  const server = http.createServer();
  await new Promise<void>((resolve, reject) => {
    server.once('error', reject).listen(0, '127.0.0.1', resolve);
  });
  const access = new Access((server.address() as AddressInfo).port);

  server.on('request', async (request, response) => {
    try {
      const url = new URL(request.url ?? '/', access.appOrigin);
      const [, first = '', key = ''] = url.pathname.split('/');
      if (first === 'enter' && access.knowsHost(request.headers.host)) {
        return letIn(response, access.exchange(key));
      }
      if (!access.allows(request)) return refuse(response);
      const route = Object.hasOwn(routes, first) ? routes[first]! : routes[''];
      await route(request, response, url);
    } catch (error) {
      onError(error);
      if (!response.headersSent) response.writeHead(500);
      response.end();
    }
  });

  server.on('upgrade', (request, socket, head) => {
    // A page may open a socket to any address, so here the origin has to be named.
    if (request.headers.origin && access.allows(request)) onSocket(request, socket, head);
    else socket.end('HTTP/1.1 403 Forbidden\r\n\r\n');
  });
  return { access, server };
}

/** The page sends itself on: a redirect would leave the new cookie behind. */
function letIn(response: ServerResponse, cookie: string | null): void {
  if (!cookie) {
    response.writeHead(403, { 'Content-Type': 'text/plain; charset=utf-8' });
    response.end('This address worked once. Start Corvane again to get a new one.');
    return;
  }
  response.writeHead(200, {
    'Content-Type': 'text/html; charset=utf-8',
    'Cache-Control': 'no-store',
    'Referrer-Policy': 'no-referrer',
    'Set-Cookie': cookie,
  });
  response.end(
    '<!doctype html><meta http-equiv="refresh" content="0;url=/"><title>Corvane</title>',
  );
}

function refuse(response: ServerResponse): void {
  response.writeHead(403, { 'Content-Type': 'text/plain; charset=utf-8' });
  response.end('This page belongs to Corvane. Start Corvane to open it.');
}
