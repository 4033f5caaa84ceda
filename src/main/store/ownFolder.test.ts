import { rmSync, symlinkSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { openCampaign } from '@main/shell/openCampaign';
import { expect, test } from 'vitest';
import { openTestCampaign } from '../../../tests/campaign';

test.each([
  {
    there: 'a file',
    put: (place: string) => writeFileSync(place, ''),
    says: /^“(backups|exports)” in the campaign folder is a file, .* Rename the file, then try again\.$/,
  },
  {
    there: 'a link to a missing disk',
    put: (place: string) => symlinkSync('/media/nowhere/kept', place),
    says: /^“?(backups|exports)”? in .* a link to \/media\/nowhere\/kept/,
  },
])(
  'where a folder of the campaign should be is $there: the sentence says so, and all else works',
  async ({ put, says }) => {
    const campaign = openTestCampaign();
    for (const name of ['backups', 'exports', 'assets']) {
      rmSync(join(campaign.folder, name), { recursive: true, force: true });
      put(join(campaign.folder, name));
    }
    await expect(campaign.backup()).rejects.toThrow(says);
    await expect(Promise.resolve().then(() => campaign.zip())).rejects.toThrow(says);
    expect(await campaign.storedFiles()).toEqual([]);
    await campaign.close();
    await openCampaign(campaign.folder).close();
  },
);
