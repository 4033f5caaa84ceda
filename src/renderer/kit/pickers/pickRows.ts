import { comparable, NO_MATCH, nameRank } from '@shared/basics/nameRank';

export interface PickItem {
  value: string;
  label: string;
  hint?: string;
  /** What it is found by, when that is more than its label. */
  words?: string;
}

export interface PickGroup {
  /** Left out for choices that stand above the groups. */
  title?: string;
  /** Adds to the title how many are found. */
  isCounted?: boolean;
  items: readonly PickItem[];
}

/** One line of the list: a group's title, or something to pick. */
type PickRow = { title: string } | { item: PickItem };

interface Found extends PickGroup {
  /** That of its first item. */
  best: number;
}

/**
 * The lines whose name holds the searched text, without groups that have none. What fits best stands
 * first, with its group: of names that begin so the shortest, so "Fern" means Fernholt, not a Fern warden.
 */
export function pickRows(groups: readonly PickGroup[], searched: string): PickRow[] {
  const text = comparable(searched.trim());
  const found = text ? groups.map((group) => matching(group, text)).sort(byRank) : groups;
  return found.flatMap(({ title, isCounted, items }) => {
    const rows: PickRow[] = items.map((item) => ({ item }));
    if (title && items.length > 0)
      rows.unshift({ title: isCounted ? `${title} (${items.length})` : title });
    return rows;
  });
}

const byRank = (a: { best: number }, b: { best: number }): number => a.best - b.best;

function matching(group: PickGroup, text: string): Found {
  const ranked = group.items
    .map((item) => {
      const { label, words = label } = item;
      return { item, best: nameRank(comparable(words), text) || label.length / 1000 };
    })
    .filter(({ best }) => best < NO_MATCH)
    .sort(byRank);
  return { ...group, items: ranked.map(({ item }) => item), best: ranked[0]?.best ?? NO_MATCH };
}
