import { writeFileSync } from 'node:fs';
import { join } from 'node:path';
import type { Platform } from '@main/shell/platform/platform';
import { testFolder } from '@tests/campaign';
import { expect, test } from 'vitest';
import { choosePicture } from './choosePicture';

test('a chosen file that only has the name of a picture is refused', async () => {
  const torn = join(testFolder(), 'torn.png');
  writeFileSync(torn, 'not a picture');
  const platform = { showOpenDialog: async () => ({ filePaths: [torn] }) } as unknown as Platform;
  await expect(choosePicture(platform, 'A map', 'Import')).rejects.toThrow(
    'torn.png can’t be read as a picture',
  );
});
