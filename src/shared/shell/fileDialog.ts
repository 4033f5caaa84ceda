import { FilePath } from '@shared/basics/filePath';
import { z } from 'zod';

export interface FileFilter {
  name: string;
  /** Without the dot; "*" is any file. */
  extensions: string[];
}

/** What the file dialog is opened for. */
export interface FileQuestion {
  kind: 'open' | 'folder' | 'save';
  title: string;
  /** What the main button says. */
  buttonLabel: string;
  several: boolean;
  filters: FileFilter[];
  /** The folder that it shows first. */
  folder: string;
  /** The name that is proposed for a new file. */
  name: string;
}

/** `folder` is the one that was shown. */
export const FileChoice = z.object({ folder: FilePath, paths: z.array(FilePath).min(1).max(2000) });
export type FileChoice = z.infer<typeof FileChoice>;

/** A way into the file system that is always in reach. */
export interface FilePlace {
  kind: 'campaign' | 'home' | 'desktop' | 'documents' | 'downloads' | 'pictures' | 'drive';
  name: string;
  folder: string;
}

export interface FileEntry {
  name: string;
  path: string;
  isFolder: boolean;
  /** ISO time of the last change. */
  changedAt: string;
}

/** What a folder holds: folders first, then files, each by name. */
export interface FolderListing {
  folder: string;
  /** The folders above it, from the top down, itself last. */
  path: { name: string; folder: string }[];
  entries: FileEntry[];
}

/** What a typed name or path stands for. */
export interface FoundPath {
  path: string;
  /** "new": nothing is there, but its folder is; "nowhere": that is missing too. */
  is: 'file' | 'folder' | 'new' | 'nowhere';
}

export function matchesFilter(name: string, filter: FileFilter | undefined): boolean {
  if (!filter || filter.extensions.includes('*')) return true;
  return filter.extensions.some((extension) => hasExtension(name, extension));
}

/** A new file gets the extension of the chosen kind when it was typed without one of them. */
export function withExtension(name: string, filter: FileFilter | undefined): string {
  const [extension] = filter?.extensions ?? [];
  return matchesFilter(name, filter) ? name : `${name}.${extension}`;
}

const hasExtension = (name: string, extension: string) =>
  name.toLowerCase().endsWith(`.${extension.toLowerCase()}`);
