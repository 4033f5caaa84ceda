import { randomUUID } from 'node:crypto';
import { constants, existsSync, statSync } from 'node:fs';
import { copyFile, mkdir, readdir, rename, rm } from 'node:fs/promises';
import path from 'node:path';
import { notCopied } from '@main/basics/failures';
import { kindAt } from '@main/basics/plainFile';
import { codeOf } from '@main/basics/replaceFile';
import type { Campaign } from '@main/campaign';
import { linkOut, refuseLinkOut } from '@main/store/linksOut';
import type { TableRows } from '@main/store/tables';
import { safeFolderName } from '@shared/basics/folderNames';
import { textOf } from '@shared/cards/cards';
import { isPictureExtension, storedExt } from '@shared/pictures/pictureFiles';
import type { EncounterPicturesView } from '@shared/pictures/requests';
import { ASSETS_DIR } from '@shared/store/assets';

/** Where files wait that were taken out. */
const REMOVED = 'Removed';

const GONE = 'That file is not in the folder any more';

/**
 * Every encounter has a folder for its maps, handouts and PDFs. The game master may also put files
 * there, or take some back, in the file manager. Nothing in it is ever deleted or written over.
 */
export const encounterPictureOperations = {
  async encounterPictures(this: Campaign, id: string): Promise<EncounterPicturesView> {
    const { folder, asset, elsewhere } = folderOf(this, id);
    const isOut = (inside: string) => linkOut(this.folder, path.join(ASSETS_DIR, asset, inside));
    const files = isOut('.') ? [] : await filesIn(folder);
    const removed = isOut(REMOVED) ? [] : await filesIn(path.join(folder, REMOVED));
    return {
      folder: elsewhere ?? folder,
      own: elsewhere !== null,
      files: files.map((name) => ({
        name,
        url: `cv-asset://encounter/${id}/${encodeURIComponent(name)}`,
        picture: isPictureExtension(path.extname(name)),
      })),
      removed: removed.length,
    };
  },

  /** The full path of an encounter's folder, which is there afterwards. */
  async makeEncounterFolder(this: Campaign, id: string): Promise<string> {
    const { folder, asset } = folderOf(this, id);
    refuseLinkOut(this.folder, path.join(ASSETS_DIR, asset));
    await mkdir(folder, { recursive: true });
    const { name, attributes } = this.entityRow(id);
    if (attributes.folder !== asset) {
      setFolder(this, id, asset, `Made a pictures folder for ${name}`);
    }
    return folder;
  },

  /** The full path of a picture or PDF of an encounter; null when there is none of that name. */
  encounterFile(this: Campaign, id: string, name: string): string | null {
    if (/[/\\:\0]/.test(name) || !isShown(name) || !this.row('entity', id)) return null;
    const { folder, asset } = folderOf(this, id);
    if (linkOut(this.folder, path.join(ASSETS_DIR, asset, name))) return null;
    const file = path.join(folder, name);
    return kindAt(file) === 'file' ? file : null;
  },

  /** Answers how many files were copied in. */
  async addEncounterPictures(this: Campaign, id: string, files: string[]): Promise<number> {
    if (files.length === 0) return 0;
    const unfit = files.find((file) => !isShown(file));
    if (unfit) throw new Error(`${path.basename(unfit)} is neither a picture nor a PDF`);
    const folder = await this.makeEncounterFolder(id);
    for (const file of files) await copyIn(file, folder);
    return files.length;
  },

  async copyFolderIntoEncounter(this: Campaign, id: string, from: string): Promise<number> {
    const files = await filesIn(from);
    return this.addEncounterPictures(
      id,
      files.map((name) => path.join(from, name)),
    );
  },

  async removeEncounterPicture(this: Campaign, id: string, name: string): Promise<void> {
    const file = this.encounterFile(id, name);
    if (!file) throw new Error(GONE);
    await putAway(file);
  },

  /** The new file takes the other one's name, with its own extension. */
  async replaceEncounterPicture(
    this: Campaign,
    id: string,
    name: string,
    from: string,
  ): Promise<void> {
    const old = this.encounterFile(id, name);
    if (!old) throw new Error(GONE);
    if (!isShown(from)) throw new Error(`${path.basename(from)} is neither a picture nor a PDF`);
    const folder = path.dirname(old);
    const next = path.join(folder, path.parse(old).name + storedExt(path.extname(from)));
    const copy = path.join(folder, `.corvane-${randomUUID().slice(0, 8)}.tmp`);
    try {
      // The whole file is there before anything else moves.
      await copyFile(from, copy, constants.COPYFILE_EXCL);
      await putAway(old);
      if (existsSync(next)) await putAway(next);
      await rename(copy, next);
    } finally {
      await rm(copy, { force: true });
    }
  },
};

interface PicturesFolder {
  /** Full path. */
  folder: string;
  /** Its path under the assets. */
  asset: string;
  /**
   * The stored folder where that lies outside the campaign. It is only named: a campaign can come from
   * a stranger, who could have any folder of this computer listed or its pictures moved.
   */
  elsewhere: string | null;
}

/** The stored folder in the campaign, else the one that the encounter would get. */
function folderOf(campaign: Campaign, id: string): PicturesFolder {
  const card = campaign.entityRow(id);
  const stored = textOf(card.attributes, 'folder');
  const elsewhere = /^([/\\]|[a-z]:)/i.test(stored) ? stored : null;
  const staysInside = !elsewhere && stored.split(/[/\\]/).every((part) => !/^\.{0,2}$/.test(part));
  const asset = staysInside ? stored : freeFolder(campaign, card);
  const folder = path.join(campaign.folder, ASSETS_DIR, ...asset.split(/[/\\]/));
  return { folder, asset, elsewhere };
}

function freeFolder(campaign: Campaign, card: TableRows['entity']): string {
  const first = `encounters/${safeFolderName(card.name, 'Encounter')}`;
  return firstFree(first, '', (asset) => {
    const folder = path.join(campaign.folder, ASSETS_DIR, asset);
    return existsSync(folder) && !isLeftBehind(campaign, card, asset, folder);
  });
}

/** Undo takes back that a folder is an encounter's, and leaves the files in it: they are still its own. */
function isLeftBehind(
  campaign: Campaign,
  { created_at }: TableRows['entity'],
  asset: string,
  folder: string,
): boolean {
  const found = statSync(folder);
  const isSince = found.isDirectory() && found.birthtimeMs >= Date.parse(created_at);
  return isSince && !campaign.allRows('entity').some((card) => card.attributes.folder === asset);
}

/** "map.png", else "map 2.png", "map 3.png" and on. */
function firstFree(stem: string, ext: string, isTaken: (name: string) => boolean): string {
  let name = stem + ext;
  for (let number = 2; isTaken(name); number++) name = `${stem} ${number}${ext}`;
  return name;
}

function setFolder(campaign: Campaign, id: string, folder: string, label: string): void {
  campaign.log.run(label, (write) => {
    const { attributes } = campaign.entityRow(id);
    write.update('entity', id, { attributes: { ...attributes, folder } });
  });
}

function isShown(file: string): boolean {
  const ext = path.extname(file).toLowerCase();
  return isPictureExtension(ext) || ext === '.pdf';
}

/** The pictures and PDFs in a folder, by name; none when there is no such folder. */
async function filesIn(folder: string): Promise<string[]> {
  const entries = await readdir(folder, { withFileTypes: true }).catch((cause) => {
    if (codeOf(cause) === 'ENOENT') return [];
    throw new Error(`The folder ${folder} can’t be read`, { cause });
  });
  const names = entries.filter((entry) => entry.isFile() && isShown(entry.name));
  return names.map(({ name }) => name).sort((a, b) => a.localeCompare(b, 'en', { numeric: true }));
}

async function copyIn(file: string, folder: string): Promise<void> {
  const { name: stem, ext } = path.parse(file);
  while (true) {
    const name = firstFree(stem, storedExt(ext), (name) => existsSync(path.join(folder, name)));
    try {
      return await copyFile(file, path.join(folder, name), constants.COPYFILE_EXCL);
    } catch (cause) {
      // Another file can take the name in the meantime.
      if (codeOf(cause) === 'EEXIST') continue;
      throw notCopied(stem + ext, cause);
    }
  }
}

/** Moves a file into the folder "Removed" beside it. */
async function putAway(file: string): Promise<void> {
  const removed = path.join(path.dirname(file), REMOVED);
  await mkdir(removed, { recursive: true });
  const { name: stem, ext } = path.parse(file);
  const name = firstFree(stem, ext, (name) => existsSync(path.join(removed, name)));
  await rename(file, path.join(removed, name));
}
