import { randomUUID } from 'node:crypto';
import path from 'node:path';
import type { Campaign } from '@main/campaign';
import type { TableRows } from '@main/store/tables';
import { counted } from '@shared/basics/counted';
import type { RowStatus } from '@shared/basics/schemas';
import {
  DEFAULT_PICTURE_FOLDERS,
  folderOfCardType,
  type LibraryPicture,
  type PictureLibrary,
  type PictureOrigin,
} from '@shared/pictures/library';
import type { PicturePatch } from '@shared/pictures/requests';
import { ALL_STYLE_USES, readStyleTags } from '@shared/pictures/styles';
import { ASSETS_DIR } from '@shared/store/assets';
import { copyToAssets, libraryExtension, refuseUnreadable } from './pictureFiles';
import { pictureRatio } from './pictureRatio';

const PICTURES = Symbol('pictures');

type LibraryRow = TableRows['style_example'];
type Listed = Omit<LibraryPicture, 'ratio'>;

export const pictureLibraryOperations = {
  /** Every picture of the campaign, each file once, and the folders they are sorted into. */
  async pictures(this: Campaign): Promise<PictureLibrary> {
    const listed = listPictures(this);
    const found = await Promise.all(listed.map(({ path }) => ratioOf(this, path)));
    return {
      pictures: listed.map((picture, at) => ({ ...picture, ratio: found[at]! })),
      folders: [
        ...new Set([
          ...DEFAULT_PICTURE_FOLDERS,
          ...addedFolders(this),
          ...listed.map(({ folder }) => folder),
        ]),
      ],
    };
  },

  /**
   * Renames a picture or moves it to another folder. One that only shows because a card, a map or a
   * board uses it becomes the Library's own by that; they keep the file.
   */
  updatePicture(this: Campaign, key: string, { styleFor, tags, ...patch }: PicturePatch): void {
    const isOwn = key.startsWith('lib:');
    // By a second quick change, a picture may have become the Library's own.
    const path = isOwn
      ? this.libraryPictureRow(key.slice('lib:'.length)).image_path
      : shownPictures(this).find((picture) => picture.key === key)?.path;
    const shown = this.libraryPictureAt(path ?? '');
    const changed = {
      ...patch,
      ...(styleFor && {
        style_for: ALL_STYLE_USES.filter((use) => styleFor[use] ?? shown.styleFor.includes(use)),
      }),
      ...(tags && { tags: readStyleTags({ ...shown.tags, ...tags }) }),
    };
    if (shown.own) {
      const id = shown.key.slice('lib:'.length);
      this.log.run(`Changed picture ${shown.name}`, (write) =>
        write.update('style_example', id, changed),
      );
      return;
    }
    const { name, folder } = { ...shown, ...patch };
    const row = { ...newRow(name, shown.path, folder), style_for: [], ...changed };
    this.log.run(`Filed picture ${name} in the Library`, (write) =>
      write.insert('style_example', row),
    );
  },

  libraryPictureAt(this: Campaign, path: string): Omit<LibraryPicture, 'ratio'> {
    const shown = listPictures(this).find((picture) => picture.path === path);
    if (!shown) throw new Error('That picture is gone');
    return shown;
  },

  /**
   * Copies picture files into the Library, as one step. Answers their ids; those that are no pictures
   * are left out, and `refused` says why.
   */
  async addPictures(
    this: Campaign,
    files: readonly string[],
    folder: string,
  ): Promise<{ added: string[]; refused: string[] }> {
    const rows: ReturnType<typeof newRow>[] = [];
    const refused: string[] = [];
    for (const file of files) {
      try {
        rows.push(newRow(path.parse(file).name, await copyIntoLibrary(this, file), folder));
      } catch (failure) {
        refused.push((failure as Error).message);
      }
    }
    if (rows.length > 0) {
      const what = rows.length === 1 ? `picture ${rows[0]!.name}` : counted(rows.length, 'picture');
      this.log.run(`Added ${what} to the Library`, (write) => {
        for (const row of rows) write.insert('style_example', row);
      });
    }
    return { added: rows.map(({ id }) => id), refused };
  },

  addPictureFolder(this: Campaign, name: string): void {
    const added = addedFolders(this);
    if ([...DEFAULT_PICTURE_FOLDERS, ...added].includes(name)) return;
    this.setSetting('picture_folders', [...added, name], `Added picture folder ${name}`);
  },

  /** Moves a picture of the Library to History, or back. Its file stays. */
  setLibraryPictureStatus(this: Campaign, id: string, status: RowStatus): void {
    const { name } = this.libraryPictureRow(id);
    const label = status === 'active' ? `Restored picture ${name}` : `Removed picture ${name}`;
    this.log.run(label, (write) => write.update('style_example', id, { status }));
  },

  libraryPictureRow(this: Campaign, id: string): LibraryRow {
    return this.existingRow('style_example', id, 'picture');
  },
};

/** New pictures help to draw others of every kind, until the game master says no. */
function newRow(name: string, image_path: string, folder: string) {
  const created_at = new Date().toISOString();
  return { id: randomUUID(), name, image_path, created_at, folder, style_for: ALL_STYLE_USES };
}

async function copyIntoLibrary(campaign: Campaign, file: string): Promise<string> {
  const copy = `styles/${randomUUID()}${libraryExtension(file)}`;
  await refuseUnreadable(file);
  await copyToAssets(campaign.folder, file, copy);
  return copy;
}

const addedFolders = (campaign: Campaign): string[] => {
  const folders = campaign.setting('picture_folders');
  return Array.isArray(folders) ? folders.map(String) : [];
};

/** The Library's own pictures, then those that a map, a card or a board shows. */
function listPictures(campaign: Campaign): readonly Listed[] {
  return campaign.whileUnchanged(PICTURES, () => {
    const shown = shownPictures(campaign);
    const users = new Map(shown.toReversed().map(({ path, usedBy }) => [path, usedBy]));
    const own = campaign
      .rows('style_example', "status = 'active' ORDER BY rowid")
      .map(({ id, name, folder, image_path: path, style_for, tags }) => ({
        key: `lib:${id}`,
        name,
        folder,
        path,
        styleFor: ALL_STYLE_USES.filter((use) => style_for.includes(use)),
        tags: readStyleTags(tags),
        own: true,
        usedBy: users.get(path) ?? null,
      }));
    const listed = new Set(own.map(({ path }) => path));
    const others = shown.filter(({ path }) => !listed.has(path) && listed.add(path));
    return [...own, ...others];
  });
}

function shownPictures(campaign: Campaign): Listed[] {
  const shown = (
    kind: PictureOrigin['kind'],
    { id, name, type }: Pick<PictureOrigin, 'id' | 'name' | 'type'>,
    path: string,
    folder: string,
  ): Listed => ({
    key: `${kind}:${id}`,
    name,
    folder,
    path,
    styleFor: [],
    tags: {},
    own: false,
    usedBy: { kind, id, name, type },
  });
  const maps = campaign.rows('map', "status = 'active' ORDER BY rowid");
  const onBoards = campaign.rows(
    'board_item',
    `kind = 'image' AND status = 'active' AND board_id NOT IN
     (SELECT b.id FROM board b JOIN storyline s ON s.id = b.storyline_id WHERE s.removed)
     ORDER BY rowid`,
  );
  return [
    ...maps.map(({ id, name, image_path: file, kind }) =>
      shown('map', { id, name }, file, kind === 'battle' ? 'Battle maps' : 'Maps'),
    ),
    ...cardsWithPictures(campaign).map(({ card, picture }) =>
      shown('card', card, picture, folderOfCardType(card.type)),
    ),
    ...onBoards.flatMap(({ id, content }) => {
      const { image, name } = content ?? {};
      if (typeof image !== 'string') return [];
      return shown('board', { id, name: String(name || 'Picture') }, image, 'Background pictures');
    }),
  ];
}

/** By name; where cards share a picture, the one that was made first stands before all of the others. */
function cardsWithPictures(campaign: Campaign) {
  const cards = campaign.cardsByName().flatMap((card) => {
    const { picture } = card.attributes;
    return typeof picture === 'string' && picture ? [{ card, picture }] : [];
  });
  const newestFirst = cards.toSorted((a, b) => b.card.created_at.localeCompare(a.card.created_at));
  const first = new Map(newestFirst.map(({ card, picture }) => [picture, card]));
  const isFirst = ({ card, picture }: (typeof cards)[number]) => first.get(picture) === card;
  return [...cards.filter(isFirst), ...cards.filter((one) => !isFirst(one))];
}

/** By full path. A picture's file is never replaced: another picture gets another name. */
const ratios = new Map<string, number>();

async function ratioOf(campaign: Campaign, asset: string): Promise<number | null> {
  const key = path.join(campaign.folder, ASSETS_DIR, asset);
  const known = ratios.get(key);
  if (known) return known;
  const file = campaign.assetFile(asset);
  const ratio = file && (await pictureRatio(file).catch(() => null));
  if (!ratio) return null;
  ratios.set(key, ratio);
  return ratio;
}
