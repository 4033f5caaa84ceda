import type { StoredFile } from '@shared/store/storage';
import { TRASH } from '../system';

export const STORAGE_TABS = [
  { value: 'files', label: 'Files' },
  { value: 'backups', label: 'Backups' },
  { value: 'exports', label: 'Exports' },
  { value: 'history', label: 'History' },
] as const;
export type StorageTab = (typeof STORAGE_TABS)[number]['value'];

export const DELETED_FILES_NOTE = `Deleted files are sent to ${TRASH}.`;

const NAMED_BY_ID = /^[0-9a-f-]{36}\./;

/** A file that was named by an id goes by the name of what uses it. */
export function storedFileName({ path, users }: Pick<StoredFile, 'path' | 'users'>): string {
  const name = path.slice(path.lastIndexOf('/') + 1);
  const [user] = users;
  return user && NAMED_BY_ID.test(name) ? user.name : name;
}

export const PICTURE_EXTENSIONS = /\.(png|jpe?g|webp|gif|svg|avif)$/i;

/** An ISO time as this computer writes it. */
export const storageTime = (time: string): string =>
  new Date(time).toLocaleString(undefined, {
    year: 'numeric',
    month: 'short',
    day: 'numeric',
    hour: '2-digit',
    minute: '2-digit',
  });

const UNITS = ['kilobyte', 'megabyte', 'gigabyte'].map(
  (unit) => new Intl.NumberFormat('en', { style: 'unit', unit, maximumSignificantDigits: 3 }),
);

/** How much room something takes: "812 kB", "1.4 GB". */
export function sizeText(bytes: number): string {
  const power = Math.min(Math.max(1, Math.floor(Math.log10(bytes) / 3)), UNITS.length);
  return UNITS[power - 1]!.format(bytes / 1000 ** power);
}
