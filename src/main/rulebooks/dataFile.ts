import { existsSync, readFileSync } from 'node:fs';
import path from 'node:path';
import { fileURLToPath } from 'node:url';

/** This program's own folder, from the built core as well as from its sources. */
const programFolder = folderWithPackage(path.dirname(fileURLToPath(import.meta.url)));

/** One of the rules' tables. They are read when they are first asked for, never at the start. */
export function readDataFile<T>(name: string): T {
  const file = path.join(programFolder, 'src', 'main', 'rulebooks', 'srd', name);
  return JSON.parse(readFileSync(file, 'utf8')) as T;
}

function folderWithPackage(folder: string): string {
  const isIt = existsSync(path.join(folder, 'package.json')) || folder === path.dirname(folder);
  return isIt ? folder : folderWithPackage(path.dirname(folder));
}
