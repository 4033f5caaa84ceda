import { campaignStore } from '@renderer/store/stores';
import { keptWith } from '@shared/basics/keptWith';
import { IMPORT_KINDS, type ImportKind } from '@shared/rulebooks/homebrewPack';
import type { EntryInShort, EntryTicks, ImportListEntry } from '@shared/rulebooks/importRequests';

type LeftOut = Record<string, ReadonlySet<number>>;

/**
 * Which entries are not ticked, by their places in a list of a file, once the game master has changed
 * something there. All others are imported. It outlasts the dialog, as the files do.
 */
export const useLeftOut = campaignStore<LeftOut>(() => ({}));

const listKey = (token: string, kind: ImportKind): string => `${token} ${kind}`;

export const leftOutOf = (
  all: LeftOut,
  file: ImportListEntry,
  kind: ImportKind,
): ReadonlySet<number> => all[listKey(file.token, kind)] ?? leftOutAtFirst(file[kind]);

/** Whose numbers don't add up is taken only by who wants it all the same. */
const leftOutAtFirst = keptWith(
  (entries: readonly EntryInShort[]): ReadonlySet<number> =>
    new Set(entries.flatMap(({ isAsPrinted }, place) => (isAsPrinted ? place : []))),
);

export function setTicked(
  file: ImportListEntry,
  kind: ImportKind,
  places: readonly number[],
  isTicked: boolean,
): void {
  const left = new Set(leftOutOf(useLeftOut.getState(), file, kind));
  for (const place of places) {
    if (isTicked) left.delete(place);
    else left.add(place);
  }
  useLeftOut.setState({ [listKey(file.token, kind)]: left });
}

/** Whether all, some or none of them are ticked. */
export function tickOf(places: readonly number[], left: ReadonlySet<number>): boolean | 'some' {
  if (left.size === 0) return places.length > 0;
  const count = places.filter((place) => !left.has(place)).length;
  return count === places.length || (count > 0 && 'some');
}

export function ticksOf(all: LeftOut, file: ImportListEntry): EntryTicks {
  const ticked = (kind: ImportKind) => {
    const left = leftOutOf(all, file, kind);
    return [...file[kind].keys()].filter((place) => !left.has(place));
  };
  return {
    monsters: ticked('monsters'),
    items: ticked('items'),
    spells: ticked('spells'),
    rules: ticked('rules'),
  };
}

export const countTicked = (all: LeftOut, files: readonly ImportListEntry[]): number =>
  files.reduce(
    (sum, file) =>
      sum +
      IMPORT_KINDS.reduce(
        (count, kind) => count + file[kind].length - leftOutOf(all, file, kind).size,
        0,
      ),
    0,
  );
