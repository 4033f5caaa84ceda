import { listed } from '@shared/basics/listed';
import type { FileUser, StoredFile } from '@shared/store/storage';

export const STORAGE_TABS = [
  { value: 'files', label: 'Files' },
  { value: 'backups', label: 'Backups' },
  { value: 'exports', label: 'Exports' },
  { value: 'history', label: 'History' },
] as const;
export type StorageTab = (typeof STORAGE_TABS)[number]['value'];

/** The name of a token ends in a sign of what it was made from. */
const NAMED_BY_ID = /^[0-9a-f-]{36}(-[0-9a-f]{8})?\./;

/** A file that was named by an id goes by the name of what uses it. */
export function storedFileName({ path, users }: Pick<StoredFile, 'path' | 'users'>): string {
  const name = path.slice(path.lastIndexOf('/') + 1);
  const [user] = users;
  if (!user || !NAMED_BY_ID.test(name)) return name;
  return path.startsWith('tokens/') ? `Token of ${user.name}` : user.name;
}

/** "Used by Mira, Dunstan (in History) and 3 others". */
export function usedBy(users: readonly FileUser[]): string {
  if (users.length === 0) return 'Not used';
  const names = users.map(({ name, inHistory }) => (inHistory ? `${name} (in History)` : name));
  return `Used by ${shortList(names)}`;
}

/** What to know before files are deleted; empty when nothing uses them. */
export function inUseWarning(files: readonly Pick<StoredFile, 'users'>[]): string {
  const names = new Set(files.flatMap(({ users }) => users.map(({ name }) => name)));
  return names.size > 0 ? `In use by ${shortList([...names])}.` : '';
}

function shortList(names: readonly string[]): string {
  const more = names.length - 3;
  if (more > 0) return `${names.slice(0, 3).join(', ')} and ${more} more`;
  return listed(names);
}

export const PICTURE_EXTENSIONS = /\.(png|jpe?g|webp|gif|svg|avif)$/i;

/** An ISO time, by 24 hours as everywhere in Corvane. */
export const storageTime = (time: string): string =>
  new Date(time).toLocaleString('en-GB', {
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
