import { randomUUID } from 'node:crypto';
import { existsSync } from 'node:fs';
import { mkdir, rm } from 'node:fs/promises';
import path from 'node:path';
import { replaceFile } from '@main/basics/replaceFile';
import type { Campaign } from '@main/campaign';
import { refuseLinkOut } from '@main/store/linksOut';
import type { PendingPicture } from '@shared/pictures/drawn';
import { ASSET_URL_PREFIX, ASSETS_DIR, PENDING_DIR } from '@shared/store/assets';
import { pictureSize } from './pictureFiles';

const PENDING_ID = /^[0-9a-f-]{36}\.(png|jpg|webp)$/;

/** Pictures that wait are no part of the campaign yet: no undo step, and what nobody waits for is cleared. */
export const waitingPictureOperations = {
  async savePendingImage(this: Campaign, bytes: Uint8Array, mime: string): Promise<PendingPicture> {
    const pendingId = `${randomUUID()}.${/jpeg|webp/.exec(mime)?.[0].replace('jpeg', 'jpg') ?? 'png'}`;
    refuseLinkOut(this.folder, path.join(ASSETS_DIR, PENDING_DIR));
    const file = path.join(this.folder, ASSETS_DIR, PENDING_DIR, pendingId);
    await mkdir(path.dirname(file), { recursive: true });
    await replaceFile(file, bytes, 'the picture');
    const { width = null, height = null } = (await pictureSize(file)) ?? {};
    return { pendingId, url: `${ASSET_URL_PREFIX}${PENDING_DIR}/${pendingId}`, width, height };
  },

  /** The full path of a picture that waits. */
  pendingFile(this: Campaign, pendingId: string): string {
    if (!PENDING_ID.test(pendingId)) throw new Error('Not a waiting image');
    refuseLinkOut(this.folder, path.join(ASSETS_DIR, PENDING_DIR, pendingId));
    const file = path.join(this.folder, ASSETS_DIR, PENDING_DIR, pendingId);
    if (!existsSync(file)) throw new Error('That image is gone; draw it again');
    return file;
  },

  /** Never fails: what can't be deleted now is cleared when the campaign is next opened. */
  async discardPending(this: Campaign, pendingId: string): Promise<void> {
    try {
      await rm(this.pendingFile(pendingId), { force: true });
    } catch {}
  },
};
