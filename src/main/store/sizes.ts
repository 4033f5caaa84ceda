import { stat } from 'node:fs/promises';
import { join, sep } from 'node:path';
import type { Campaign } from '@main/campaign';
import { ASSETS_DIR } from '@shared/store/assets';
import type { CampaignSizes } from '@shared/store/storage';
import { BACKUPS_DIR, EXPORTS_DIR, eachFile, filesIn } from './campaignFiles';

export const sizeOperations = {
  /** How much room the campaign takes on the disk. */
  async sizes(this: Campaign): Promise<CampaignSizes> {
    const sizes = { total: 0, assets: 0, backups: 0, exports: 0 };
    const counted = new Set<number>();
    const paths = await filesIn(this.folder, '');
    const files = await eachFile(paths, (path) => stat(join(this.folder, path)).catch(() => null));
    for (const [at, path] of paths.entries()) {
      const file = files[at];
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
