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

/** The lines whose name holds the searched text, without groups that have none. */
export function pickRows(groups: readonly PickGroup[], searched: string): PickRow[] {
  const text = searched.trim().toLowerCase();
  return groups.flatMap(({ title, isCounted, items }) => {
    const isFound = ({ label, words = label }: PickItem) => words.toLowerCase().includes(text);
    const found = text ? items.filter(isFound) : items;
    const rows: PickRow[] = found.map((item) => ({ item }));
    if (title && found.length > 0)
      rows.unshift({ title: isCounted ? `${title} (${found.length})` : title });
    return rows;
  });
}
