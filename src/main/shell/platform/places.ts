import { readdir, readFile } from 'node:fs/promises';
import { homedir, userInfo } from 'node:os';
import { basename, join } from 'node:path';
import { isThere } from '@main/basics/folders';
import type { FilePlace } from '@shared/shell/fileDialog';

/** The user's own folders and the drives of this computer, as far as they are there. */
export async function placesOfThisComputer(): Promise<FilePlace[]> {
  const home = homedir();
  const names = await folderNames(home);
  const own: FilePlace[] = [
    { kind: 'home', name: 'Home', folder: home },
    { kind: 'desktop', name: 'Desktop', folder: names.DESKTOP },
    { kind: 'documents', name: 'Documents', folder: names.DOCUMENTS },
    { kind: 'downloads', name: 'Downloads', folder: names.DOWNLOAD },
    { kind: 'pictures', name: 'Pictures', folder: names.PICTURES },
  ];
  const places = [...own, ...(await drives())];
  const there = await Promise.all(places.map(({ folder }) => isThere(folder)));
  return places.filter((place, i) => there[i] && (place.kind === 'home' || place.folder !== home));
}

/** Linux lets the user name these folders; other systems keep the English name on the disk. */
async function folderNames(home: string) {
  const names = {
    DESKTOP: join(home, 'Desktop'),
    DOCUMENTS: join(home, 'Documents'),
    DOWNLOAD: join(home, 'Downloads'),
    PICTURES: join(home, 'Pictures'),
  };
  const config = process.env.XDG_CONFIG_HOME || join(home, '.config');
  const own = await readFile(join(config, 'user-dirs.dirs'), 'utf8').catch(() => '');
  for (const [, name, folder] of own.matchAll(/^XDG_(\w+)_DIR="(.*)"/gm)) {
    if (name! in names) names[name as keyof typeof names] = folder!.replace('$HOME', home);
  }
  return names;
}

async function drives(): Promise<FilePlace[]> {
  switch (process.platform) {
    case 'win32':
      return [...'CDEFGHIJKLMNOPQRSTUVWXYZ'].map((letter) => drive(`${letter}:\\`, `${letter}:`));
    case 'darwin':
      return foldersIn('/Volumes');
    default: {
      const user = userInfo().username;
      return (
        await Promise.all([`/media/${user}`, `/run/media/${user}`, '/mnt'].map(foldersIn))
      ).flat();
    }
  }
}

async function foldersIn(parent: string): Promise<FilePlace[]> {
  const names = await readdir(parent).catch(() => []);
  return names.map((name) => drive(join(parent, name)));
}

const drive = (folder: string, name = basename(folder)): FilePlace => ({
  kind: 'drive',
  name,
  folder,
});
