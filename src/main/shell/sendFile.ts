import { constants } from 'node:fs';
import { type FileHandle, open } from 'node:fs/promises';
import type { IncomingMessage, ServerResponse } from 'node:http';
import { extname } from 'node:path';
import { pipeline } from 'node:stream/promises';
import { codeOf } from '@main/basics/replaceFile';

const { O_RDONLY, O_NONBLOCK } = constants;

const TYPES: Record<string, string> = {
  '.gif': 'image/gif',
  '.jfif': 'image/jpeg',
  '.jpeg': 'image/jpeg',
  '.jpg': 'image/jpeg',
  '.pdf': 'application/pdf',
  '.png': 'image/png',
  '.svg': 'image/svg+xml',
  '.webp': 'image/webp',
};

/** An SVG opened by itself would otherwise run its scripts as one of our pages, and call its author. */
const SVG_POLICY =
  "sandbox; default-src 'none'; style-src 'unsafe-inline'; img-src data:; font-src data:";

/** Streams a file or the part of it that is asked for; 404 when it is not there. */
export async function sendFile(
  request: IncomingMessage,
  response: ServerResponse,
  path: string,
): Promise<void> {
  // A pipe would keep whoever opens it waiting. What isn't a file is refused once it's open.
  const file = await open(path, O_RDONLY | (O_NONBLOCK ?? 0)).catch(() => null);
  if (!file) return notFound(response);
  try {
    await send(request, response, file, path);
  } finally {
    await file.close().catch(() => {});
  }
}

export function notFound(response: ServerResponse): void {
  response.writeHead(404, { 'Content-Type': 'text/plain; charset=utf-8' }).end('Not found');
}

async function send(
  request: IncomingMessage,
  response: ServerResponse,
  file: FileHandle,
  path: string,
): Promise<void> {
  const found = await file.stat();
  if (!found.isFile()) return notFound(response);
  const { size, mtimeMs } = found;
  const version = `"${size.toString(36)}-${mtimeMs.toString(36)}"`;
  const headers = {
    'Content-Type': TYPES[extname(path).toLowerCase()] ?? 'application/octet-stream',
    'Accept-Ranges': 'bytes',
    // A picture can be replaced under its name, so it is asked for again, and mostly not sent again.
    'Cache-Control': 'no-cache',
    ETag: version,
    'X-Content-Type-Options': 'nosniff',
    'Cross-Origin-Resource-Policy': 'same-origin',
    ...(extname(path).toLowerCase() === '.svg' && { 'Content-Security-Policy': SVG_POLICY }),
  };

  if (request.headers['if-none-match'] === version) {
    response.writeHead(304, headers).end();
    return;
  }
  const isSameFile = (request.headers['if-range'] ?? version) === version;
  const range = isSameFile ? readRange(request.headers.range, size) : null;
  if (range === 'outside') {
    response.writeHead(416, { 'Content-Range': `bytes */${size}` }).end();
    return;
  }
  const { start, end } = range ?? { start: 0, end: size - 1 };
  response.writeHead(range ? 206 : 200, {
    ...headers,
    'Content-Length': end - start + 1,
    ...(range && { 'Content-Range': `bytes ${start}-${end}/${size}` }),
  });
  if (request.method === 'HEAD' || size === 0) {
    response.end();
    return;
  }
  // Most pictures are read in one go; a large one never takes more memory than this.
  const highWaterMark = 1024 * 1024;
  try {
    await pipeline(
      file.createReadStream({ start, end, autoClose: false, highWaterMark }),
      response,
    );
  } catch (failure) {
    // The window was closed, or has seen enough.
    if (codeOf(failure) !== 'ERR_STREAM_PREMATURE_CLOSE') throw failure;
  }
}

/** Null for the whole file: without a range, and for several at once, which nobody here sends. */
function readRange(
  header: string | undefined,
  size: number,
): { start: number; end: number } | 'outside' | null {
  const [, first, last] = /^bytes=(\d*)-(\d*)$/.exec(header ?? '') ?? [];
  if (!first && !last) return null;
  const start = first ? Number(first) : Math.max(0, size - Number(last));
  const end = first && last ? Math.min(Number(last), size - 1) : size - 1;
  return start <= end ? { start, end } : 'outside';
}
