import { mkdtempSync, readdirSync } from 'node:fs';
import { rm } from 'node:fs/promises';
import http from 'node:http';
import type { AddressInfo } from 'node:net';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import sharp from 'sharp';
import { afterAll, expect, test, vi } from 'vitest';
import { PageRenderer } from './rendering';

const home = mkdtempSync(join(tmpdir(), 'corvane-'));
vi.stubEnv('TMPDIR', home); // for the pages alone, to see that none is left
const renderer = new PageRenderer(join(home, 'profile'));
afterAll(async () => {
  await renderer.end();
  // The browser's helpers are the last to go, and still write.
  await rm(home, { recursive: true, maxRetries: 20 });
});

const red = (body: string) =>
  `<!doctype html><style>@page { size: 50mm 50mm } html { background: #f00 } body { margin: 0 }</style>${body}`;
/** The sides of each page in points, 72 an inch. */
const pages = (pdf: Buffer) =>
  [...pdf.toString('latin1').matchAll(/\/MediaBox ?\[0 0 (\S+) (\S+)\]/g)].map(
    ([, width, height]) => [Math.round(Number(width)), Math.round(Number(height))],
  );

test('a PDF has the paper that was asked for, whatever the page says', async () => {
  const pdf = await renderer.renderPdf(red('<p style="break-after: page">1</p><p>2</p>'), 'A4', 14);
  const letter = await renderer.renderPdf(red(''), 'Letter');
  expect(pages(pdf)).toEqual([
    [596, 842],
    [596, 842],
  ]);
  expect(pages(letter)).toEqual([[612, 792]]);
});

test('a JPEG shows the whole page, up to a height that pictures can have', async () => {
  const sizeOf = async (height: number) => {
    const jpg = await renderer.renderJpg(red(`<div style="height: ${height}px">`), 'Letter');
    const { width, height: shown } = await sharp(jpg).metadata();
    return [width, shown];
  };
  expect(await sizeOf(10)).toEqual([816, 1123]);
  expect(await sizeOf(3000.5)).toEqual([816, 3001]);
  expect(await sizeOf(20_000)).toEqual([816, 12_000]);
});

test('a page loads nothing, leads nowhere and leaves nothing behind', async () => {
  const asked: string[] = [];
  const server = http.createServer((request, response) => {
    asked.push(request.url!);
    response.end('elsewhere');
  });
  server.on('upgrade', (request, socket) => {
    asked.push(`a socket on ${request.url}`);
    socket.end();
  });
  await new Promise<void>((resolve) => server.listen(0, '127.0.0.1', resolve));
  const elsewhere = `http://127.0.0.1:${(server.address() as AddressInfo).port}`;
  const title = await renderer.withPage(
    red(`<title>here</title><img src="${elsewhere}/picture"><img src="file:///etc/passwd">
      <img src="none" onerror="new WebSocket('${elsewhere.replace('http', 'ws')}/socket')">
      <script>fetch('${elsewhere}/fetch').catch(() => {}); open('${elsewhere}/window'); location = '${elsewhere}/away'</script>`),
    800,
    async (page) => {
      await new Promise((resolve) => setTimeout(resolve, 300));
      return page.evaluate('document.title + innerWidth');
    },
  );
  server.close();
  expect(title).toBe('here800');
  expect(asked).toEqual([]);
  await expect(
    renderer.withPage('', 800, async () => Promise.reject(new Error('no'))),
  ).rejects.toThrow('no');
  expect(readdirSync(home).filter((name) => name.startsWith('cv-export-'))).toEqual([]);
});

test('after its browser was killed the next page is drawn by another', async () => {
  const killed = renderer.withPage(red(''), 800, (page) => page.send('Browser.crash'));
  await expect(killed).rejects.toThrow('The browser has ended');
  expect((await renderer.renderPdf(red(''), 'A4')).subarray(0, 5).toString()).toBe('%PDF-');
});
