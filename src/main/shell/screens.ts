import { readdirSync } from 'node:fs';
import { readFile } from 'node:fs/promises';
import type { IncomingMessage } from 'node:http';
import path from 'node:path';
import type { StartOptions } from '../index';
import type { Access } from './access';
import type { Preferences } from './preferences';
import type { Route } from './server';

const TYPES: Record<string, string> = {
  '.css': 'text/css; charset=utf-8',
  '.html': 'text/html; charset=utf-8',
  '.js': 'text/javascript; charset=utf-8',
  '.mjs': 'text/javascript; charset=utf-8',
  '.json': 'application/json',
  '.png': 'image/png',
  '.svg': 'image/svg+xml',
  '.wasm': 'application/wasm',
  '.webp': 'image/webp',
  '.woff': 'font/woff',
  '.woff2': 'font/woff2',
};

/** Nothing is loaded from the web, and no other page can show ours in a frame. */
const CONTENT_POLICY = [
  "default-src 'self'",
  "script-src 'self' 'wasm-unsafe-eval'",
  "style-src 'self' 'unsafe-inline'",
  "img-src 'self' data: blob: cv-asset:",
  "font-src 'self' data:",
  "media-src 'self' blob:",
  "worker-src 'self' blob:",
  "frame-src 'self' blob:",
  "object-src 'none'",
  "base-uri 'none'",
  "form-action 'none'",
  "frame-ancestors 'self'",
].join('; ');

/** What a page waits for before it shows anything, by first path segment. */
export function firstPage(
  { screens, bridge }: Pick<StartOptions, 'screens' | 'bridge'>,
  preferences: Promise<Preferences>,
  access: Access,
): Record<string, Route> {
  const bridgeScript = readFile(bridge);
  // The first window is the main one. With its skin it can say its first words before any script is read.
  const dress: Dress = async (page, request) => {
    if (!access.isFirstWindow(request)) return page;
    const skin = (await preferences).value['cv.skin'] === 'desk' ? 'desk' : 'adventure';
    return page.toString().replace(/data-skin="\w+"/, `data-skin="${skin}" data-window="main"`);
  };
  const built = typeof screens === 'string' ? serveScreens(screens, dress) : null;
  return {
    'bridge.js': async (_request, response) => {
      const script = await bridgeScript;
      response.writeHead(200, { 'Content-Type': 'text/javascript; charset=utf-8' }).end(script);
    },
    preferences: async (_request, response) => {
      const { value } = await preferences;
      response.writeHead(200, { 'Content-Type': 'application/json' }).end(JSON.stringify(value));
    },
    ...(built && { '': built, assets: built }),
  };
}

/** The addresses of what the build made for the first page. */
export const builtFiles = (folder: string): ReadonlySet<string> =>
  new Set(['/', ...readdirSync(path.join(folder, 'assets')).map((name) => `/assets/${name}`)]);

type Dress = (page: Buffer, request: IncomingMessage) => Promise<Buffer | string>;

/** Serves the built screens. */
export function serveScreens(folder: string, dress?: Dress): Route {
  return async (request, response, url) => {
    const file = path.join(folder, url.pathname === '/' ? 'index.html' : url.pathname);
    const bytes = await readFile(file).catch(() => null);
    if (!bytes) {
      response.writeHead(404).end();
      return;
    }
    const content = dress && url.pathname === '/' ? await dress(bytes, request) : bytes;
    response.writeHead(200, {
      'Content-Type': TYPES[path.extname(file)] ?? 'application/octet-stream',
      // The names under "assets" change with their content.
      'Cache-Control': url.pathname.startsWith('/assets/')
        ? 'public, max-age=31536000, immutable'
        : 'no-cache',
      'Content-Security-Policy': CONTENT_POLICY,
      'X-Content-Type-Options': 'nosniff',
    });
    response.end(content);
  };
}
