import { existsSync } from 'node:fs';
import { copyFile, mkdir, rm } from 'node:fs/promises';
import { join } from 'node:path';
import { replaceFile } from '@main/basics/replaceFile';
import type { Campaign } from '@main/campaign';
import { makeFolder } from '@main/store/ownFolder';
import { safeFolderName } from '@shared/basics/folderNames';
import { groupBy } from '@shared/basics/groupBy';
import type {
  Tabletop,
  TabletopFolder,
  TabletopPreview,
  TabletopWish,
} from '@shared/exports/tabletops';
import { letterDocument } from '../paper/letterPages';
import { type Printing, printedSheets } from '../paper/printPages';
import { eachInTurn } from '../pictures';
import { FOUNDRY_README } from './foundry';
import { OWLBEAR_README, type PlannedFile, planFolder, thingsToTake } from './planFolder';

const README: Record<Tabletop, string> = { foundry: FOUNDRY_README, owlbear: OWLBEAR_README };
const NAMES: Record<Tabletop, string> = { foundry: 'Foundry', owlbear: 'Owlbear' };

/** More of one pile don't fit on the table. */
const MOST_SHOWN = 8;

export function previewTabletop(
  campaign: Campaign,
  exportsFolder: string,
  wish: TabletopWish,
): TabletopPreview {
  const { maps, sheets, handouts } = thingsToTake(campaign);
  const piles = groupBy(planFolder(campaign, wish).files, ({ pile }) => pile);
  return {
    folder: newName(campaign, exportsFolder, wish.target),
    counts: { maps: maps.length, sheets: sheets.length, handouts: handouts.length },
    piles: [...piles].map(([name, files]) => ({
      name,
      count: files.length,
      files: files
        .slice(0, MOST_SHOWN)
        .map(({ name, picture, cardId }) => ({ name, picture, cardId })),
    })),
    readme: README[wish.target],
  };
}

/** Makes the folder. */
export async function writeTabletop(
  printing: Printing,
  exportsFolder: string,
  wish: TabletopWish,
): Promise<TabletopFolder> {
  const { campaign, job } = printing;
  const { files, count } = planFolder(campaign, wish);
  const folder = join(exportsFolder, newName(campaign, exportsFolder, wish.target));
  makeFolder(folder);
  try {
    for (const pile of new Set(files.map(({ pile }) => pile))) await mkdir(join(folder, pile));
    let done = 0;
    await eachInTurn(files, job.signal, async (file) => {
      job.progress(file.name, done++, files.length);
      await writeFile(printing, join(folder, file.pile, file.name), file.make);
    });
    await replaceFile(join(folder, 'README.txt'), README[wish.target]);
  } catch (failure) {
    if (job.signal.aborted) await rm(folder, { recursive: true, force: true });
    throw failure;
  }
  return { folder, count };
}

async function writeFile(
  { campaign, renderer, job }: Printing,
  path: string,
  make: PlannedFile['make'],
): Promise<void> {
  if ('copyOf' in make) {
    await replaceFile(path, (temporary) => copyFile(make.copyOf, temporary));
  } else if ('json' in make) {
    await replaceFile(path, JSON.stringify(make.json(), null, 2));
  } else if ('letterOf' in make) {
    const letter = letterDocument([make.letterOf], { hand: 'handwritten', seal: true });
    await replaceFile(path, await renderer.renderJpg(letter, 'A4'));
  } else {
    const copy = { playerSafe: false, includeNotes: true };
    const pages = await printedSheets(campaign, 'Sheets', make.sheetsOf, copy, 'A4', job.signal);
    await replaceFile(path, await renderer.renderPdf(pages, 'A4'));
  }
}

/** "Foundry The Hollow Tide 2025-11-14", and " (2)" for the next one of that day. */
function newName(campaign: Campaign, exportsFolder: string, target: Tabletop): string {
  const now = new Date();
  const date = [now.getFullYear(), now.getMonth() + 1, now.getDate()]
    .map((part) => String(part).padStart(2, '0'))
    .join('-');
  const name = `${NAMES[target]} ${safeFolderName(campaign.info().name)} ${date}`;
  let free = name;
  for (let number = 2; existsSync(join(exportsFolder, free)); number++)
    free = `${name} (${number})`;
  return free;
}
