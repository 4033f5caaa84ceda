import { mkdirSync, readdirSync, readFileSync, utimesSync, writeFileSync } from 'node:fs';
import http from 'node:http';
import type { AddressInfo } from 'node:net';
import { join } from 'node:path';
import { crc32 } from 'node:zlib';
import { openErrorLog } from '@main/basics/errorLog';
import { refuseUnreadable } from '@main/pictures/pictureFiles';
import { Thumbnails } from '@main/pictures/thumbnails';
import { openTestCampaign } from '@tests/campaign';
import sharp from 'sharp';
import { afterEach, beforeEach, describe, expect, test } from 'vitest';
import { receiveUploads, serveAssets } from './assets';
import type { Core } from './core';

let folder: string;
let core: Pick<Core, 'campaign'>;
let server: http.Server;

beforeEach(async () => {
  const campaign = openTestCampaign();
  folder = campaign.folder;
  core = { campaign };
  openErrorLog(join(folder, 'logs'));
  mkdirSync(join(folder, 'assets', 'maps'), { recursive: true });
  writeFileSync(join(folder, 'assets', 'maps', 'a coast.txt'), '0123456789');
  const routes = {
    'cv-asset': serveAssets(core, new Thumbnails(join(folder, 'thumbs'))),
    upload: receiveUploads(join(folder, 'uploads')),
  };
  server = http.createServer((request, response) => {
    const url = new URL(request.url!, 'http://x');
    routes[url.pathname.split('/')[1] as keyof typeof routes](request, response, url);
  });
  await new Promise<void>((resolve) => server.listen(0, '127.0.0.1', resolve));
});
afterEach(() => {
  server.close();
});

/** Sends the path as it is: `fetch` would tidy it first. */
function get(path: string, headers: http.OutgoingHttpHeaders = {}) {
  const { port } = server.address() as AddressInfo;
  return new Promise<{ status: number; headers: http.IncomingHttpHeaders; body: Buffer }>(
    (resolve, reject) => {
      http
        .get({ port, path, headers }, async (response) => {
          const body = Buffer.concat(await response.toArray());
          resolve({ status: response.statusCode!, headers: response.headers, body });
        })
        .on('error', reject);
    },
  );
}

test.each([
  '/cv-asset/campaign/../campaign.db',
  '/cv-asset/campaign/%2e%2e/campaign.db',
  '/cv-asset/campaign/%2E%2E%2Fcampaign.db',
  '/cv-asset/campaign/maps/..%5c..%5ccampaign.db',
  '/cv-asset/campaign/%252e%252e/campaign.db',
  '/cv-asset/campaign//etc/passwd',
  '/cv-asset/campaign/C:%5Cwindows',
  '/cv-asset/campaign/maps/a%00b',
  '/cv-asset/campaign/%',
  '/cv-asset/campaign/maps',
  '/cv-asset/campaign/',
  '/cv-asset/constructor/maps',
  '/cv-asset/campaign/maps/gone.png?w=100',
])('%s is not found', async (path) => {
  expect(await get(path)).toMatchObject({ status: 404 });
});

test('no file is found while no campaign is open', async () => {
  expect(await get('/cv-asset/campaign/maps/a%20coast.txt')).toMatchObject({ status: 200 });
  core.campaign = null;
  expect(await get('/cv-asset/campaign/maps/a%20coast.txt')).toMatchObject({ status: 404 });
});

test.each([
  { range: 'bytes=2-4', status: 206, body: '234', header: 'bytes 2-4/10' },
  { range: 'bytes=7-', status: 206, body: '789', header: 'bytes 7-9/10' },
  { range: 'bytes=-2', status: 206, body: '89', header: 'bytes 8-9/10' },
  { range: 'bytes=8-99', status: 206, body: '89', header: 'bytes 8-9/10' },
  { range: 'bytes=10-', status: 416, body: '', header: 'bytes */10' },
  { range: 'bytes=x', status: 200, body: '0123456789', header: undefined },
])('$range gives "$body"', async ({ range, status, body, header }) => {
  const answer = await get('/cv-asset/campaign/maps/a%20coast.txt', { range });
  expect({ ...answer, body: answer.body.toString() }).toMatchObject({ status, body });
  expect(answer.headers['content-range']).toBe(header);
});

test('a file is sent again only when it has changed', async () => {
  const path = '/cv-asset/campaign/maps/a%20coast.txt';
  const { etag } = (await get(path)).headers;
  expect(await get(path, { 'if-none-match': etag })).toMatchObject({ status: 304 });
  utimesSync(join(folder, 'assets', 'maps', 'a coast.txt'), 1, 1);
  expect(await get(path, { 'if-none-match': etag })).toMatchObject({ status: 200 });
});

test('a drawing opened by itself runs nothing and loads nothing from elsewhere', async () => {
  writeFileSync(join(folder, 'assets', 'maps', 'coast.svg'), '<svg/>');
  const { headers } = await get('/cv-asset/campaign/maps/coast.svg');
  expect(headers['content-security-policy']).toMatch(/^sandbox; default-src 'none';/);
});

describe('thumbnails', () => {
  const picture = (width: number, height: number, alpha = 1) =>
    sharp({ create: { width, height, channels: 4, background: { r: 200, g: 0, b: 0, alpha } } });
  const put = (name: string, bytes: Buffer) => writeFileSync(join(folder, 'assets', name), bytes);
  const load = async (address: string) => {
    const { body } = await get(`/cv-asset/campaign/${address}`);
    const { width, height, format } = await sharp(body).metadata();
    return { width, height, format };
  };

  test('a picture comes at most as wide as asked for, upright, and cut out where it was', async () => {
    put(
      'map.jpg',
      await picture(800, 600).flatten().jpeg().withMetadata({ orientation: 6 }).toBuffer(),
    );
    put('token.webp', await picture(400, 400, 0).webp().toBuffer());
    put('icon.png', await picture(64, 64).png().toBuffer());
    expect(await load('map.jpg?w=200')).toEqual({ width: 150, height: 200, format: 'jpeg' });
    expect(await load('token.webp?w=96')).toEqual({ width: 96, height: 96, format: 'png' });
    expect(await load('icon.png?w=96')).toEqual({ width: 64, height: 64, format: 'png' });
  });

  test('many windows asking at once make one copy, and a new picture makes another', async () => {
    put('map.jpg', await picture(800, 600).jpeg().toBuffer());
    const copies = () => readdirSync(join(folder, 'thumbs'));
    await Promise.all(Array.from({ length: 8 }, () => load('map.jpg?w=200')));
    expect(copies()).toHaveLength(1);
    put('map.jpg', await picture(600, 800).jpeg().toBuffer());
    expect(await load('map.jpg?w=200')).toMatchObject({ width: 150, height: 200 });
    expect(copies()).toHaveLength(2);
  });

  test('a picture of 20,000 pixels a side is made small like any other', async () => {
    // A drawing says its size without having to fill it.
    put(
      'huge.png',
      Buffer.from('<svg xmlns="http://www.w3.org/2000/svg" width="20000" height="20000"/>'),
    );
    expect(await load('huge.png?w=512')).toEqual({ width: 512, height: 512, format: 'png' });
  });

  test('a small file that would fill the memory as a picture is not shown', async () => {
    const huge = await picture(8, 8).png({ progressive: true }).toBuffer();
    const head = huge.subarray(12, 29);
    head.writeUInt32BE(16_000, 4);
    head.writeUInt32BE(16_000, 8);
    huge.writeUInt32BE(crc32(head), 29);
    put('swollen.png', huge);
    expect(await get('/cv-asset/campaign/swollen.png?w=512')).toMatchObject({ status: 404 });
    const file = join(folder, 'assets', 'swollen.png');
    await expect(refuseUnreadable(file)).rejects.toThrow('has 256 million pixels in a file of 0');
  });

  test('a damaged picture is sent as it is', async () => {
    put('torn.png', Buffer.from('not a picture'));
    expect((await get('/cv-asset/campaign/torn.png?w=96')).body.toString()).toBe('not a picture');
  });
});

test('an uploaded file lands under its own name, and never outside its folder', async () => {
  const { port } = server.address() as AddressInfo;
  const upload = async (name: string) => {
    const address = `http://127.0.0.1:${port}/upload?name=${encodeURIComponent(name)}`;
    const answer = await fetch(address, { method: 'POST', body: 'every word' });
    return ((await answer.json()) as { path: string }).path;
  };
  const path = await upload('The coast: west.md');
  expect(path).toMatch(/The coast west\.md$/);
  expect(readFileSync(path, 'utf8')).toBe('every word');
  expect(await upload('../../../etc/x.txt')).toMatch(/uploads.[\w-]+.x\.txt$/);
});
