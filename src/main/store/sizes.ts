import { stat } from 'node:fs/promises';
import { join, sep } from 'node:path';
import type { Campaign } from '@main/campaign';
import { ASSETS_DIR } from '@shared/store/assets';
import { BACKUPS_DIR } from './backupFolders';
import { EXPORTS_DIR, filesIn } from './campaignFiles';

/** In bytes. */
export interface CampaignSizes {
  total: number;
  /** Pictures, maps and notes files. */
  assets: number;
  backups: number;
  exports: number;
}

export const sizeOperations = {
  /** How much room the campaign takes on the disk. */
  async sizes(this: Campaign): Promise<CampaignSizes> {
    const sizes = { total: 0, assets: 0, backups: 0, exports: 0 };
    const counted = new Set<number>();
    for (const path of await filesIn(this.folder, '')) {
      const file = await stat(join(this.folder, path)).catch(() => null);
      // Backups share the files that did not change between them.
      if (!file || (file.nlink > 1 && counted.has(file.ino))) continue;
      counted.add(file.ino);
      sizes.total += file.size;
      const place = PLACES[path.split(sep)[0]!];
      if (place) sizes[place] += file.size;
    }
    return sizes;
  },
};

const PLACES: Record<string, 'assets' | 'backups' | 'exports' | undefined> = {
  [ASSETS_DIR]: 'assets',
  [BACKUPS_DIR]: 'backups',
  [EXPORTS_DIR]: 'exports',
};
