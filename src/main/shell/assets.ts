import { randomUUID } from 'node:crypto';
import { createWriteStream } from 'node:fs';
import { mkdir, rm } from 'node:fs/promises';
import { dirname, join, parse } from 'node:path';
import { pipeline } from 'node:stream/promises';
import { replaceFile } from '@main/basics/replaceFile';
import type { Campaign } from '@main/campaign';
import type { Thumbnails } from '@main/pictures/thumbnails';
import { isPicture } from '@main/pictures/thumbnails';
import { FilePath } from '@shared/basics/filePath';
import { safeFolderName } from '@shared/basics/folderNames';
import { LARGEST_SHOWN_PX } from '@shared/store/assets';
import type { Core } from './core';
import { notFound, sendFile } from './sendFile';
import type { Route } from './server';

const PREVIEW_PX = 480;
const ROW_PX = 96;

/** What stands behind "cv-asset://<name>/<path>": the file, or null when there is none. */
const FILES: Record<string, (campaign: Campaign, path: string) => string | null> = {
  campaign: (campaign, path) => campaign.assetFile(path),
  encounter: (campaign, path) => {
    const [id = '', name = ''] = path.split('/', 2);
    return campaign.encounterFile(id, name);
  },
};

/**
 * Serves the open campaign's files: "/cv-asset/campaign/maps/coast.png", and with "?w=512" a copy
 * at most that wide, where the picture is wider.
 */
export function serveAssets(core: Pick<Core, 'campaign'>, thumbnails: Thumbnails): Route {
  return async (request, response, url) => {
    // Not `url.pathname`: that has already been tidied, and would hide an address that climbs.
    const file = core.campaign && assetAt(core.campaign, request.url ?? '');
    if (!file) return notFound(response);
    const width = Math.min(Number(url.searchParams.get('w')), LARGEST_SHOWN_PX);
    const shown = width > 0 ? await thumbnails.of(file, Math.ceil(width)) : file;
    return shown ? sendFile(request, response, shown) : notFound(response);
  };
}

function assetAt(campaign: Campaign, address: string): string | null {
  const [, name = '', path = ''] = /^\/cv-asset\/(\w+)\/([^?#]*)/.exec(address) ?? [];
  if (!Object.hasOwn(FILES, name)) return null;
  try {
    return FILES[name]!(campaign, decodeURIComponent(path));
  } catch {
    return null; // not an encoded text
  }
}

/**
 * Shows a picture that could be chosen: "/file-picture?path=…", with "&row" as small as a row of the
 * list; only while a file dialog is open.
 */
export function servePicturesToChoose(questions: Core['questions'], thumbnails: Thumbnails): Route {
  return async (request, response, url) => {
    const { data: file } = FilePath.safeParse(url.searchParams.get('path'));
    const isAsked = file !== undefined && questions.isAsking('files') && (await isPicture(file));
    const size = url.searchParams.has('row') ? ROW_PX : PREVIEW_PX;
    const shown = isAsked && (await thumbnails.of(file, size));
    return shown ? sendFile(request, response, shown) : notFound(response);
  };
}

/**
 * Takes a file that a window has and this computer's disk has not, such as a pasted picture:
 * "POST /upload?name=map.png" answers `{"path"}` or `{"error"}`. Requests can then name the path.
 */
export function receiveUploads(folder: string): Route {
  // What was handed over in an earlier run has been used, or never will be.
  const emptied = rm(folder, { recursive: true, force: true });
  return async (request, response, url) => {
    const { name, ext } = parse(url.searchParams.get('name') ?? '');
    const fileName = safeFolderName(name) + ext.replace(/[^.\w]/g, '');
    const path = join(folder, randomUUID(), fileName);
    const answer = (status: number, body: { path: string } | { error: string }) =>
      response.writeHead(status, { 'Content-Type': 'application/json' }).end(JSON.stringify(body));
    if (request.method !== 'POST') return notFound(response);
    try {
      await emptied;
      await mkdir(dirname(path), { recursive: true });
      await replaceFile(path, (file) => pipeline(request, createWriteStream(file)));
      answer(200, { path });
    } catch (failure) {
      answer(500, { error: (failure as Error).message });
    }
  };
}
