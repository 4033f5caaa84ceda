import { copyFile, mkdir } from 'node:fs/promises';
import { join } from 'node:path';
import { replaceFile } from '@main/basics/replaceFile';
import type { Campaign } from '@main/campaign';
import { safeFolderName } from '@shared/basics/folderNames';
import { FreeNames } from '@shared/basics/freeNames';

/**
 * Copies the tokens of these cards into one folder of the exports, each under its card's name, in
 * place of those of an earlier time. Answers the folder.
 */
export async function saveTokens(
  campaign: Campaign,
  exportsFolder: string,
  cardIds: readonly string[],
): Promise<string> {
  const drawn = [...new Set(cardIds)].flatMap((id) => {
    const file = campaign.tokenFile(id);
    return file ? { file, name: safeFolderName(campaign.nameOf(id)) } : [];
  });
  if (drawn.length === 0) throw new Error('No tokens drawn yet for these cards');
  const folder = join(exportsFolder, 'tokens');
  await mkdir(folder, { recursive: true });
  const names = new FreeNames();
  for (const { file, name } of drawn) {
    const copy = join(folder, `${names.take(`${name} token`)}.png`);
    await replaceFile(copy, (temporary) => copyFile(file, temporary));
  }
  return folder;
}
